#include "app/parts/Rest.h"

#include "kit/qvButton.h"

namespace qv {

void letRest(qvButton& button) {
    constexpr double kRests = 1;
    const auto setReady = [&button](bool on) {
        button.setTouchEnabled(on);
        button.setDarkEnabled(!on);
    };
    setReady(false);
    button.run(seq(wait(kRests), call([setReady] { setReady(true); })));
}

}  // namespace qv
