#include "app/controller/world/SearchPage.h"

#include "app/message/qvAlertManager.h"
#include "app/parts/TextField.h"
#include "app/player/PlayerTables.h"
#include "base/Utf8.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{416, 345}, kPanel{376, 176};

// A Chinese keyboard may write digits as wide as its other signs.
Value numberIn(const TextField& field) {
    std::string plain;
    for (const auto& [code, bytes] : Characters(field.text()))
        if (code >= U'０' && code <= U'９')
            plain += static_cast<char>('0' + (code - U'０'));
        else
            plain += bytes;
    return plain;
}

}  // namespace

SearchPage::SearchPage(const MapGeometry& map, std::function<void(SIdx)> chosen)
    : PopCtrl("SearchPage", {.size = kWindow}), map_(map), chosen_(std::move(chosen)) {
    Node& content = *setBackGroundType(1, {}).content;
    place(
        content, qvdisplay::newLabel2(I18N("搜索"), gameSys::fontSize24, gameSys::yellowColor),
        {kWindow.w / 2, kWindow.h - 36});
    Node& panel = *place(content, qvdisplay::createScale9Back2(kPanel), {kWindow.w / 2, 186});
    place(panel, qvdisplay::newLabel2(I18N("位面"), gameSys::fontSize22), {kPanel.w / 2 - 30, 140}, kByRight);
    place(
        panel, qvdisplay::newLabel2(USER_DATA["world_lev"], gameSys::fontSize22, gameSys::yellowColor2),
        {kPanel.w / 2 - 10, 140}, kByLeft);
    x_ = addField(panel, "X", 28);
    y_ = addField(panel, "Y", kPanel.w / 2 + 12);
    auto* go = content.add<qvButton>(
        Vec2{kWindow.w / 2, 48}, ButtonOptions{.text = I18N("确定"), .clickCallback = [this] { search(); }});
    for (TextField* field : {x_, y_}) field->sentBy(go);
}

TextField* SearchPage::addField(Node& panel, const char* name, float x) {
    constexpr Size kField{124, 50};
    place(panel, qvdisplay::newLabel2(name, gameSys::fontSize24, gameSys::yellowColor2), {x, 62}, kByLeft);
    return panel.add<TextField>(Vec2{x + 26 + kField.w / 2, 62}, fieldLook(kField), TextFieldOptions{});
}

void SearchPage::search() {
    const auto valid = [](const TextField& field, int most, const char* complaint) {
        const double typed = numberIn(field).num();
        if (typed >= 1 && typed <= most) return true;
        gqvAlertManager().createAlertView1(I18N(complaint, 1, most));
        return false;
    };
    if (!valid(*x_, 2 * map_.w, "X值有效范围%d-%d,请重新输入") || !valid(*y_, map_.h, "Y值有效范围%d-%d,请重新输入"))
        return;
    chosen_(map_.sXYToSidx({numberIn(*x_).integer(), numberIn(*y_).integer()}));
    closeSelf();
}

}  // namespace qv
