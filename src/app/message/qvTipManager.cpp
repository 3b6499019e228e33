#include "app/message/qvTipManager.h"

#include <algorithm>
#include <map>

#include "app/message/alert/AlertParts.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/gameSys.h"
#include "constant/serverApi/card.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr const char* kLayer = "show_layer";

std::map<int, TipBuilder> builders;  // of the program, not of a player

}  // namespace

void addTip(int kind, TipBuilder builder) { builders[kind] = std::move(builder); }

qvTipManager& gqvTipManager() { return static_cast<qvTipManager&>(TipCards::get()); }

void qvTipManager::showTips(const Node& node, const Value& data, int kind, bool swallows) {
    const auto builder = builders.find(kind);
    if (data.present() && builder != builders.end()) showBox(node, builder->second(data), swallows);
}

void qvTipManager::showTipWithRequest(const Value& parm, Node& node) {
    const auto show = [this, touched = Weak<Node>(&node)](const Value& reply) {
        const Value data = reply["data"], kind = data["type"];
        if (touched && touched.get()->running())
            showTips(*touched.get(), data["card_info"], kind.present() ? kind.integer() : COMMANDTIPSTYPE);
    };
    gqvHttpRequestManager().send(0, serverApi::cardinfo, parm, show, {}, {.isOverride = Same::Join});
}

void closeTip() {
    const QVScene* scene = gqvSceneManager().getCurScene();
    if (Node* open = scene ? scene->child(kLayer) : nullptr) open->remove();
}

Node* openTipLayer(int z, bool dragCloses, bool swallows) {
    Node* layer = alert::addLayer(z, kLayer);
    if (!layer) return nullptr;
    layer->onTouch(
        {.swallow = swallows,
         .button = true,  // who presses on at what has opened it reads it first
         .ended =
             [layer, dragCloses](const Touch& touch) {
                 if (dragCloses || touch.isNear()) layer->remove();
             },
         .cancelled = [](const Touch&) {}});
    return layer;
}

void qvTipManager::showBox(const Node& node, std::unique_ptr<Node> made, bool swallows) const {
    if (!made || !node.parent() || hasGoneOn()) return;
    const Size size = made->size(), view = Stage::get().view();
    const bool scrolls = size.h >= view.h;
    Node* layer = openTipLayer(gameSys::kUI_ZORDER_TIPS_66666, !scrolls, swallows);
    if (!layer) return;

    const Rect place = node.box();
    const Vec2 corner = node.parent()->toScreen({place.x + place.w, place.y + place.h});
    const float width = node.size().w * node.scaleX(), height = node.size().h * node.scaleY();
    Vec2 at{corner.x, corner.y - (size.h + height) / 2};
    if (corner.x + size.w > view.w) {
        at.x = corner.x - size.w - width;
        if (auto* sided = dynamic_cast<TwoSidedTip*>(made.get()); sided && at.x >= 0) sided->swapPos();
        if (at.x < 0) at.x = view.w - size.w;
    }
    at.y = std::min(std::max(at.y, 0.f), view.h - size.h);
    made->setAnchor({0, 0});
    made->setPosition(at);
    layer->adopt(std::move(made));
}

}  // namespace qv
