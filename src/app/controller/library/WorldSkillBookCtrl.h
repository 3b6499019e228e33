// The lord's spells at hand, over the city or the map: a row of books at the foot of the screen, and the one that is
// open above it.
#pragma once

#include "app/controller/library/Books.h"
#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class WorldSkillBookCtrl : public PopCtrl {
public:
    WorldSkillBookCtrl();

private:
    void load();
    void show(const Value& data);
    void fill(Node& cell, std::size_t number);
    void select(std::size_t number);  // and opens it
    void closeBook();
    void use(const Value& button);

    static constexpr std::size_t kNone = static_cast<std::size_t>(-1);

    Books listData_;
    std::size_t selected_ = kNone;
    Node* book_ico_;
    List* list_;
    Weak<Node> open_;
};

}  // namespace qv
