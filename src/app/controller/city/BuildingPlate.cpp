#include "app/controller/city/BuildingPlate.h"

#include <cmath>

#include "constant/gameSys.h"
#include "engine/ProgressBar.h"
#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Countdown.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kPointScale = 0.65f;

bool hasRedPoint(int id) {
    return id == gameSys::kBUILD_ID_CHENGQIANG || id == gameSys::kBUILD_ID_JITAN ||
           id == gameSys::kBUILD_ID_NEIZHENGTING || id == gameSys::kBUILD_ID_YILIAOSUO ||
           id == gameSys::kBUILD_ID_HEISHI;
}

}  // namespace

BuildingPlate::BuildingPlate(const Value& record) : locked_(record["is_open"].is(0)) {
    addName(record);
    addWork();
    addSigns(record["build_id"].integer());
    tapIcon_ = add<Sprite>("home/toguild.png");
    tapIcon_->setAnchor({0, 0});  // the tip of its finger
    tapIcon_->setVisible(false);
}

// The city slides by fractions of a point; on whole ones the name stays sharp.
void BuildingPlate::beforeChildren(Painter&) {
    const Transform& at = world();
    name_->setPosition({std::round(at.tx) - at.tx, std::round(at.ty) - at.ty});
}

void BuildingPlate::addName(const Value& record) {
    name_ = add<Node>();
    float width = 0, height = 0;
    const auto append = [&](Node* part, float gap) {
        part->setAnchor({0, 0});
        part->setPosition({width + gap, std::floor((height - part->size().h) / 2)});
        width += gap + part->size().w;
    };
    auto* picture = name_->add<Sprite>("home/buiding_name_" + record["ico"].text() + ".png");
    height = picture->size().h;
    append(picture, 0);
    if (record["level"].present()) {
        append(name_->add<Sprite>("home/num_lv_0.png"), 5);
        append(name_->add(qvdisplay::newLabelAtals(record["level"], "home/num_lv_1.png", {13, 21})), 0);
    }
    name_->setSize({2 * std::ceil(width / 2), height});
    name_->setAnchor({0.5f, 0});
    if (locked_) qvdisplay::lockNode(*name_);
}

void BuildingPlate::addWork() {
    work_ = add<Node>();
    work_->setPosition({0, -20});
    work_->setVisible(false);
    auto* back = work_->add<Sprite>("home/load_num_0.png");
    back->setScale(0.5f, 1);
    progress_ = work_->add<ProgressBar>("home/load_num_1.png");
    progress_->setScale(0.5f, 1);
    work_->add<Sprite>("home/ico_building.png")->setPosition({-60, 0});
    time_ = work_->add(qvdisplay::newLabel2("", gameSys::fontSize18));
}

void BuildingPlate::addSigns(int id) {
    const auto sign = [&](const char* picture) {
        auto* sprite = add<Sprite>(picture);
        sprite->setVisible(false);
        return sprite;
    };
    const auto point = [&](const char* picture) {
        auto* sprite = sign(picture);
        sprite->setScale(kPointScale);
        sprite->setAnchor({1, 0.5f});
        const Rect name = name_->box();
        sprite->setPosition({name.x, name.y + name.h / 2});
        return sprite;
    };
    if (id == gameSys::kBUILD_ID_CHENGQIANG) {
        work_->setPosition({0, 42});  // below its name lies the menu
        broken_ = sign("home/wall_broken.png");
        broken_->setPosition({0, 80});
        green_ = point("home/greenpoint.png");
    }
    if (hasRedPoint(id)) red_ = point("home/pa_redpoint.png");
}

void BuildingPlate::showWork(const Value& queue) {
    const Value left = queue["time"], total = queue["build_time"];
    work_->setVisible(left.present() && total.present());
    if (!work_->visible()) return;
    progress_->setPercent(percent(total.num() - left.num(), total.num()));
    time_->setText(qvdisplay::formatTime(left));
}

void BuildingPlate::updateVisibleMethod(Signs signs) {
    updateVisibleMethod2(signs.broken);
    if (red_) red_->setVisible(signs.red && !locked_);
    if (green_) green_->setVisible(signs.green && !locked_);
}

void BuildingPlate::updateVisibleMethod2(bool broken) {
    if (broken_) broken_->setVisible(broken && !locked_);
}

void BuildingPlate::setTapIconVisible(bool visible) {
    tapIcon_->stopActions();
    tapIcon_->setVisible(visible);
    tapIcon_->setPosition({0, 30});
    if (visible) tapIcon_->run(forever(seq(moveBy({0, 30}, 0.5), moveBy({0, -30}, 0.5))));
}

}  // namespace qv
