#include "app/navigation/TabPopup.h"

namespace qv {

Window TabPopup::setTabs(std::vector<std::string> tabs, WindowOptions options) {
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
    const auto refused = [this, ticket = ticket_, failed = std::move(failed)](const Value&) {
        if (failed && latest_.is(ticket)) failed();
    };
    sendRequest(path, std::move(parm), answered, refused, {.isOverride = same});
}

}  // namespace qv
