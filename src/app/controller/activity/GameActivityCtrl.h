// What goes on in the game: the activities at the left, what the chosen one offers at the right.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class GameActivityCtrl : public PopCtrl {
public:
    GameActivityCtrl();

private:
    void requestActivityListData();
    void fillActivity(Node& cell, std::size_t row);
    void choose(std::size_t row);
    void requestActivityContent(const Value& activity);
    void showContent(const Value& activity, const Value& data);
    void addHeader(int aid);

    Value listData_ = Value::list();
    std::size_t selected_ = 0;
    Value curRequestAid_;  // whose content is shown or awaited
    List* list_ = nullptr;
    Node *right_ = nullptr, *content_ = nullptr;
};

}  // namespace qv
