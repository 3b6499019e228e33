#include "app/controller/campaign/StageParts.h"

#include <algorithm>

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/game.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceStrip.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kStrip{480, 135};

void addExperience(Node& panel, const Value& experience, Vec2 left) {
    const bool more = experience["plus_txt"].present();
    if (more)
        place(
            panel, qvdisplay::newLabel2(experience["plus_txt"], gameSys::fontSize14, gameSys::yellowColor),
            left + Vec2{0, 14}, kByLeft);
    place<AmountLine>(
        panel, left - Vec2{0, more ? 8.f : 0.f}, kByLeft, "home/ico_exp.png", experience["exp_text"],
        AmountLook{.fontSize = gameSys::fontSize18, .iconScale = 0.8f});
}

}  // namespace

void addSpoils(Node& panel, const Value& stage, float top) {
    const float middle = panel.size().w / 2, line = top - 18;
    place(panel, qvdisplay::newLabel2(I18N("副本掉落"), gameSys::fontSize20, gameSys::darkColor), {20, line}, kByLeft);
    place(
        panel,
        createMoneyText(moneySys::kGold, stage["v_money1"], {.fontSize = gameSys::fontSize18, .iconScale = 0.8f}),
        {middle - 70, line}, kByLeft);
    addExperience(panel, stage["v_exp"], {middle + 80, line});
    place<FaceStrip>(
        panel, {middle, top - 48}, kByTop, kStrip, stage["award"],
        FaceStripOptions{.width = 94, .caption = [](const Value& thing) { return thing["rate"].text(); }});
}

void sweepStage(std::string_view path, const Value& parm, std::function<void(const Value& data)> swept) {
    act(*gqvSceneManager().getCurScene(), path, parm, std::move(swept));
}

void followScrolls(Label& number, const Value& stage) {
    number.scope().on(eventSys::KEY_SHOPBUY_EVENT, [&number, stage](const Value&) {
        ask(number, serverApi::stage_normal_info, Value{{"id", stage}},
            [&number](const Value& now) { number.setText("x" + now["skip_fight"].text("0")); });
    });
}

void addCost(Node& panel, Vec2 middle, const std::string& title, const char* icon, const Value& amount) {
    auto line = std::make_unique<Node>();
    const Node* text =
        place(*line, qvdisplay::newLabel2(title, gameSys::fontSize18, gameSys::darkColor), {0, 20}, kByLeft);
    const Node* cost = place<AmountLine>(
        *line, {text->size().w + 8, 20}, kByLeft, icon, amount,
        AmountLook{.fontSize = gameSys::fontSize18, .iconScale = 0.7f});
    line->setSize({text->size().w + 8 + cost->size().w, 40});
    place(panel, std::move(line), middle);
}

}  // namespace qv
