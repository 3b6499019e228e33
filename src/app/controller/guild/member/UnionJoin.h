// Lords who could be invited into the guild: those that the server proposes, or those of a name.
#pragma once

#include <string>

#include "app/navigation/PopCtrl.h"
#include "kit/list/PagedList.h"

namespace qv {

class Label;
class List;
class TextField;

class UnionJoin : public PopCtrl {
public:
    UnionJoin();
    void askAnew() override {}  // the name that he has typed would be gone

private:
    void restart(bool byName);
    void request(int page);
    void show(const Value& data);

    TextField* field_;
    List* list_;
    Label* words_;
    PagedList lords_{"list", "uid"};
    bool byName_ = false;
    std::string name_;
};

}  // namespace qv
