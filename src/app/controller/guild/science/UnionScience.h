// The guild's sciences by kind. Members donate for them, and mark the one that comes first.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class List;
class QVRichText;

class UnionScience : public TabPopup {
public:
    explicit UnionScience(const Value& panel);  // the answer's data; absent: it is asked for

private:
    void onTab(int tab, bool first) override;
    void addBorder();
    void showInfo(const Value& info);
    void load();  // others have done something
    void upDateTableView(const Value& data);
    void addScience(Node& cell, std::size_t row);
    void choose(std::size_t row);
    void createRightNode(const Value& science);
    void mark(const Value& science);
    void donate(const Value& science, bool special);

    Value panel_, sciences_, counts_;
    std::size_t chosen_ = 0;
    Window window_;
    List* list_ = nullptr;
    Node* right_ = nullptr;
    QVRichText* info_ = nullptr;
};

}  // namespace qv
