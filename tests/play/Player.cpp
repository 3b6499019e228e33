#include "play/Player.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "Settled.h"
#include "TempFolder.h"
#include "app/Client.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvTransitSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/ReplyTables.h"
#include "base/Guard.h"
#include "engine/Sound.h"
#include "engine/Store.h"
#include "play/OnScreen.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Tables.h"

namespace qv {
namespace {

constexpr double kFrame = 1.0 / 30;

EngineOptions engineOptions(const Player::Options& options) {
    return {
        .show = options.show,
        .width = options.width,
        .height = options.height,
        .folders = searchFolders(options.art, options.home),
        .writable = options.home};
}

}  // namespace

struct Player::World {
    explicit World(Options chosen) : options(std::move(chosen)) {
        if (options.home.empty()) options.home = folder.path().string();
        if (options.art.empty()) options.art = PLAIN_ART;
        if (!options.tutorial) server.atLogin(settleIn);
    }

    TempFolder folder;
    Options options;
    ManualClock clock;
    Settings settings = Settings::random(8410, 8411);
    Server server{clock, settings};
};

struct Player::Device {
    explicit Device(World& world)
        : engine(world.clock, engineOptions(world.options)),
          store(world.options.home + "/store.json"),
          net(world.server),
          client(world.settings, SecretStore::Keyring::None) {}

