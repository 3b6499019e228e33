#include "app/controller/city/ChooseNode.h"

#include <algorithm>
#include <array>

#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

using namespace gameSys;

constexpr std::array kRaised = {kBUILD_ID_BINGYING,   kBUILD_ID_CHENGBAO,     kBUILD_ID_CHENGQIANG, kBUILD_ID_KEJITA,
                                kBUILD_ID_TIEJIANGPU, kBUILD_ID_NEIZHENGTING, kBUILD_ID_YILIAOSUO,  kBUILD_ID_CANGKU};
constexpr double kPopTime = 0.2;

}  // namespace

ChooseNode::ChooseNode(int building, Vec2 at, std::function<void(int)> chosen) : chosen_(std::move(chosen)) {
    const Size view = Stage::get().view();
    setSize(view);
    setZ(1000);
    add<qvButton>(
        Vec2{view.w / 2, view.h / 2}, ButtonOptions{
                                          .size = view,
                                          .swallowTouches = false,
                                          .quick = true,
                                          .isScale = false,
                                          .silent = true,
                                          .touchEndCallback = [this] { remove(); }});
    node_ = add<Node>();
    node_->setPosition(at);

    const Value record = HOMEMAP_DATA[std::to_string(building)];
    if (building == kBUILD_ID_TIEJIANGPU)
        upgrade_ = addButton("home/btn_jz_5.png", I18N("分解室"), 1);
    else if (std::ranges::find(kRaised, building) != kRaised.end())
        upgrade_ = addButton("home/btn_jz_0.png", I18N("升级"), 1);
    if (record.present())
        entrance_ = addButton("home/btn_jz_" + std::to_string(building) + ".png", record["name"].text(), 2);
}

qvButton* ChooseNode::addButton(const std::string& picture, const std::string& name, int tag) {
    auto* button = node_->add<qvButton>(
        Vec2{}, ButtonOptions{
                    .normalPath = picture,
                    .text = name,
                    .fontsize = fontSize18,
                    .offset = {0, -35},
                    .clickCallback = [this, tag] {
                        remove();
                        chosen_(tag);
                    }});
    button->setBtnTag(tag);
    button->setScale(0.2f);
    button->setOpacity(0);
    return button;
}

// Within the screen, and clear of the upper menu.
Vec2 ChooseNode::targetPoint(const qvButton& button) const {
    constexpr float kAbove = 120, kMenu = 200, kEdge = 60;
    const Vec2 building = node_->position();
    const float apart = upgrade_ && entrance_ ? 50 : 0;
    const float middle = std::clamp(building.x, kEdge + apart, size().w - kEdge - apart);
    return {
        middle - building.x + (&button == upgrade_ ? -apart : apart), std::min(kAbove, size().h - kMenu - building.y)};
}

void ChooseNode::popOut() {
    for (qvButton* button : {upgrade_, entrance_})
        if (button)
            button->run(together(
                moveTo(targetPoint(*button), kPopTime, ease::out), scaleTo(1, kPopTime, ease::backOut),
                fadeIn(kPopTime)));
}

void ChooseNode::follow(float way) { node_->setPosition(node_->position() + Vec2{way, 0}); }

}  // namespace qv
