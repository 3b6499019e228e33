#include "app/controller/mail/EmailCell.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

EmailCell::EmailCell(Size size, const Value& mail, bool sent, bool chosen) {
    constexpr float kFace = 80, kTexts = kFace + 24;
    setSize(size);
    const float middle = size.h / 2, room = size.w - kTexts - 10;
    place(*this, qvdisplay::createScale9Back2({size.w - 4, size.h - 4}), {size.w / 2, middle});
    if (chosen) place(*this, qvdisplay::createScale9Back6(size), {size.w / 2, middle});
    auto* face = place<FaceButton>(
        *this, {12 + kFace / 2, middle}, kByMiddle, mail["face"],
        FaceOptions{.noTips = true, .isbox = true, .touchStatus = false});
    face->setScale(kFace / face->size().w);

    if (sent) place(*this, qvdisplay::newLabel2(I18N("To:"), fontSize16, darkColor), {kTexts, middle + 32}, kByLeft);
    const float rows = sent ? room : 2 * room - fontSize18;  // the first of two ends where no sign has room any more
    auto title = qvdisplay::newLabel2(mail["title"], fontSize18);
    title->setText(qvdisplay::cutToFit(mail["title"].text(), title->style(), rows));
    title->setBox({room, 0});
    place(*this, std::move(title), {kTexts, sent ? middle + 8 : middle + 16}, kByLeft);
    place(*this, qvdisplay::newLabel2(mail["time"], fontSize16, darkColor), {kTexts, middle - 24}, kByLeft);

    if (mail["award_status"].is(1))
        place<Sprite>(*this, {size.w - 2, size.h - 2}, kByTopRight, "home/letter_2.png")->setScale(0.7f);
    if (mail["is_new"].is(1)) place<Sprite>(*this, {2, size.h - 2}, kByTopLeft, "home/letter_0.png")->setScale(0.8f);
}

}  // namespace qv
