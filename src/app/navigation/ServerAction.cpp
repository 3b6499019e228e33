#include "app/navigation/ServerAction.h"

#include "app/navigation/Jumps.h"
#include "native/OpenAddress.h"

namespace qv {

Value parmOf(const Value& action) {
    const Value parm = action["parm"];
    return parm.present() ? parm.copy() : Value::record();
}

void executeAction(const Value& action, ActionOptions options) {
    const auto close = [leave = options.close] {
        if (leave) leave();
    };
    const Value kind = action["action"], url = action["url"];
    const Value parm = parmOf(action);
    if (kind.is(1) && qvHttpRequestManager::isPath(url.text())) {
        const auto answered = [close](Reply then) {
            return [close, then = std::move(then)](const Value& reply) {
                close();
                if (then) then(reply);
            };
        };
        const bool sent =
            gqvHttpRequestManager().send(0, url.text(), parm, answered(options.ok), answered(options.fail));
        if (!sent) close();  // the same is on its way already
    } else if (kind.is(3) && url.present()) {
        openURL(url.text());
    } else {
        close();
        if (kind.is(2)) jump(url, parm, {.ok = options.ok, .data = options.data, .clickItem = options.clickItem});
    }
}

}  // namespace qv
