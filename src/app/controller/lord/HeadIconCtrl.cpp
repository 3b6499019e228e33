#include "app/controller/lord/HeadIconCtrl.h"

#include "app/controller/lord/Heading.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/main.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{527, 560}, kFrame{480, 336};
constexpr float kHead = 38, kRow = 105, kStep = 113;
constexpr std::size_t kColumns = 4;

Value faceOf(const Value& icon) { return Value{{"sort", 3}, {"type", 5}, {"ico", icon}}; }

}  // namespace

HeadIconCtrl::HeadIconCtrl() : PopCtrl("HeadIconCtrl", {.size = kWindow}), chosen_(USER_DATA["face"]["ico"].text()) {
    Node& content = *setBackGroundType(1, {.title = I18N("头像设置")}).content;
    const float y = kWindow.h - 88;
    place(content, qvdisplay::newLabel2(I18N("头像预览"), gameSys::fontSize22, gameSys::darkColor), {200, y}, kByRight);
    place(
        content, std::make_unique<FaceButton>(faceOf(USER_DATA["face"]["ico"]), FaceOptions{.noTips = true}),
        {kWindow.w / 2, y});
    addChoice(content);
    content.add<qvButton>(
        Vec2{kWindow.w / 2, 38},
        ButtonOptions{
            .text = I18N("确 定"), .clickCallback = [this] {
                act(serverApi::main_update_user_info, Value{{"ico", chosen_}}, [this](const Value&) { closeSelf(); });
            }});
    ask(serverApi::main_update_user_info, Value{{"is_disp", 1}}, [this](const Value& data) {
        icons_ = data["all_ico"];
        chosen_ = data["cur_ico"].text();
        chosenAt_ = 0;
        while (chosenAt_ < icons_.size() && icons_.at(chosenAt_).text() != chosen_) ++chosenAt_;
        list_->show((icons_.size() + kColumns - 1) / kColumns);
    });
}

void HeadIconCtrl::addChoice(Node& content) {
    auto* frame = place(content, qvdisplay::createScale9Back2(kFrame), {kWindow.w / 2, 72}, kByBottom);
    place(*frame, heading({kFrame.w, kHead}, I18N("普通头像")), {kFrame.w / 2, kFrame.h}, kByTop);
    list_ = frame->add<List>(
        Size{kFrame.w - 20, kFrame.h - kHead - 10},
        Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) { addIcons(cell, row); }});
    list_->setPosition({10, 5});
}

// Past the last portrait stand blank ones.
void HeadIconCtrl::addIcons(Node& cell, std::size_t row) {
    for (std::size_t i = 0; i < kColumns; ++i) {
        const std::size_t place = row * kColumns + i;
        const std::string icon = icons_.at(place).text();
        const Vec2 middle{cell.size().w / 2 + (static_cast<float>(i) - 1.5f) * kStep, kRow / 2};
        const auto choose = [this, icon, place] {
            chosen_ = icon;
            chosenAt_ = place;
            list_->refresh();
        };
        qv::place(
            cell,
            std::make_unique<FaceButton>(
                faceOf(icon), FaceOptions{.callback = choose, .noTips = true, .boxNode = list_}),
            middle);
        if (place == chosenAt_) qv::place(cell, std::make_unique<Sprite>("home/checked.png"), middle + Vec2{26, -26});
    }
}

}  // namespace qv
