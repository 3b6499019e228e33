#include "app/controller/lord/LordView.h"

#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kMargin = 24, kRow = 45;

struct Fact {
    const char *icon, *title;
    std::string value;
};

std::string ofMost(const Value& points) { return points["value"].text() + "/" + points["max"].text(); }

std::string people(const Value& race) {
    if (race.is(gameSys::kRACE_HUMAN)) return I18N("人族");
    return race.is(gameSys::kRACE_NODIE) ? I18N("不死") : "";
}

std::vector<Fact> facts() {
    const Value guild = USER_DATA["guild_name"];
    return {
        {"home/ico_zhan_0.png", "领主实力", USER_DATA["t_atk"].text()},
        {"home/ico_ap.png", "体力", ofMost(USER_DATA["ap1"])},
        {"world/ico_xd_0.png", "行动力", ofMost(USER_DATA["ap2"])},
        {"home/ico_gj.png", "种族", people(USER_DATA["race"])},
        {"home/ico_gh.png", "公会", guild.text().empty() ? I18N("无公会") : guild.text()}};
}

}  // namespace

LordView::LordView(Size size, std::function<void()> rename) {
    setSize(size);
    addName(std::move(rename));
    addLevel();
    addRows();
}

void LordView::addName(std::function<void()> rename) {
    const Size box{size().w - 2 * kMargin, 56};
    auto* back = place(*this, qvdisplay::createScale9Back1(box), {size().w / 2, size().h - 56});
    place(*back, qvdisplay::newLabel2(USER_DATA["nickname"], gameSys::fontSize24), {box.w / 2, box.h / 2});
    back->add<qvButton>(
        Vec2{box.w - 30, box.h / 2},
        ButtonOptions{.normalPath = "home/btn_sz_5.png", .scale = 0.8f, .clickCallback = std::move(rename)});
}

void LordView::addLevel() {
    const float y = size().h - 122;
    place(
        *this, qvdisplay::newLabel2("LV  " + USER_DATA["v_level"].text(), gameSys::fontSize22, gameSys::yellowColor),
        {kMargin, y}, kByLeft);
    const Value now = USER_DATA["this_exp"], most = USER_DATA["total_exp"];
    place(
        *this, qvdisplay::newLabel2(I18N("经验") + "  " + now.text() + "/" + most.text(), gameSys::fontSize18),
        {size().w - kMargin, y}, kByRight);
    auto* bar = place(
        *this,
        std::make_unique<Progress>("home/upgrade_bg_0.png", "home/upgrade_bg_1.png", percent(now.num(), most.num())),
        {size().w / 2, y - 32});
    bar->setScale((size().w - 2 * kMargin) / bar->size().w, 1);
}

void LordView::addRows() {
    const auto fill = [](Node& row, std::size_t i) {
        const Size size = row.size();
        const Fact fact = facts()[i];
        auto* icon = place(row, std::make_unique<Sprite>(fact.icon), {44, size.h / 2});
        icon->setScale(50 / std::max(icon->size().w, 1.f));
        place(
            row, qvdisplay::newLabel2(I18N(fact.title), gameSys::fontSize20, gameSys::darkColor), {82, size.h / 2},
            kByLeft);
        place(row, qvdisplay::newLabel2(fact.value, gameSys::fontSize20), {size.w - kMargin, size.h / 2}, kByRight);
    };
    const Size room{size().w - 10, kRow * static_cast<float>(facts().size())};
    auto* rows = add<List>(room, Rows{.height = kRow, .fill = fill, .stripes = Stripes::FirstRow});
    rows->setPosition({5, size().h - 196 - room.h});
    rows->setDragging(false);
    rows->show(facts().size());
    scope().on(eventSys::NAME_USERDATA, [rows](const Value&) { rows->refresh(); });
}

}  // namespace qv
