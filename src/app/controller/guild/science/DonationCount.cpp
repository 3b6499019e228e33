#include "app/controller/guild/science/DonationCount.h"

#include <algorithm>

#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

int countAfter(const Value& count, double seconds) {
    const double each = count["retime"].num(), first = each - count["remain"].num();
    const int value = count["value"].integer(), most = count["max"].integer();
    if (each <= 0 || first < 0 || seconds < first || value >= most) return value;
    return static_cast<int>(std::min<double>(most, value + 1 + std::floor((seconds - first) / each)));
}

}  // namespace

DonationCount::DonationCount(const Value& count) {
    constexpr float kHeight = 26, kGap = 8;
    const Node* title = place(
        *this, qvdisplay::newLabel2(I18N("捐献次数"), gameSys::fontSize18, gameSys::darkColor), {0, kHeight / 2},
        kByLeft);
    auto* label =
        place(*this, qvdisplay::newLabel2("", gameSys::fontSize18), {title->size().w + kGap, kHeight / 2}, kByLeft);
    everySecond(*this, [this, title, label, count, start = Loop::get().clock.steady()] {
        label->setText(
            std::to_string(countAfter(count, Loop::get().clock.steady() - start)) + "/" + count["max"].text("0"));
        setSize({title->size().w + kGap + label->size().w, kHeight});
    });
    setSize({title->size().w + kGap + 40, kHeight});
}

}  // namespace qv
