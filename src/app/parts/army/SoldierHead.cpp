#include "app/parts/army/SoldierHead.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

void addSoldierHead(Node& content, const Value& card) {
    constexpr float kText = 136;
    auto* face = place<FaceButton>(content, {20, content.size().h - 14}, kByTopLeft, card);
    face->setNumVisibleMethod(false);
    const auto line = [&](std::unique_ptr<Node> text, float x, float down) {
        place(content, std::move(text), {x, content.size().h - down}, kByLeft);
    };
    line(qvdisplay::createNicknameLabel(card["sort"].integer(), card["name"], fontSize24), kText, 32);
    line(qvdisplay::newLabel2(I18N("已拥有"), fontSize18, darkColor), kText, 66);
    line(qvdisplay::newLabel2(I18N("普通 %d", card["num"].integer()), fontSize18), kText + 80, 66);
    line(qvdisplay::newLabel2(I18N("特种 %d", card["num_super"].integer()), fontSize18), kText + 80, 92);
}

}  // namespace qv
