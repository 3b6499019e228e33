// The whole world as one picture: a touch looks there. The player's city and the great sites have marks of their own;
// belts of resources and the places of friends can be laid over it.
#pragma once

#include <functional>

#include "app/navigation/PopCtrl.h"
#include "app/world/MapGeometry.h"

namespace qv {

class Sprite;

class ThumbMap : public PopCtrl {
public:
    explicit ThumbMap(std::function<void(SIdx)> chosen);

private:
    Vec2 pointOf(SIdx) const;  // on the picture
    void addTouch();
    void addHome();
    void addSites();
    void addLayerButtons(Node& content);
    void showBelts(bool);
    void showFriends(bool);
    void choose(SIdx);

    std::function<void(SIdx)> chosen_;
    Sprite *bg_ = nullptr, *zone_ = nullptr;
    Node *belts_ = nullptr, *friends_ = nullptr;
    bool friendsShown_ = false;
};

}  // namespace qv
