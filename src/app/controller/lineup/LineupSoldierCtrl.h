// Which soldiers shall a hero lead, and how many? Offers those of his class that nobody leads yet.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "kit/Callback.h"

namespace qv {

class CountPicker;
class Label;
class List;

struct SoldierChoice {
    Value hero{};
    Value stock{};
    std::string nobody{}, tooMany{};                // said when nobody fits, and when he can lead none of them
    Callback<const Value& /*kind*/, int> chosen{};  // at least one soldier
};

class LineupSoldierCtrl : public PopCtrl {
public:
    explicit LineupSoldierCtrl(SoldierChoice);

private:
    void addList();
    void addCount();
    void fillRow(Node& cell, std::size_t row);
    void choose(std::size_t kind);
    void showMost(const Value& kind);
    void confirm();

    SoldierChoice choice_;
    Value kinds_ = Value::list();
    std::size_t chosen_ = 0;
    int most_ = 0;
    Node* content_;
    List* list_ = nullptr;
    CountPicker* count_ = nullptr;
    Label* countText_ = nullptr;
};

}  // namespace qv
