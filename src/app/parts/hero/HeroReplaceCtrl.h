// Lets the player pick one of his heroes: for a post, as material, for a march. The server says who can be chosen and,
// with each hero's `func`, what is shown of him and how he is confirmed.
//     gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
//         .title = I18N("选择英雄"), .api = serverApi::worldteam, .parm = {{"type", 1}, {"id", tile}},
//         .callback = scope().wrap([this](const Value& hero) { send(hero["bid"]); })}));
#pragma once

#include <string>

#include "app/navigation/PopCtrl.h"
#include "kit/Callback.h"
#include "kit/list/PagedList.h"

namespace qv {

class HeroChoiceView;
class HeroReplaceCtrl;
class List;

struct HeroReplaceOptions {
    std::string title{};
    bool classTabs = true;
    std::string api{};  // asked for each page; without one there is only the first reply
    Value parm{};       // sent along, with the page and the class
    Value first{};      // a whole reply that is there already: nothing is asked for it again
    Value team{};       // `team1_role_type`: whom the tutorial's second general must not resemble
    std::string buttonTitle = "上 阵";
    int armyType = 1;       // 1: soldiers as usual, 2: the lowest ranks first
    bool autoClose = true;  // off: whoever opened it closes it, after a request of his own

    // For a post: the page that has it, and what it does with the answer, also when this window has gone.
    BaseCtrl* asker = nullptr;
    std::function<void(const Value& data)> appointed{};

    // Else: the hero, which soldiers he takes along, and this pop-up.
    Callback<const Value&, int, HeroReplaceCtrl&> callback{};
};

class HeroReplaceCtrl : public PopCtrl {
public:
    explicit HeroReplaceCtrl(HeroReplaceOptions);
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;

private:
    void chooseClass(int tab);
    void load(int ticket, int page);
    void show(int ticket, const Value& data);
    void fillRow(Node& cell, std::size_t row);
    void showNotices(const Value& lines);
    void showChosen();
    std::string marchTime(const Value& hero) const;
    void confirm(const Value& hero);
    void appoint(const Value& button);
    std::size_t wanted() const;

    HeroReplaceOptions options_;
    PagedList heroes_;
    std::size_t chosen_ = 0;
    int class_ = 0;
    Node *content_ = nullptr, *notices_ = nullptr;
    HeroChoiceView* info_ = nullptr;
    List* list_ = nullptr;
};

}  // namespace qv
