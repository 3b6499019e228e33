#include "engine/Frames.h"

#include <algorithm>
#include <map>

#include "engine/Sprite.h"

namespace qv {

namespace {

class PlayFrames : public Action::Step {
public:
    PlayFrames(FrameList frames, double delay) : frames_(std::move(frames)), delay_(std::max(delay, 1e-4)) {}

    void begin(Node&) override {
        shown_ = 0;
        passed_ = 0;
    }

    double advance(Node& node, double seconds) override {
        if (frames_.empty()) return seconds;
        passed_ += seconds;
        while (passed_ >= delay_ - 1e-9 && shown_ < frames_.size()) {
            passed_ -= delay_;
            ++shown_;
        }
        if (auto* sprite = dynamic_cast<Sprite*>(&node)) {
            const FrameRef& frame = frames_.at(std::min(shown_, frames_.size() - 1));
            if (sprite->frame() != frame) sprite->setFrame(frame);
        }
        return shown_ == frames_.size() ? std::max(passed_, 0.0) : -1;
    }

    double length() const override { return static_cast<double>(frames_.size()) * delay_; }
    std::unique_ptr<Step> clone() const override { return std::make_unique<PlayFrames>(*this); }

private:
    FrameList frames_;
    double delay_;
    std::size_t shown_ = 0;  // frames that are over
    double passed_ = 0;      // of the present one
};

}  // namespace

FrameList::FrameList(std::string_view sheet) {
    Sheets* const sheets = Sheets::find();
    if (!sheets) return;
    sheets_ = {sheets->load(sheet)};
    frames_ = sheets_[0]->frames;
}

FrameList::FrameList(const std::vector<std::string>& pictures) {
    for (const std::string& picture : pictures)
        if (FrameRef frame = findPicture(picture)) frames_.push_back(std::move(frame));
}

FrameList FrameList::ofSheets(const std::vector<std::string>& sheets) {
    FrameList all;
    std::map<std::string, FrameRef> frames;
    for (const std::string& name : sheets) {
        const SheetRef sheet = all.sheets_.emplace_back(Sheets::get().load(name));
        for (std::size_t i = 0; i < sheet->names.size(); ++i) frames[sheet->names[i]] = sheet->frames[i];
    }
    for (const auto& [name, frame] : frames) all.frames_.push_back(frame);
    return all;
}

FrameList FrameList::part(int first, int last) const {
    const auto count = static_cast<int>(frames_.size());
    const int from = std::clamp(first - 1, 0, count), to = last == 0 ? count : std::clamp(last, from, count);
    FrameList some;
    some.sheets_ = sheets_;
    some.frames_.assign(frames_.begin() + from, frames_.begin() + to);
    return some;
}

Action playFrames(FrameList frames, double delay) {
    return Action(std::make_unique<PlayFrames>(std::move(frames), delay));
}

Action playFrames(std::string_view sheet, double delay, int first, int last) {
    return playFrames(FrameList(sheet).part(first, last), delay);
}

}  // namespace qv
