// A guild is created: its name, its short name and its emblem.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class TextField;
class UnionLogo;

class CreateGuildView : public Node {
public:
    CreateGuildView(Size, const Value& price);  // without a price none is shown

private:
    void addEmblem(Node& panel);
    void chooseEmblem();
    void create();

    TextField *name_, *shortName_;
    UnionLogo* emblem_ = nullptr;
    int flag_, logo_;
};

}  // namespace qv
