// Writing a letter: to one player, or to the whole guild.
//     pushScreen("SendEmail", Value{{"type", 2}, {"data", player}});
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class Label;
class ScrollView;
class TextField;

class SendEmail : public PopCtrl {
public:
    // `type` 1: to all members of the guild in `data`; 2: to the player in `data`, whatever kind of record names him.
    explicit SendEmail(const Value& letter);
    void askAnew() override {}  // his letter would be gone

private:
    void addHead(Node& content);
    void addBody(Node& content);
    void writeBody();
    void showBody(const std::string& text);
    void send();

    bool toGuild_;
    Value data_;
    TextField* subject_ = nullptr;
    Node* send_ = nullptr;
    ScrollView* paper_ = nullptr;
    Label* words_ = nullptr;
    std::string body_;
};

}  // namespace qv
