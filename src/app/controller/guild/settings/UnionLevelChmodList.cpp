#include "app/controller/guild/settings/UnionLevelChmodList.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 480}, kBoard{770, 410};
constexpr float kRow = 47, kFirst = 330, kBetween = 95;  // columns of the ranks

}  // namespace

UnionLevelChmodList::UnionLevelChmodList(const Value& table) : PopCtrl("UnionLevelChmodList", {.size = kWindow}) {
    Node& content = *setBackGroundType(2, {.title = I18N("等阶权限")}).content;
    Node* board = place(content, qvdisplay::createScale9Back2(kBoard), {kWindow.w / 2, kWindow.h - 12}, kByTop);
    const char* const ranks[] = {"5阶", "4阶", "3阶", "2阶", "1阶"};
    for (std::size_t i = 0; i < std::size(ranks); ++i) {
        place(
            *board, qvdisplay::newLabel2(I18N(ranks[i]), fontSize20, darkColor),
            {kFirst + kBetween * static_cast<float>(i), kBoard.h - 26});
    }
    const Value rights = table["authority"];
    const auto fill = [rights](Node& cell, std::size_t row) {
        const Value right = rights.at(row);
        place(cell, qvdisplay::newLabel2(right["title"], fontSize20), {26, kRow / 2}, kByLeft);
        float column = kFirst - 5;
        for (const Value& held : right["content"].rows()) {
            if (held.is(1)) place<Sprite>(cell, {column, kRow / 2}, kByMiddle, "home/checked.png")->setScale(0.5f);
            column += kBetween;
        }
    };
    auto* list = board->add<List>(
        Size{kBoard.w - 10, kBoard.h - 55}, Rows{.height = kRow, .fill = fill, .stripes = Stripes::SecondRow});
    list->setPosition({5, 5});
    list->show(rights.size());
    place(
        content,
        qvdisplay::newLabel2(
            I18N("*当会长超过72个小时未登录时,会长会自动转让给战力最高的副会长"), fontSize16, yellowColor2),
        {kWindow.w / 2, 28});
}

}  // namespace qv
