// Things in a grid, and beside it the chosen one with all that can be done with it. As it is, it offers what fits into
// one place, a hero's, a gem's or the lord's own, and goes when the thing has been put there; BagCtrl is the whole bag.
//     pushScreen("BagContentCtrl", Value{{"url", …}, {"parm", what fits}, {"wear", the place}, {"title", "更换装备"}});
#pragma once

#include <string>

#include "app/navigation/PopCtrl.h"
#include "kit/list/PagedList.h"

namespace qv {

class ItemGrid;
class ItemPanel;

class BagContentCtrl : public PopCtrl {
public:
    explicit BagContentCtrl(const Value& choice);

    void onQVEnter() override;
    void topCallback() override;
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;

    // For what is done with a thing. An answer says nothing about a list that was loaded after its question: its ticket
    // is an old one then.
    const Value& choice() const { return choice_; }
    int ticket() const { return things_.ticket(); }
    void merge(int ticket, const Value& changed);    // the server's records of what has changed
    void replace(int ticket, const Value& record);   // the same thing, changed
    void showLeft(int ticket, const Value& record);  // the same thing, with its new number; none: it goes
    void reload();
    void leadsAway() { isAway_ = true; }                            // to where he may use up something
    void asksAbout(PopCtrl& window) { question_ = Weak(&window); }  // closes it when the chosen thing is gone

protected:
    BagContentCtrl(std::string_view api, const Value& parm, WindowOptions);
    void show(const Value& parm);  // another list
    const Window& window() const { return window_; }
    Value things() const { return things_.items(); }

private:
    void load(int page);
    void accept(const Value& data, const Value& shown);
    Value lookedAt() const;
    void refresh(std::size_t otherwise);  // the chosen thing stays it, or else that one
    void showChosen();

    std::string api_;
    Value parm_, choice_;
    WindowOptions options_;
    Window window_;
    PagedList things_{"list", "bid"};
    Value chosen_;  // its number
    std::string message_;
    ItemGrid* grid_ = nullptr;
    Node* detail_ = nullptr;
    Weak<ItemPanel> panel_;
    Weak<PopCtrl> question_;
    bool isAway_ = false;
};

}  // namespace qv
