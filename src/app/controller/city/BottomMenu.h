// The round buttons in the lower right corner: a row and a column of everyday screens or, once the large button is
// pressed, a fan with the ways out of the city.
#pragma once

#include <functional>
#include <map>

#include "app/parts/Features.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class Sprite;
class qvButton;

class BottomMenu : public Node {
public:
    explicit BottomMenu(BaseCtrl& page);

    bool getNavBtnStatus() const { return open_; }  // the fan is out
    void setNavBtnStatus(bool open);
    static bool rowHolds(int taskButton);
    void updateLocks(Unsaid);
    void showRedDot();

    std::function<void()> pressed{};     // the large button
    std::function<Value()> stageType{};  // for the stages, from the guide's step

private:
    struct Entry;  // a button of the row or the column
    void addFan();
    void addColumn();
    void addRow();
    template <class Button = qvButton>
    qvButton* addEntry(Node& parent, Vec2 place, const Entry&);
    qvButton* addFanButton(const char* picture, Vec2 away, int taskButton, std::function<void()> open);
    void press();
    void openUnion();

    BaseCtrl& page_;
    qvButton* unionBtn_ = nullptr;
    Node *column_ = nullptr, *row_ = nullptr;
    struct Fanned {
        qvButton* button = nullptr;
        Vec2 away;
    };
    std::vector<Fanned> fan_;
    std::map<std::string, qvButton*, std::less<>> bottomBtnMap_;  // by reminder
    Sprite *worldLock_ = nullptr, *resLock_ = nullptr, *unionLock_ = nullptr;
    bool open_ = false;
};

}  // namespace qv
