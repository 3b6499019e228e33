// The sheet that a guide lays over the screen, with one hole at what the player shall press. Where it points at a
// button it waits until that has come to rest, follows it, and gives way to whatever lies over it: an award, a
// question, the open chat.
#pragma once

#include "app/guide/qvGuideManager.h"
#include "engine/Touch.h"

namespace qv {

class GuideSheet : public Node {
public:
    GuideSheet(Size, GuideCover);
    bool forces() const { return how_.force; }

private:
    enum class Part { None, Hole, Beside, Other };  // of the sheet, that a touch has hit

    void look();
    void pointAt(const Rect& hole);
    void addWords();
    Part partAt(Vec2) const;
    bool began(const Touch&);
    void ended(const Touch&);

    GuideCover how_;
    bool follows_;
    Rect hole_{}, last_{};
    int looks_ = 0, touches_ = 0;  // at a button that still moves; the listener
    Part touched_ = Part::None;
};

}  // namespace qv
