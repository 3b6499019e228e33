#include "play/Mischief.h"

#include <stdexcept>
#include <vector>

#include "app/Client.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "engine/Keyboard.h"
#include "engine/Stage.h"
#include "play/OnScreen.h"
#include "practice/server/Data.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"

namespace qv {

namespace {

constexpr std::size_t kToldSteps = 1500;  // bytes

std::string round(Vec2 at) {
    return std::to_string(static_cast<int>(at.x)) + "," + std::to_string(static_cast<int>(at.y));
}

}  // namespace

std::string Mischief::place() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    return gqvSceneManager().getCureSceneName() + "/" + (top ? top->name() : "");
}

void Mischief::play(int steps) {
    steps_.clear();
    try {
        for (; steps > 0 && player_.client().running(); --steps) step();
    } catch (const std::exception& fault) {
        throw std::runtime_error(std::string(fault.what()) + "\nafter" + steps_);
    }
}

void Mischief::did(std::string what) {
    steps_ += "\n" + place() + ": " + what;
    if (steps_.size() > kToldSteps) steps_.erase(0, steps_.find('\n', steps_.size() - kToldSteps));
}

void Mischief::step() {
    trouble();
    if (Keyboard::get().isOpen() && below(2) == 0) {
        const std::vector<std::string> texts = {"5", "云中客", "[img]x[/img]%s", std::string(300, '9'), ""};
        const std::string& text = texts[static_cast<std::size_t>(below(static_cast<int>(texts.size())))];
        did("types " + text.substr(0, 20));
        player_.type(text);
    } else if (below(25) == 0) {
        did("goes back");
        player_.back();
    } else {
        touch();
    }
    player_.wait(below(10) == 0 ? 3 : 0.1);
    if (player_.sees("暂未开放")) throw std::runtime_error("Something is offered that is not there.");
}

void Mischief::trouble() {
    Server& server = player_.server();
    if (below(40) == 0) player_.net().reachable = false;
    if (below(6) == 0) player_.net().reachable = true;
    player_.net().latency = below(10) == 0 ? 1.5 : 0.05;
    if (below(12) == 0) {
        const auto kind = static_cast<Trouble>(1 + below(static_cast<int>(Trouble::Cut)));
        did("trouble " + std::to_string(static_cast<int>(kind)));
        server.trouble("*", kind);
    }
    if (below(15) == 0 && server.lastLord().present()) {  // any of the messages that a server may send
        const std::vector<std::string> names = practiceData("messages").keys();
        const std::string& name = names[static_cast<std::size_t>(below(static_cast<int>(names.size())))];
        did("is sent " + name);
        server.happen(server.lastLord(), [&](Call& call) { return obey(call, "/show " + name); });
    }
    if (below(60) == 0) server.cutConnections();
    if (below(400) == 0) {
        did("is logged out");
        Client::get().logout({});
    }
}

void Mischief::touch() {
    const Vec2 at = below(3) == 0 ? anywhere() : something();
    Stage& stage = Stage::get();
    switch (below(12)) {
        case 0:
            did("drags " + round(at));
            return player_.drag(at, anywhere());
        case 1:
            did("taps twice " + round(at));
            stage.touchBegan(1, at);
            stage.touchEnded(1, at);
            return player_.tap(at);
        case 2: {
            const Vec2 other = something();
            did("taps " + round(at) + " holding " + round(other));
            stage.touchBegan(2, other);
            player_.tap(at);
            return stage.touchEnded(2, other);
        }
        default:
            did("taps " + round(at));
            return player_.tap(at);
    }
}

Vec2 Mischief::anywhere() {
    const Size view = Stage::get().view();
    return {static_cast<float>(below(static_cast<int>(view.w))), static_cast<float>(below(static_cast<int>(view.h)))};
}

Vec2 Mischief::something() {
    const std::vector<Found> found = findOnScreen(Stage::get(), "", Reach::Touchable);
    return found.empty() ? anywhere() : found[static_cast<std::size_t>(below(static_cast<int>(found.size())))].middle;
}

bool Mischief::findsAWayOn() {
    constexpr int kTries = 400;
    if (!player_.client().running()) return true;
    if (gqvSceneManager().getCureSceneName() == "EmptyScene") return true;  // a sample, not a part of the game
    player_.net().reachable = true;
    player_.net().latency = 0.05;
    player_.wait(40);                                            // whatever is still awaited has come, or never will
    const bool loggedOut = place().starts_with("WelcomeScene");  // and who knows what he typed as his password
    const std::string texts = player_.screen();
    bool home = false, away = false;
    for (int tries = 0; tries < kTries && !(home && away); ++tries) {
        const std::string led = steps_;
        const char* wayBack = below(2) == 0 ? "btn_close" : "btn_back";
        const std::vector<Found> found = findOnScreen(Stage::get(), wayBack, Reach::Touchable);
        found.empty() ? touch() : player_.tap(found.back().middle);
        steps_ = led;
        player_.wait(1);
        const std::string now = place();
        (now == "HomeScene/HomeMapCtrl" ? home : away) = true;
        if (loggedOut && player_.screen() != texts) return true;
    }
    return home && away;
}

}  // namespace qv
