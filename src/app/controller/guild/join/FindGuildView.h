// The guilds of this server, all or those of a name, each with the way into it.
#pragma once

#include <string>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/list/PagedList.h"

namespace qv {

class Label;
class List;
class TextField;

class FindGuildView : public Node {
public:
    explicit FindGuildView(Size);

private:
    void search();
    void restart(std::string name);
    void nextPage();
    void request(int page);
    void fill(Node& cell, std::size_t row);
    void addButton(Node& cell, const Value& guild);
    void enter(const char* way, const Value& guild);
    void changed(const Value& info);  // the player's standing with a guild

    TextField* field_;
    List* list_;
    Label* nobody_;  // what is said instead of an empty list
    PagedList guilds_{"list", "gid"};
    std::string name_;  // that was searched for; empty: all guilds
};

}  // namespace qv
