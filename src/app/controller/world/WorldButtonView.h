// The controls over the world map: the lord at the upper left, the coordinates with search and favourites, the small
// map, the everyday screens around the large button that folds them away, and the arrow that points home.
#pragma once

#include <vector>

#include "app/world/MapGeometry.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class WorldCtrl;
class qvButton;

class WorldButtonView : public Node {
public:
    explicit WorldButtonView(WorldCtrl& page);

    void setPositionLabelValue(GridXY);  // what the map's middle shows
    void updateIconReturnState(bool wanted);
    void setOpen(bool);  // the buttons: unfolded, or folded away

private:
    void mainButtonClick();
    struct Part {  // moves away while the buttons are folded
        Node* node;
        Vec2 away;
    };

    void addRow();
    void addColumn();
    void addTop();
    void addHomeArrow();
    void addMarchButton();
    void addTask();
    qvButton* addButton(Vec2 at, const char* picture, std::function<void()> open);
    void openPlaces();
    void openWar();
    void fold();
    void unfold();
    void countMarches();

    WorldCtrl& page_;
    qvButton *homeBt_ = nullptr, *arrow_ = nullptr, *marchBt_ = nullptr;
    Label *place_ = nullptr, *distance_ = nullptr;
    GridXY shown_;
    std::vector<qvButton*> row_, column_;
    std::vector<Vec2> places_;  // of both
    std::vector<Part> parts_;
    bool open_ = true, wanted_ = true, moving_ = false;
};

}  // namespace qv
