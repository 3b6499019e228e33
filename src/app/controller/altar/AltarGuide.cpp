#include "app/controller/altar/AltarGuide.h"

#include <algorithm>

#include "app/controller/altar/HeroStation.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

bool wakesHero() { return qvGuideManager::checkGuide(kGUIDE_ID_RECRUIT_HERO); }
bool placesHero() { return qvGuideManager::checkGuide(kGUIDE_ID_TEAM_HERO); }
std::string words(const char* field) { return qvGuideManager::getGuide(kGUIDE_ID_RECRUIT_HERO)[field].text(); }

}  // namespace

void AltarGuide::wait() {
    if (wakesHero()) hold_.lay();
}

void AltarGuide::failed() {
    hold_.release();
    if (wakesHero()) gqvGuideManager().clear();
}

void AltarGuide::shown(const std::vector<HeroStation*>& fresh, Node* refresh) {
    hold_.release();
    if (!wakesHero() && !placesHero()) return;
    gqvGuideManager().clear();
    const Value wanted = qvGuideManager::getGuide(kGUIDE_ID_RECRUIT_HERO)["parm"]["card_id"];
    if (!wakesHero() || !wanted.present()) return;
    const auto there = std::ranges::find_if(
        fresh, [&](const HeroStation* station) { return station->hero()["cid"].sameText(wanted); });
    if (there == fresh.end())
        leadToRefresh(refresh);
    else if ((*there)->recruitButton())
        pointAtRecruit(**there);
}

void AltarGuide::pointAtRecruit(const HeroStation& station) {
    const Rect button = qvGuideManager::getRect(station.recruitButton());
    gqvGuideManager().createCoverByRect({.rect = button,
                                         .noClear = true,
                                         .text = words("content4"),
                                         .textSize = {235, 35},
                                         .textOffPoint = {button.w, button.h + 30},
                                         .textAnchorPoint = kByLeft});
}

// First what the souls above are for, then the button that calls other heroes.
void AltarGuide::leadToRefresh(Node* refresh) {
    page_.run(seq(qv::wait(0.01), call([this, refresh = Weak(refresh)] {
                      if (!refresh) return;
                      const Size view = Stage::get().view();
                      const auto next = [refresh] {
                          const Rect button = qvGuideManager::getRect(refresh.get());
                          gqvGuideManager().createCoverByRect({.rect = button,
                                                               .noClear = true,
                                                               .text = words("content3"),
                                                               .textSize = {120, 35},
                                                               .textOffPoint = {button.w / 2, button.h},
                                                               .textAnchorPoint = kByBottomRight});
                      };
                      Node* cover = gqvGuideManager().createCoverByRect({.noTouchZone = true, .coverCallback = next});
                      if (!cover) return;
                      place(*cover, qvGuideManager::createRichNode(words("content2"), {350, 50}),
                            {view.w / 2, view.h - 60}, kByTop);
                      Node* frame = place(*cover, qvdisplay::createScale9Back14({935, 65}), {0, view.h}, kByTopLeft);
                      frame->run(forever(seq(fadeTo(100, 0.7), fadeTo(255, 0.7))));
                  })));
}

void AltarGuide::awardClosed(Node* back) {
    if (!placesHero()) return;
    gqvGuideManager().createGuideView(
        kGUIDE_ID_220, {.callback = [back = Weak(back)] {
            gqvGuideManager().createCoverByRect({.rect = qvGuideManager::getRect(back.get()), .iconType = 3});
        }});
}

}  // namespace qv
