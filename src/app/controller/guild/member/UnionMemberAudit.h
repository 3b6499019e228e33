// Those who want to come into the guild: each is let in or refused.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class Label;
class List;

class UnionMemberAudit : public PopCtrl {
public:
    UnionMemberAudit();

private:
    void show();
    void addApplicant(Node& cell, const Value& applicant, int column);
    void decide(const Value& applicant, int answer);

    Value applicants_ = Value::list();
    List* list_;
    Label* nobody_;
};

}  // namespace qv
