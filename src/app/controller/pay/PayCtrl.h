// What can be bought with real money: at the right the offers, at the left the chosen one, either a list of products or
// a pack that there is only once.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class PayCtrl : public PopCtrl {
public:
    PayCtrl();

private:
    enum class Again : std::uint8_t { No, Yes };

    void requestData(Again);
    void initView();
    void addVipButton();
    void upDateTableView(const Value& data);
    void fillOffer(Node& cell, std::size_t row);
    void choose(std::size_t row);
    void showOffer();
    template <class View, class... Arguments>
    void showView(Arguments&&...);  // a content that can close this screen

    Value offers_ = Value::list();
    std::size_t selected_ = 0;
    double received_ = 0;  // when the offers' times were right, on the steady clock
    Node *left_ = nullptr, *content_ = nullptr;
    List* column_ = nullptr;
};

}  // namespace qv
