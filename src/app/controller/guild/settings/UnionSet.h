// What a member may change about his guild. The server says which rights he has; each right has its section, which
// unfolds below its head.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;
class UnionLogo;

class UnionSet : public PopCtrl {
public:
    // `changed` gets `flag`, `logo` and, after a change of the name, `union_name`.
    explicit UnionSet(std::function<void(const Value& badge)> changed);
    void askAnew() override {}  // his drafts would be gone

private:
    struct Row {
        int section = 0;
        bool editor = false;  // else the head
    };

    void createView(const Value& guild);
    void createLeftView();
    void createRightView();
    void addNoRights(Node& board);
    void toggle(std::size_t row);

    void fill(Node& cell, const Row& row);
    void setTitle(Node& cell, int section);
    void updateUnionName(Node& cell, int section);
    void updateUnionKouHao(Node& cell);
    void updateUnionChmod(Node& cell);
    void updateMemberTitle(Node& cell);
    Node* addSend(Node& cell, Vec2 at, const char* text, std::function<void()> pressed);

    bool may(int right) const;
    // Sends a change under its right. What was accepted is taken over into the guild's record.
    void change(int right, const Value& fields, std::function<void()> accepted);
    std::string draftOr(int draft, const Value& now) const;
    void enter(const Weak<Node>& cell, int draft, const std::string& text);  // `cell` may have been drawn anew since
    void chooseJoinRule(int rule);
    void rename(int section);
    void sendTitles();
    void chooseBadge();
    void updateUnionCtrlIconAndName();

    std::function<void(const Value&)> changed_;
    Node* content_;
    Value guild_;
    std::string unionName_;
    UnionLogo* badge_ = nullptr;
    List* list_ = nullptr;
    std::vector<Row> rows_;
    std::map<int, std::string> drafts_;      // typed and not yet sent, by section, the titles from kTitles on
    int ruleChosen_ = 0, ruleAccepted_ = 0;  // of his choices who may join: how many, and the last that counts
};

}  // namespace qv
