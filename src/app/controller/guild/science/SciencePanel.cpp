#include "app/controller/guild/science/SciencePanel.h"

#include "app/controller/guild/science/DonationCount.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/Colouring.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kTexts = 130;
bool isLocked(const Value& science) { return science["is_unlock"].is(0); }

void addPair(Node& panel, Vec2 at, float room, std::unique_ptr<Node> first, std::unique_ptr<Node> second) {
    auto row = std::make_unique<Node>();
    addBeside(*row, std::move(first));
    addBeside(*row, std::move(second), 10);
    fit(*place(panel, std::move(row), at, kByLeft), room);
}

}  // namespace

void lockScience(Node& face) {
    qvdisplay::lockNode(face);
    place<Sprite>(face, {face.size().w / 2, face.size().h / 2}, kByMiddle, "home/home_bbtn_lock.png")->setZ(10);
}

SciencePanel::SciencePanel(Size size, const Value& science, const Value& counts, const ScienceActions& actions) {
    setSize(size);
    place(*this, qvdisplay::createScale9Back2(size), {size.w / 2, size.h / 2});
    addHead(science);
    if (science["msg"].present()) {
        addStatus(science);
        return;
    }
    auto* star = add<qvButton>(
        Vec2{size.w - 44, size.h - 44}, ButtonOptions{.normalPath = "home/star_2.png", .clickCallback = actions.mark});
    place<Sprite>(*star, {star->size().w / 2, star->size().h / 2}, kByMiddle, "home/star_3.png")
        ->setVisible(science["priority"].is(1));
    addProgress(science);
    addDonation(science["general_upgrade"], counts["normal"], false, actions);
    addDonation(science["special_upgrade"], counts["spacial"], true, actions);
}

void SciencePanel::addHead(const Value& science) {
    const float top = size().h;
    auto* face = place<FaceButton>(*this, {68, top - 62}, kByMiddle, science, FaceOptions{.noTips = true});
    if (isLocked(science)) lockScience(*face);
    const float room = size().w - kTexts - 80;  // beside the star
    addPair(
        *this, {kTexts, top - 32}, room, qvdisplay::newLabel2(science["name"], fontSize22, greenColor),
        qvdisplay::newLabel2("Lv" + science["level"].text("0"), fontSize20, yellowColor2));
    fit(*place(*this, qvdisplay::newLabel2(science["desc"], fontSize18, darkColor), {kTexts, top - 62}, kByLeft), room);
    const auto value = [&](float x, const char* title, const Value& text) {
        addPair(
            *this, {x, top - 92}, 190, qvdisplay::newLabel2(I18N(title), fontSize18, darkColor),
            qvdisplay::newLabel2(text, fontSize18, greenColor));
    };
    value(kTexts, "当前等级", science["curr_value"]);
    if (!science["msg"].present()) value(kTexts + 200, "下一等级", science["next_value"]);
}

void SciencePanel::addStatus(const Value& science) {
    const Size box{size().w - 30, size().h - 150};
    Node* back = place(*this, qvdisplay::createScale9Back4(box), {size().w / 2, 15}, kByBottom);
    auto words = qvdisplay::newLabel2(science["msg"], fontSize30, isLocked(science) ? redColor : whiteColor);
    words->setBox({box.w - 40, 0}, AlignX::Middle);
    place(*back, std::move(words), {box.w / 2, box.h / 2});
}

void SciencePanel::addProgress(const Value& science) {
    const Vec2 at{size().w / 2, size().h - 148};
    auto* bar = place<Progress>(
        *this, at, kByMiddle, "home/load_num_0.png", "home/load_num_1.png",
        percent(science["exp"].num(), science["max_exp"].num()));
    bar->setScale((size().w - 60) / bar->size().w, 1.2f);
    place(*this, qvdisplay::newLabel2(science["exp"].text("0") + "/" + science["max_exp"].text("0"), fontSize18), at);
}

void SciencePanel::addDonation(const Value& offer, const Value& count, bool special, const ScienceActions& actions) {
    const Size box{(size().w - 40) / 2, size().h - 186};
    Node* back = place(
        *this, qvdisplay::createScale9Back4(box), {special ? size().w - 15 : 15, 12},
        special ? kByBottomRight : kByBottomLeft);
    const float middle = box.w / 2;
    place<DonationCount>(*back, {middle, box.h - 26}, kByMiddle, count);
    constexpr Size kButton{170, 54};
    auto* button = back->add<qvButton>(
        Vec2{middle, box.h - 74}, ButtonOptions{
                                      .look = special ? Look::Go : Look::Main,
                                      .isScale9 = true,
                                      .scale9Size = kButton,
                                      .clickCallback = [donate = actions.donate, special] { donate(special); }});
    const Value cost = offer["cost_props"];
    place(
        *button,
        createMoneyText(
            special ? cost["money_type"] : cost["type"], cost["num"], {.fontSize = fontSize22, .iconScale = 0.75f}),
        {kButton.w / 2, kButton.h / 2 + 2});

    const Value reward = offer["reward"];
    const struct {
        const char *picture, *field;
    } kinds[] = {
        {"home/ico_gh_m_4.png", "guild_exp"},
        {"home/ico_gh_m_2.png", "honner"},
        {"home/ico_gh_m_1.png", "guild_credit"}};
    const float y = box.h - 128;
    place(*back, qvdisplay::newLabel2(I18N("获取"), fontSize16, darkColor), {14, y}, kByLeft);
    float x = 58;
    for (const auto& [picture, field] : kinds) {
        fit(*place<AmountLine>(
                *back, {x, y}, kByLeft, picture, reward[field],
                AmountLook{.fontSize = fontSize16, .iconScale = 0.55f, .textOffset = {2, 0}}),
            58);
        x += 60;
    }
}

}  // namespace qv
