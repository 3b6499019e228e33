// Seven days of gifts for whoever comes back; the last one is a hero.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;

class LoginWeek : public Node {
public:
    LoginWeek(BaseCtrl& page, const Value& data);

private:
    void show(const Value& data);
    void addDay(const Value& day, std::size_t place);
    void addGift(Node& tile, const Value& day);
    void addHero(Node& tile, const Value& day);
    void claim();

    BaseCtrl& page_;
    Node* days_ = nullptr;
};

}  // namespace qv
