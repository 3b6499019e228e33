#include "app/server/AppSocket.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Guard.h"
#include "base/Log.h"
#include "base/Loop.h"
#include "base/Settings.h"
#include "constant/devSys.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/pushes.h"
#include "constant/versionSys.h"
#include "engine/Net.h"

namespace qv {

namespace {

constexpr double kHeartbeat = 60;
constexpr double kFirstPause = 1, kLongestPause = 60;  // between two tries
constexpr double kStands = 10;                         // seconds of a line that was worth its login
constexpr double kShare = 0.004;                       // of a frame, for what the server has sent

void logPacket(const std::string& text, int direction) {
    if (settings().debug) devSys::addSocketData(maskSecrets(text), direction, Loop::get().clock.wallMs());
}

// What others see of the player.
Value publicData() {
    return Value{{"nickname", USER_DATA["nickname"]}, {"level", USER_DATA["v_level"]},   {"sign", USER_DATA["sign"]},
                 {"face", USER_DATA["face"]},         {"gid", USER_DATA["gid"].whole()}, {"skin", USER_DATA["skin"]}};
}

}  // namespace

AppSocket::AppSocket() {
    scope_.every(0, [this] { poll(); });
    registerEvent(serverApi::socket_login_back, scope_.number(), [this](const Value&) { loggedIn(); });
}

AppSocket::~AppSocket() = default;

void AppSocket::connect() { wanted_ = true; }

void AppSocket::enterForeground() {
    line_.reset();
    connected_ = false;
    nextTry_ = pause_ = 0;
}

void AppSocket::loggedIn() {
    answered_ = Loop::get().clock.steady();
    if (!std::exchange(logined_, true)) scope_.every(kHeartbeat, [this] { beat(); });
    ReplyHandler::get().askForTables();  // what was pushed while there was no line is lost
}

// The server has closed the line instead of answering the login. Perhaps somebody else plays here now: then the answer
// to any request says so, and there is no use in trying again.
void AppSocket::refused() {
    wanted_ = false;
    const auto again = [this](const Value&) { connect(); };
    if (!gqvHttpRequestManager().send(0, serverApi::main_index, {}, again, again, {.isLoading = false, .silent = true}))
        connect();
}

bool AppSocket::keepConnected() {
    const double now = Loop::get().clock.steady();
    if (line_ && (line_->failed() || reader_.broken())) {
        line_.reset();
        if (connected_ && !answered_) refused();
        if (connected_ && answered_ && now - *answered_ > kStands) nextTry_ = pause_ = 0;
    }
    if (!line_ && wanted_ && now >= nextTry_) {
        pause_ = std::clamp(2 * pause_, kFirstPause, kLongestPause);
        nextTry_ = now + pause_;
        reader_ = {};
        connected_ = false;
        const std::string host = USER_DATA["socket_host"].text();
        if (!host.empty()) line_ = Net::get().connect(host, USER_DATA["socket_port"].integer());
    }
    const bool was = std::exchange(connected_, line_ && line_->connected());
    if (connected_ && !was) login();
    return connected_;
}

void AppSocket::poll() {
    auto packet = reader_.next();
    if (!packet && line_) {  // else what comes next waits on the line, however much the server talks
        reader_.add(line_->read());
        packet = reader_.next();  // what came just before the line broke counts, too
    }
    tell(packet ? connected_ : keepConnected());
    const Clock& clock = Loop::get().clock;
    for (const double start = clock.steady(); packet; packet = reader_.next()) {
        dispatch(*packet);
        if (clock.steady() - start > kShare) break;  // the rest comes with the next frame
    }
}

void AppSocket::login() {
    if (!USER_DATA["uid"].present()) return;
    const std::string version = std::string(versionSys::ClientVersion) + "_" + std::string(versionSys::ResVersion);
    answered_.reset();
    write(
        serverApi::socket_login, Value{
                                     {"Skin", 1},
                                     {"UserData", publicData()},
                                     {"Uid", USER_DATA["uid"].text()},
                                     {"Token", loginToken},
                                     {"ServerID", SELECT_SERVER_DATA["id"]},
                                     {"Verison", version}});
}

void AppSocket::beat() { send(serverApi::socket_ping); }

void AppSocket::send(int type, Value body) {
    if (!logined_) login();
    write(type, body);
}

void AppSocket::write(int type, const Value& body) {
    if (!connected_) return connect();
    Value sent = body;
    sent.set("t", qvdisplay::serverMilliseconds());
    const std::string text = sent.json();
    logPacket(text, 1);
    line_->write(packetBytes(type, text));
}

void AppSocket::registerEvent(int type, unsigned owner, Handler handler) {
    std::erase_if(listeners_, [&](const Listener& one) { return one.type == type && one.owner == owner; });
    listeners_.push_back({type, owner, std::move(handler)});
}

void AppSocket::addToCheckFuncArray(unsigned owner, Status status) { watchers_.push_back({owner, std::move(status)}); }

void AppSocket::unRegisterAllEvent(unsigned owner) {
    std::erase_if(listeners_, [&](const Listener& one) { return one.owner == owner; });
    std::erase_if(watchers_, [&](const Watcher& one) { return one.owner == owner; });
}

void AppSocket::tell(bool connected) {
    if (watchers_.empty()) return;
    for (const Watcher& one : std::vector(watchers_))  // they may come and go meanwhile
        guarded("the state of the connection", [&] { one.status(connected); });
}

void AppSocket::dispatch(const Packet& packet) {
    logPacket(packet.body, 2);
    const auto body = Value::parse(packet.body);
    if (!body || !(body->isRecord() || body->isList())) return;
    for (const Listener& one : std::vector(listeners_))
        if (one.type == packet.type) guarded("a packet of the server", [&] { one.handler(*body); });
}

}  // namespace qv
