// Somebody who has never seen the game: he taps where the hand points, taps on where a story is told or an award shown,
// and else presses the button of his task. Whoever follows him sees what a new player sees.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "app/navigation/PageCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "engine/Node.h"
#include "engine/Stage.h"
#include "play/OnScreen.h"
#include "play/Player.h"

namespace qv {

class Newcomer {
public:
    explicit Newcomer(Player& player) : player_(player) {}

    // Does the next thing and tells what it was.
    std::string goOn() {
        if (const Node* pointed = pointedAt(Stage::get().root()))
            return tap(pointed->screenBox().middle(), "follows the hand");
        if (sees("任意处继续") || sees("upgrade_text") || sees("goontext") || sees("msg_guide") ||
            (sees("btn_nextpage") && sees("btn_bag_zt")))
            return tap({568, 40}, "reads on");
        if (sees("toguild") && drag()) return "drags";
        if (sees("btn_bag_zt") && !sees("t_win") && !sees("t_lose")) return player_.wait(7.3), "watches the battle";
        if (sees("t_win") || sees("t_lose")) return tapOn("btn_back", "leaves the battle");
        if (sees("lord_bar") && canTap("领取")) return tapOn("领取", "takes his award");
        if (canTap("免费")) return tapOn("免费", "ends the work for nothing");
        if (sees("lord_bar") && canTap("前往")) return tapOn("前往", "asks his task for the way");
        for (const char* way : {"btn_close", "btn_back"})
            if (canTap(way)) return tapOn(way, "goes back");
        player_.wait(1);
        return "waits";
    }

private:
    static std::vector<Found> look(std::string_view what, Reach reach = Reach::Visible) {
        return findOnScreen(Stage::get(), what, reach);
    }
    // The place in a cover that can be touched, unless a window lies over it.
    static const Node* pointedAt(const Node& node) {
        constexpr int kAboveAll = 1000;
        if (!node.visible() || node.asleep() || node.removed()) return nullptr;
        if (const auto* page = dynamic_cast<const PageCtrl*>(&node); page && page != gqvLayerManager().topLayer())
            return nullptr;
        if (const Node* cover = node.child("cover_layer_name"); cover && !cover->removed() && cover->visible())
            for (const auto& zone : cover->children())
                if (zone->z() == kAboveAll &&
                    std::ranges::all_of(zone->children(), [](const auto& part) { return part->visible(); }))
                    return zone.get();
        for (const auto& child : node.children())
            if (const Node* pointed = pointedAt(*child)) return pointed;
        return nullptr;
    }
    static bool sees(std::string_view what) { return !look(what).empty(); }
    static bool canTap(std::string_view what) { return !look(what, Reach::Touchable).empty(); }

    std::string tap(Vec2 at, std::string what) {
        player_.tap(at);
        player_.wait(0.7);
        return what + " at " + std::to_string(static_cast<int>(at.x)) + "," + std::to_string(static_cast<int>(at.y));
    }
    std::string tapOn(std::string_view what, std::string how) {
        player_.tap(what);
        player_.wait(0.7);
        return how;
    }

    // A hand that glides shows what to drag where.
    bool drag() {
        constexpr Vec2 kFingertip{-28, 25};
        std::vector<Vec2> way;
        for (int i = 0; i < 80; ++i) {
            player_.wait(1.0 / 30);
            if (const std::vector<Found> hand = look("toguild"); !hand.empty()) way.push_back(hand.back().middle);
        }
        const auto length = [&](Vec2 from, Vec2 to) { return std::abs(from.x - to.x) + std::abs(from.y - to.y); };
        // It rests at both ends, and begins anew at the first one with a jump.
        Vec2 from = way.front(), to = way.front();
        for (std::size_t i = 1; i < way.size(); ++i)
            if (length(way[i - 1], way[i]) > 60) from = way[i], to = way[i - 1];
        if (length(from, to) < 60) return false;
        player_.drag(from + kFingertip, to + kFingertip);
        player_.wait(0.7);
        return true;
    }

    Player& player_;
};

}  // namespace qv
