#include "app/navigation/TabPopup.h"

namespace qv {

Window TabPopup::setTabs(std::vector<std::string> tabs, WindowOptions options) {
    options.tabs.textArray = std::move(tabs);
    options.tabs.callback = [this](int tab, bool first) {
        tab_ = tab;
        gqvHttpRequestManager().forget(scope().number());  // what is still open: this tab may ask the same again
        ticket_ = latest_.next();
        onTab(tab, first);
    };
    return setBackGroundType(2, std::move(options));
}

void TabPopup::ask(
    std::string_view path, Value parm, std::function<void(const Value&)> use, std::function<void()> failed) {
    const auto answered = [this, ticket = ticket_, use = std::move(use)](const Value& reply) {
        if (latest_.is(ticket)) use(reply["data"]);
    };
    const auto refused = [this, ticket = ticket_, failed = std::move(failed)](const Value&) {
        if (failed && latest_.is(ticket)) failed();
    };
    sendRequest(path, std::move(parm), answered, refused);
}

}  // namespace qv
