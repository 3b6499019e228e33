// The guild's main page: its emblem and name, the emblems of its guardians, and the ways to all that it does.
#pragma once

#include <string>

#include "app/navigation/PageCtrl.h"

namespace qv {

class Label;
class UnionLogo;

class UnionCtrl : public PageCtrl {
public:
    explicit UnionCtrl(const Value& guild);  // the answer's data

    void openScience();

private:
    struct Entry;

    void askAnew() override;
    void addHeader();
    void showName(const std::string& name);
    void showEmblem(const Value& guild);  // `flag`, `logo` and perhaps `fmt_name` and `v_lev`
    void addTopRow();
    void addBottomRow();
    std::string boxName() const;
    Label* addEntry(const Entry&, Vec2 at, float scale);  // its caption
    void openGuardian(const Value& position);
    void raiseGuardian(const Value& button);
    void createGrooveView(const Value& grooves);
    void openMembers();
    void openBoss();
    void openSettings();

    Value guild_;
    UnionLogo* emblem_ = nullptr;
    Node *header_ = nullptr, *name_ = nullptr;
    Node* grooves_ = nullptr;
    Label* box_ = nullptr;  // the caption of its button
    Weak<Node> guardian_;   // the one that is looked at
};

}  // namespace qv
