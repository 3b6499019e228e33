// The tutorial at the altar: it has the player wake one certain hero, calling new ones until he comes, and then sends
// him home to place that hero.
#pragma once

#include <vector>

#include "app/guide/qvGuideManager.h"

namespace qv {

class HeroStation;

class AltarGuide {
public:
    explicit AltarGuide(Node& page) : page_(page) {}

    void wait();                                                        // for the first heroes
    void failed();                                                      // nothing came, or was refused
    void shown(const std::vector<HeroStation*>& fresh, Node* refresh);  // heroes who have just come
    void awardClosed(Node* back);

private:
    void pointAtRecruit(const HeroStation&);
    void leadToRefresh(Node* refresh);

    Node& page_;
    GuideHold hold_;
};

}  // namespace qv
