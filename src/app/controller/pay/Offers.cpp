#include "app/controller/pay/Offers.h"

#include <cmath>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

int periodLeft(double left, double whole, double passed) {
    const double first = std::floor(std::max(0.0, left)), gone = std::floor(passed);
    if (gone <= first) return static_cast<int>(first - gone);
    if (whole < 1) return 0;
    return static_cast<int>(whole - 1 - std::fmod(gone - first - 1, std::floor(whole)));
}

qvButton* addBuyButton(Node& parent, Vec2 middle, const Value& price, Callback<> pressed, Node* list) {
    auto* button = parent.add<qvButton>(
        middle, ButtonOptions{
                    .scale = 1.5f,
                    .text = I18N("购 买"),
                    .fontsize = gameSys::fontSize18,
                    .offset = {0, -10},
                    .swallowTouches = list == nullptr,
                    .boxNode = list,
                    .clickCallback = std::move(pressed)});
    const Size size = button->size();
    place(*button, qvdisplay::newLabel2("￥" + price.text(), gameSys::fontSize22), {size.w / 2, size.h / 2 + 12});
    return button;
}

}  // namespace qv
