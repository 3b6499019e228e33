// What the messages above all screens are made of: the cover that holds touches back, plates, rows and lists of
// buttons.
#pragma once

#include <memory>
#include <vector>

#include "constant/gameSys.h"
#include "engine/Node.h"
#include "kit/qvButton.h"

namespace qv::alert {

inline constexpr int kAboveDialogs = gameSys::kUI_ZORDER_ALERT_55555 + 1;

Vec2 middle();  // of the screen

// A layer of the screen's size above all screens; null without a scene. Of one name there is one at a time.
Node* addLayer(int z, const char* name = "");
Node* addOverlay(const char* name, std::uint8_t darkness = 100);  // the same with a cover that takes every touch

// Where messages of one kind show, each for its time: the first ones in it, the others wait asleep for their turn.
Node* standingLayer(const char* name);          // null without a scene
void showFirst(Node& layer, std::size_t most);  // an empty layer goes

std::unique_ptr<Node> bannerPlate(float height);  // with ornaments on its edges; passes its opacity on
std::unique_ptr<Node> messagePlate(Size);

// Texts and faces from left to right, as toasts and tickers list them.
std::unique_ptr<Node> createRow(const Value& elements, float height, float faceScale = 1);

// Side by side, the first at the right; more than two share the plate's width.
void addButtonRow(Node& plate, float y, std::vector<ButtonOptions> buttons);

struct ButtonListOptions {
    const char* field = "name";  // of a record: the text on its button
    float width = 418, height = 50, fontSize = gameSys::fontSize22;
    Callback<qvButton&, const Value&> clicked{};
};
std::unique_ptr<Node> createButtonList(const Value& records, ButtonListOptions);  // the first record on top
std::unique_ptr<Node> scrolled(std::unique_ptr<Node> list);                       // when it is too long for a window

}  // namespace qv::alert
