// The guilds of this server, all or those of a name, each with the way into it.
#pragma once

#include <string>

#include "app/server/qvHttpRequestManager.h"
#include "engine/Node.h"
#include "kit/list/PagedList.h"

namespace qv {

class List;
class TextField;

class FindGuildView : public Node {
public:
    explicit FindGuildView(Size);

private:
    void search();
    void find(const std::string& name);  // empty: all guilds
    void nextPage();
    void request(const std::string& name, int page, Use answered, std::function<void()> failed = {});
    void take(int ticket, const Value& data);
    void fill(Node& cell, std::size_t row);
    void addButton(Node& cell, const Value& guild);
    void enter(const char* way, const Value& guild);
    void changed(const Value& info);  // the player's standing with a guild

    TextField* field_;
    List* list_;
    PagedList guilds_{"list", "gid"};
    std::string name_, wanted_;  // of those that are shown, and of the newest search
};

}  // namespace qv
