#include "app/parts/Rest.h"

#include "kit/qvButton.h"

namespace qv {

void letRest(qvButton& button) {
    constexpr double kRests = 1;
    button.setDarkEnabled(true);
    Node* shield = button.add<Node>();
    shield->setSize(button.size());
    const auto rest = [&button, shield] {
        shield->stopActions();
        shield->run(seq(wait(kRests), call([&button, shield] {
                            button.setDarkEnabled(false);
                            shield->remove();
                        })));
    };
    shield->onTouch({.began = [shield, rest](const Touch& touch) {
        const bool isHere = shield->screenBox().contains(touch.at);
        if (isHere) rest();
        return isHere;
    }});
    rest();
}

}  // namespace qv
