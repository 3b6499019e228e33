#include "app/navigation/TabPopup.h"

#include <utility>

namespace qv {

Window TabPopup::setTabs(std::vector<std::string> tabs, WindowOptions options) {
    options.tabs.textArray = std::move(tabs);
    options.tabs.callback = [this](int tab, bool first) {
        tab_ = tab;
        ++visit_;
        onTab(tab, first);
    };
    return setBackGroundType(2, std::move(options));
}

void TabPopup::ask(std::string_view path, Value parm, Use use, std::function<void()> failed) {
    PopCtrl::ask(path, std::move(parm), ofTab(std::move(use)), ofTab(std::move(failed)));
}

bool TabPopup::act(std::string_view path, Value parm, Use use, std::function<void()> failed) {
    return PopCtrl::act(path, std::move(parm), ofTab(std::move(use)), ofTab(std::move(failed)));
}

}  // namespace qv
