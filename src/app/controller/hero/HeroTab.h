// One way to make a hero stronger: a tab of the training pop-up, drawn in two halves for one hero. It asks the server
// for what it shows; what comes for a half that is no longer there is dropped.
#pragma once

#include <functional>
#include <string_view>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class HeroFunctionCtrl;

class HeroTab : public Node {
public:
    HeroTab(HeroFunctionCtrl& page, Value hero);

    // From `data`, or, if that is absent, from what the server now says.
    virtual void show(const Value& data) = 0;
    // The server has changed the hero; `details` as announceHero() sends them. Most tabs draw themselves anew from the
    // answer's data.
    virtual void heroChanged(const Value& hero, const Value& details);

    virtual Node* getTaskButton(int /*step*/, const Value& /*task*/) { return nullptr; }
    virtual void detailClosed() {}  // of a piece of equipment

protected:
    Node& newLeft();   // in place of the old half
    Node& newRight();  // with its back
    Node* left() const { return left_; }
    Node* right() const { return right_; }

    // For the present right half.
    void requestInfo(std::string_view path, std::function<void(const Value& data)> use);

    // What a training takes of a thing that only the server counts: after a purchase it is asked at `path`.
    void addPrice(std::string_view picture, const Value& data, std::string_view path);

    HeroFunctionCtrl& page_;
    Value hero_;

private:
    Node *left_ = nullptr, *right_ = nullptr;
};

}  // namespace qv
