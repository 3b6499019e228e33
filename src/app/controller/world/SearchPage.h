// Where on the world map to look: the player types the coordinates.
#pragma once

#include <functional>

#include "app/navigation/PopCtrl.h"
#include "app/world/MapGeometry.h"

namespace qv {

class TextField;

class SearchPage : public PopCtrl {
public:
    SearchPage(const MapGeometry&, std::function<void(SIdx)> chosen);

private:
    TextField* addField(Node& panel, const char* name, float x);
    void search();

    MapGeometry map_;
    std::function<void(SIdx)> chosen_;
    TextField *x_ = nullptr, *y_ = nullptr;
};

}  // namespace qv