    Engine engine;
    Store store;
    DirectNet net;
    Silence sound;
    Client client;
};

Player::Player(Options options) : world_(std::make_unique<World>(std::move(options))) {
    repeatRandom(1);  // a journey that fails fails again
    onFault([this](std::string_view where, std::string_view what) {
        if (fault_.empty()) fault_ = std::string(where) + ": " + std::string(what);
    });
    restart();
    waitFor("快捷注册");
    if (world_->options.at == At::City) {
        registerAccount();
        createLord();
    } else if (world_->options.at == At::EmptyScene) {
        enterEmptyScene();
    }
}

Player::~Player() {
    device_.reset();
    onFault({});
}

void Player::restart() {
    device_.reset();
    device_ = std::make_unique<Device>(*world_);
    client().start();
    wait(0.5);
}

// A lord is made on the server, and the client gets what its login would bring.
void Player::enterEmptyScene() {
    const std::string token = server().admit("journey");
    const Value lord =
        server().createLord(server().lordKey(Value::record({{"token", token}, {"_sid", 1}})), "云中客", 1, 102);
    Call call = server().callOf(lord);
    server().enter(call, token);
    loginToken = token;
    SELECT_SERVER_DATA.merge(Value::record({{"id", 1}, {"host", server().host()}}));
    gqvHttpRequestManager().setHost(server().host());
    updateGlobalData(allTables(lord, server().now()));
    gqvLayerManager().reInit();
    gqvSceneManager().setCurScene(std::make_unique<QVScene>("EmptyScene"));
    wait(1);
}

void Player::registerAccount(std::string_view username, std::string_view password) {
    waitFor("快捷注册");
    tap("注册");
    fillIn("请输入账号", username);
    fillIn("请输入密码", password);
    tap("注册");
    waitFor("点击选区");
}

void Player::createLord(std::string_view nickname) {
    tap("buttonStar0");
    const char* people = world_->options.undead ? "btn_wd_1" : "btn_wd_0";
    waitFor(people);
    tap(people);
    tap("确定");
    wait(0.5);
    tap("bg_zk");
    fillIn("input_bg", nickname);
    tap("确定");
    tap("进入游戏");
    wait(1);
}

void Player::comeBack() {
    restart();
    waitFor("快捷注册");
    tap("登录");
    waitFor("点击选区");
    tap("buttonStar0");
}

void Player::frame(double seconds) {
    world_->clock.advance(seconds);
    device_->engine.workers.waitUntilIdle();
    device_->engine.frame();
    client().betweenFrames();
    if (!fault_.empty()) throw std::runtime_error("A callback failed: " + std::exchange(fault_, {}));
}

void Player::wait(double seconds) {
    // Hours of building pass in steps of a second, but what moves at the beginning and the end is seen in full.
    constexpr double kShown = 5;
    while (seconds > 1e-6) {
        const double step = std::min(seconds, seconds > 2 * kShown ? 1.0 : kFrame);
        frame(step);
        seconds -= step;
    }
}

bool Player::curtainFalls() const {
    return std::ranges::any_of(
        device_->engine.stage.root().children(), [](const auto& scene) { return scene->child(kCurtain) != nullptr; });
}

void Player::look() {
    for (int frames = 0; frames < 30 && curtainFalls(); ++frames) frame(kFrame);
}

void Player::look(Vec2 at) {
    look();
    for (int frames = 0; frames < 30 && !device_->engine.stage.hasSeen(at); ++frames) frame(kFrame);
}

void Player::seeAnswer() {
    constexpr int kMost = 50;
    constexpr double kPause = 0.1;  // an answer may lead to the next question
    for (int times = 0; times < kMost && (net().awaitsAnswer() || curtainFalls()); ++times) wait(kPause);
}

void Player::tap(Vec2 at) {
    constexpr int kFinger = 1;
    look(at);
    if (world_->options.beforeTap) world_->options.beforeTap(*this, at);
    device_->engine.stage.touchBegan(kFinger, at);
    frame(kFrame);
    device_->engine.stage.touchEnded(kFinger, at);
    wait(0.3);
    seeAnswer();
}

void Player::tap(std::string_view wanted, int nth) {
    look();
    const std::vector<Found> found = findOnScreen(device_->engine.stage, wanted, Reach::Touchable);
    if (static_cast<int>(found.size()) < nth) {
        const std::string why = !found.empty() ? " number " + std::to_string(nth) + ": there are fewer"
                                : sees(wanted) ? ": something lies over it, try a point"
                                               : "";
        throw std::runtime_error(
            "Nobody can tap “" + std::string(wanted) + "”" + why + ". The screen shows: " + screen());
    }
    tap(found[static_cast<std::size_t>(nth - 1)].middle);
}

void Player::drag(Vec2 from, Vec2 to, double seconds) {
    constexpr int kFinger = 1;
    look();
    device_->engine.stage.touchBegan(kFinger, from);
    const int steps = std::max(1, static_cast<int>(std::lround(seconds / kFrame)));
    for (int i = 1; i <= steps; ++i) {
        device_->engine.stage.touchMoved(
            kFinger, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
        frame(kFrame);
    }
    device_->engine.stage.touchEnded(kFinger, to);
    wait(0.3);
}

void Player::type(std::string_view text) {
    if (!device_->engine.keyboard.isOpen()) throw std::runtime_error("No field is being edited.");
    device_->engine.keyboard.type(text);
    wait(0.1);
}

void Player::fillIn(std::string_view field, std::string_view text) {
    tap(field);
    press(EditKey::SelectAll);
    type(text);
}

void Player::press(EditKey key) {
    device_->engine.keyboard.press(key);
    wait(0.1);
}

void Player::back() {
    device_->engine.keyboard.back();
    wait(0.3);
}

bool Player::sees(std::string_view wanted) const {
    return !findOnScreen(device_->engine.stage, wanted, Reach::Visible).empty();
}

bool Player::waitFor(std::string_view wanted, double seconds) {
    for (; seconds > 0 && !sees(wanted); seconds -= kFrame) frame(kFrame);
    return sees(wanted);
}

std::string Player::screen() const {
    std::string texts;
    for (const Found& found : findOnScreen(device_->engine.stage, "", Reach::Visible))
        if (found.isText) texts += (texts.empty() ? "" : " | ") + found.content;
    return texts;
}

void Player::picture(const std::string& file) {
    if (!device_->engine.savePicture(file)) throw std::runtime_error("No picture could be saved as " + file);
}

void Player::draw(double seconds) {
    device_->engine.drawsAll = true;
    wait(seconds);
    device_->engine.drawsAll = false;
}

Server& Player::server() { return world_->server; }
DirectNet& Player::net() { return device_->net; }
Client& Player::client() { return device_->client; }

}  // namespace qv
