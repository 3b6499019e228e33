// A pop-up whose content depends on the chosen tab. What a tab asks the server belongs to it: an answer that comes
// after the player has left that tab is dropped, though the tables have it.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class TabPopup : public PopCtrl {
public:
    using PopCtrl::PopCtrl;

protected:
    virtual void onTab(int tab, bool first) = 0;  // counted from 1; `first`: chosen by itself when the pop-up came

    // The window with these tabs; see setBackGroundType.
    Window setTabs(std::vector<std::string> tabs, WindowOptions = {});

    // What the tab shows, asked anew as often as it comes; and what he does there, which is not done twice at once.
    void ask(std::string_view path, Value parm, Use, std::function<void()> failed = {});
    bool act(std::string_view path, Value parm, Use = {}, std::function<void()> failed = {});
    int tab() const { return tab_; }

private:
    template <class... Told>
    std::function<void(Told...)> ofTab(std::function<void(Told...)> use) {
        return [this, visit = visit_, use = std::move(use)](Told... told) {
            if (use && visit == visit_) use(told...);
        };
    }

    int tab_ = 0;
    int visit_ = 0;  // counts: he may leave a tab and come back
};

}  // namespace qv
