// A chapter on the campaign's map: its picture, and below that what the player has done there, or a lock.
#pragma once

#include "app/controller/campaign/Chapters.h"
#include "kit/qvButton.h"

namespace qv {

class Sprite;

enum class ChapterLock : std::uint8_t { Open, Next, Far };

class ChapterButton : public qvButton {
public:
    struct Place {
        Vec2 middle, name;  // on the map; on the button
    };
    ChapterButton(const Campaign&, const Value& chapter, int number, Place, ButtonOptions);

    void update();  // stars, tries and boxes, not what is open

    const Campaign& campaign() const { return campaign_; }
    const Value& id() const { return id_; }
    ChapterLock lock() const { return lock_; }
    bool isNewest() const { return number_ - 1 == reached_ && lock_ == ChapterLock::Open; }  // the one to fight now
    bool isLastPassed() const { return number_ == reached_ && lock_ == ChapterLock::Open; }
    Vec2 namePoint() const { return name_; }
    Node& handle() { return *handle_; }  // where its picture can be pressed for certain
    qvButton* awardBox() const { return box_; }

    Callback<> boxTapped{};
    void openBox(const Value& picture);  // its award has been taken

private:
    void addOpen(const Value& chapter);
    void addNormal(const Value& chapter);
    void addElite(const Value& chapter);
    void addLock();
    void showBox(const Value& award);

    const Campaign& campaign_;
    Value id_;
    int number_, reached_;
    Vec2 name_;
    Node* handle_;
    ChapterLock lock_;
    Label *stars_ = nullptr, *tries_ = nullptr;
    qvButton* box_ = nullptr;
    Sprite* shine_ = nullptr;  // of a box that can be opened
    Value boxStatus_, boxPicture_;
};

}  // namespace qv
