// Frame-by-frame animations. A list of frames can be read without a window, so lengths of effects are known to rules
// and tests.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Sheets.h"

namespace qv {

class FrameList {
public:
    FrameList() = default;
    explicit FrameList(std::string_view sheet);                    // its frames in byte order of their names
    explicit FrameList(const std::vector<std::string>& pictures);  // frames or files; what is missing is left out
    static FrameList ofSheets(const std::vector<std::string>&);    // of all by name; a later one replaces its like

    std::size_t size() const { return frames_.size(); }
    bool empty() const { return frames_.empty(); }
    const FrameRef& at(std::size_t i) const { return frames_[i]; }
    FrameList part(int first, int last = 0) const;  // from 1, both included; last 0: to the end

private:
    std::vector<SheetRef> sheets_;  // stay loaded with the list
    std::vector<FrameRef> frames_;
};

// For a sprite, which shows the last frame from then on. Without frames it ends at once. `delay`: seconds a frame.
Action playFrames(FrameList, double delay = 0.1);
Action playFrames(std::string_view sheet, double delay = 0.1, int first = 1, int last = 0);

}  // namespace qv
