// The stack of open screens in the current scene: pages fill the screen, pop-ups lie over the page below them.
// A screen under a page sleeps where it is until it is wanted again.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "base/Single.h"
#include "engine/Geometry.h"

namespace qv {

class BaseCtrl;
class Node;

class qvLayerManager : public Single<qvLayerManager> {
public:
    // Null when the top has the same name, when he has gone on since he asked for it, or the screen closed itself.
    BaseCtrl* push(std::unique_ptr<BaseCtrl>);
    void pop();
    void close(BaseCtrl&);                       // exactly this one, wherever it lies
    BaseCtrl* popByName(std::string_view name);  // pops until that screen is the top; null when there is none

    BaseCtrl* topLayer() const;
    BaseCtrl* getTopPage() const;
    BaseCtrl* findByName(std::string_view name) const;
    BaseCtrl* findByScope(unsigned number) const;  // when it has closed: what lay below it
    std::size_t getCount() const { return layers_.size(); }

    void hideLayerByIndex();  // everything but the top becomes invisible
    void setPopedCallback(BaseCtrl&, std::function<void()>);
    void reInit();  // frees all screens, bottom first, without their pop callbacks

private:
    struct Layer {
        BaseCtrl* screen = nullptr;  // the scene owns it as long as it is on the stack
        std::function<void()> popped{};
    };

    void showBelow();  // after the new top has been brought back

    std::vector<Layer> layers_;
};

qvLayerManager& gqvLayerManager();

bool isOnTop(const Node&);  // a screen, or a part of one

// Something would take a touch here before `wanted`, guides aside: an award, a question, another screen.
bool isCovered(const Node& wanted, Vec2 at);
bool isCovered(const Node& screen);  // in its middle

}  // namespace qv
