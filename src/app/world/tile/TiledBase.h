// One place of the world map as it is drawn: a node of one map cell with the picture of what stands there, the effects
// of its timed states, and a badge with level and name. The badge lies on a layer of its own above all pictures;
// without such a layer the tile is a mere picture, as in pop-ups and mails.
//     panel->add(ItemTiled::create(mail["base"]));
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/world/MapStore.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Sprite;

class TiledBase : public Node {
public:
    static constexpr float kWidth = 256, kHeight = 128;

    const Value& cell() const { return cell_; }
    int kind() const { return cell_["type"].integer(); }

    void standAt(Vec2);
    void updateValue(const Value& cell);  // the same place has changed
    void setItemVisible(bool);            // with its badge
    Rect getBoundingBox() const;          // on the map, as large as it is seen
    // Animated: it vanishes in light, then calls; else it goes at once. Nobody else may remove it.
    void removeSelf(bool animated, std::function<void()> done = {});

    virtual Size getTextureSize() const;                         // of the picture, to lay it out in a panel
    virtual Rect pictureBox() const;                             // where it lies in the tile
    virtual bool covers(Vec2 /*onMap*/) const { return false; }  // of figures that stand higher than their cell
    virtual void runDefaultAction() {}                           // what it does while nobody fights it
    virtual void attack(Node& /*army*/) {}                       // fights back
    virtual void showAction(std::function<void()> done);         // it appears

protected:
    TiledBase(const Value& cell, Node* badges);

    Sprite* showPicture(const std::string& file, Vec2 at, Vec2 anchor);
    Node* addBadge();  // null for a mere picture
    void addLevelInfo(Vec2 at);
    // Plays until the state's end, which the record may still put off; nothing if it plays already.
    Sprite* addState(int state, const std::string& sheet, Vec2 at, Vec2 anchor);
    void endState(const std::string& sheet);
    Value stateOf(int state) const;  // its entry of `status_data`; absent: it is over
    virtual void update() {}         // redraws from cell()

    Sprite* texture_ = nullptr;
    Node *badge_ = nullptr, *level_ = nullptr;
    float lightUp_ = 0, lightScale_ = 1.2f;  // of the light in which it vanishes, above its middle

private:
    void dissolve(std::function<void()> done);

    Value cell_;
    Node* badges_;
};

// What the record's kind asks for; unknown kinds show the card of their `ico`.
namespace ItemTiled {
std::unique_ptr<TiledBase> create(const Value& cell, Node* badges = nullptr);
}

}  // namespace qv
