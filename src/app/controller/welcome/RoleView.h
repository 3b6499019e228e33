// The second step to a new lord: his portrait and his name.
#pragma once

#include <vector>

#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class qvButton;
class TextField;

class RoleView : public Node {
public:
    RoleView(BaseCtrl& page, int race, const Value& portraits, std::size_t chosen);

private:
    void addPortraits(const Value& ids);
    void chose(std::size_t portrait);
    void addName();
    void askForName();
    void createRole();

    BaseCtrl& page_;
    int race_;
    Value selRole_;  // the portrait's id
    std::vector<qvButton*> portraits_;
    TextField* name_ = nullptr;
};

}  // namespace qv
