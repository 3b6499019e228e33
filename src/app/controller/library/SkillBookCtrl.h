// The library: the lord's magic books. Spells work for a while when they are used, and then rest; lore works for good.
#pragma once

#include "app/controller/library/Books.h"
#include "app/navigation/TabPopup.h"

namespace qv {

class List;

class SkillBookCtrl : public TabPopup {
public:
    explicit SkillBookCtrl(int tab = 1);

private:
    void onTab(int tab, bool first) override;
    void requestData();
    void show(const Value& data);
    void addBook(Node& cell, std::size_t number);
    void openBook(std::size_t number);
    void closeBook();
    void use(const Value& button);
    void tick();
    Value kind() const;  // of the tab's books, as requests name it; absent for all

    Books books_;
    std::size_t selected_ = 0;
    List* list_;
    Weak<Node> open_;
};

}  // namespace qv
