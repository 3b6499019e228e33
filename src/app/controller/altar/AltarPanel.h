// The lower edge of the altar: its level and experience, and the button that calls new heroes.
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class qvButton;

class AltarPanel : public Node {
public:
    explicit AltarPanel(std::function<void()> refresh);

    void show(const Value& panel);
    void showScrolls(const std::string& number);
    qvButton* refreshButton() const { return refresh_; }  // null: nothing has been shown yet

private:
    void addLevel(const Value& altar);
    void addRefresh(const Value& refresh);
    void setPrice(const Value& need);

    std::function<void()> pressed_;
    Node *content_ = nullptr, *price_ = nullptr;
    qvButton* refresh_ = nullptr;
    Label* scrolls_ = nullptr;  // how many there are
};

}  // namespace qv
