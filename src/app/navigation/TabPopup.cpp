#include "app/navigation/TabPopup.h"

#include <utility>

namespace qv {

Window TabPopup::setTabs(std::vector<std::string> tabs, WindowOptions options) {
    scope().on(kTablesCameAnew, [this](const Value&) {
        if (std::exchange(isUnsure_, false)) onTab(tab_, false);
    });
    options.tabs.textArray = std::move(tabs);
    options.tabs.callback = [this](int tab, bool first) {
        tab_ = tab;
        ticket_ = latest_.next();
        onTab(tab, first);
    };
    return setBackGroundType(2, std::move(options));
}

void TabPopup::ask(std::string_view path, Value parm, Use use, std::function<void()> failed) {
    send(path, std::move(parm), std::move(use), std::move(failed), Same::Replace);
}

void TabPopup::act(std::string_view path, Value parm, Use use, std::function<void()> failed) {
    send(path, std::move(parm), std::move(use), std::move(failed), Same::Keep);
}

void TabPopup::send(std::string_view path, Value parm, Use use, std::function<void()> failed, Same same) {
    const auto answered = [this, ticket = ticket_, use = std::move(use)](const Value& reply) {
        if (use && latest_.is(ticket)) use(reply["data"]);
    };
    const auto refused = [this, same, ticket = ticket_, failed = std::move(failed)](const Value& reply) {
        if (!latest_.is(ticket)) return;
        isUnsure_ = isUnsure_ || (same == Same::Keep && !reply.present());
        if (failed) failed();
    };
    sendRequest(path, std::move(parm), answered, refused, {.isOverride = same});
}

}  // namespace qv
