#include "app/parts/Purchase.h"

#include "app/message/qvAlertManager.h"
#include "app/sdk/SDKManager.h"
#include "constant/I18N.h"

namespace qv {

void buyWithMoney(Node& screen, const Value& product, std::function<void()> paid) {
    const std::function<void()> redraw = screen.scope().wrap([paid = std::move(paid)] {
        if (paid) paid();
    });
    const auto ended = [redraw](const Value& status, const Value& extra) {  // told also when he has gone on
        if (status.sameText(SDKManager::kClosed)) return;
        if (status.sameText(SDKManager::kUnknown))
            return gqvAlertManager().createAlertView1(I18N("充值正在确认，请稍候"));
        if (!status.sameText(1)) {
            const Value error = extra["error"];
            gqvAlertManager().createAlertView1(error.isText() ? error : Value(I18N("充值失败，请重试")));
            return;
        }
        gqvAlertManager().createAlert(Value{{"content", extra["name"]}});
        redraw();
    };
    SDKManager::get().pay(product, ended);
}

}  // namespace qv
