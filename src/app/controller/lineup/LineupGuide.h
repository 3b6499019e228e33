// The tutorial on the line-up page. One guide has the player put soldiers under his first hero, another has him place a
// new hero; both end with saving and the way back. The page says what has happened, this says what comes next.
#pragma once

#include "app/guide/qvGuideManager.h"

namespace qv {

class FormationView;
class HeroShelf;

struct LineupParts {
    Node* page = nullptr;
    FormationView* formation = nullptr;
    HeroShelf* shelf = nullptr;
    qvButton *back = nullptr, *save = nullptr, *best = nullptr;  // best: of the home team only
};

class LineupGuide {
public:
    void wait();                      // the page is asking for its team
    void loaded(const LineupParts&);  // it shows it
    void failed();                    // it has none, or could not save
    void cameBack();                  // a pop-up above it has closed
    void placed();                    // a hero was put onto the formation
    void armed();                     // all got their best soldiers
    void saved();

    int onlyCell() const;     // that takes heroes now; 0: all do
    bool heroesStay() const;  // none may be dragged over the formation

private:
    void point(qvButton*, int icon, bool stays, const char* text = nullptr, Size = {});
    void showPlacing();
    void toSave();

    LineupParts parts_;
    GuideHold hold_;
    Weak<Node> hand_;
    int returns_ = 0;
};

}  // namespace qv
