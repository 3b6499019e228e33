// The mailbox: four tabs of letters, the newest first, and the chosen one beside them.
#pragma once

#include <optional>
#include <string>
#include <unordered_set>

#include "app/navigation/TabPopup.h"

namespace qv {

class List;

class EmailCtrl : public TabPopup {
public:
    struct Spot {
        int tab = 1;
        Value letter{};     // the chosen one; absent: the newest
        int behind = 0;     // how many letters were not loaded yet: older ones stay where they are when new ones come
        float fromEnd = 0;  // the list's offset
    };
    explicit EmailCtrl(Spot);

private:
    void onTab(int tab, bool first) override;

    // The letters that are loaded
    void requestPage();
    void pageCame(const Value& data);
    bool take(const Value& data);  // whether these letters join those that are here
    int loaded() const;            // without those that he is throwing away: behind them begins the next page
    int notLoaded() const { return messageNum_ - static_cast<int>(emailData_.size()); }
    void lookForNew();
    Value find(const Value& mid) const;
    std::size_t placeOf(const Value& mid) const;  // behind the last one: it is not loaded
    void writeData(const Value& info);            // a letter's text has come
    void removeMail(const Value& mid);

    // What is shown of them
    void showList();
    void showNothing(const Value& message = {});
    void choose(const Value& mail);
    void readOn();
    void keepSpot();
    void showDetail();
    void addButtons(Node& panel, const Value& info);

    // What the player does with them
    void pressed(const Value& info, const Value& button, int number);
    void answered(const Value& info, int number, const Value& data);
    void enterGuild();
    void deleteMail(const Value& mid);
    void collectAll();
    void deleteRead();

    Spot begin_;  // where a mailbox that is opened anew goes on
    Value emailData_ = Value::list();
    std::unordered_set<std::string> gone_;  // letters that he has thrown away: late answers may still hold them
    int messageNum_ = 0;                    // how many the tab holds on the server
    Value chosen_;                          // one of emailData_
    Value shown_;                           // whose text stands there: the chosen one's may be on its way
    std::optional<double> oldGuild_;        // of who accepts an invitation; 0: he had none
    int unread_ = 0;                        // in the tab, as its red dot tells
    Node *room_, *content_ = nullptr;
    Weak<Node> detail_;
    List* tableView_ = nullptr;
};

}  // namespace qv
