// The practice server: account platform, central server and game server in one place, with players that last.
//
// A feature answers in a folder of `answers`, in files with a function each that registers endpoints:
//     void mail(Server& server) {
//         server.on(serverApi::message_index, [](Call& call) { return reply({{"list", call.lord["mail"]}}); });
//     }
// A lord's saved record holds the reply tables under their own names (`userdata`, `queue`, `homemap` …). A handler
// only changes the record; every changed table goes out with the reply. Moments are saved as seconds since 1970
// under a name with "_at" (goes out as seconds left) or "_since" (as seconds passed).
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Clock.h"
#include "base/Settings.h"
#include "base/Value.h"
#include "engine/Net.h"
#include "practice/server/Reply.h"
#include "practice/server/Troubles.h"
#include "practice/server/World.h"

namespace qv {

class Line;

using Handler = std::function<Value(Call&)>;  // gives the reply's fields; without `ok` it is a success

struct Answer {
    HttpReply reply;
    double delay = 0;   // seconds until it arrives
    bool comes = true;  // false: never
};

struct Update {
    int version = 0;
    std::string path{}, sha256{};
    int kilobytes = 0;
};

class Server {
public:
    // Without a file the players live as long as the server.
    Server(const Clock&, Settings, std::string saveFile = {});
    ~Server();

    void on(std::string_view path, Handler);  // of a lord who is logged in
    // The same, for requests whose `type` is this; several features share some paths.
    void onKind(std::string_view path, int type, Handler);
    Value passOn(std::string_view path, Call&);  // to another handler
    // Of anybody; gives the whole reply. A path that ends in "/" stands for all below it, which is in `parm` as
    // "below".
    void onOpen(std::string_view path, std::function<Value(const Value& parm)>);
    void onPacket(int type, std::function<void(Call&)>);  // on the long connection, `parm` is its body

    // What happens besides the handlers, in this order:
    void atLogin(std::function<void(Call&)>);        // gives a lord what he lacks of a feature
    void beforeRequest(std::function<void(Call&)>);  // what the client counts for itself
    void afterTime(std::function<void(Call&)>);      // what else has come about since the request before
    void whenDone(std::string_view queueType, std::function<void(Call&, const Value& entry)>);  // a queue ran out
    void afterRequest(std::function<void(Call&)>);                                              // what follows from it
    void eachSecond(std::function<void(Server&)>);  // also while nobody asks for anything

    Answer answer(std::string_view url, std::string_view body);  // behind sockets and direct line alike
    std::shared_ptr<Line> connect();                             // the long connection
    void pass();  // what time brings; whoever carries the bytes calls it, as often as he likes

    void send(int uid, int type, const Value& body);  // to a lord who is connected; 0: to all
    bool isConnected(int uid) const;
    void cutConnections();        // those that stand now; new ones can be made
    std::size_t pieceLength = 0;  // how many bytes of a push arrive at once; 0: all

    void trouble(std::string_view path, Trouble kind, int times = 1) { troubles_.add(path, {kind}, times); }
    void trouble(std::string_view path, const Value& answer, int times = 1) {
        troubles_.add(path, {Trouble::Refused, answer}, times);
    }
    void offerUpdate(int version, const std::string& archive);  // to clients with older resources
    void announce(const std::string& text);                     // to whoever starts the game

    // An account gets a token before it chooses one of the game servers, on each of which it can have one lord.
    std::string admit(const std::string& account);
    std::string lordKey(const Value& parm) const;  // of the request's token and server; empty for an unknown token
    Value createLord(const std::string& key, const std::string& nickname, int race, int cid);
    void enter(Call&, const std::string& token);  // from now on this login counts, and the one before it no more
    Call callOf(Value lord, Value parm = {});
    // Something happens to a lord outside his requests. He hears of it at once, or with his next reply.
    void happen(const Value& lord, const Handler&);
    Value lastLord() const { return lastLord_; }  // who has sent the last request
    void finished(Call&, std::string_view queueType, const Value& entry);

    double now() { return world_.now(static_cast<double>(clock_.wallMs()) / 1000); }
    const Settings& settings() const { return settings_; }
    World& world() { return world_; }
    const std::vector<Update>& updates() const { return updates_; }  // oldest first
    std::string announcement() const;                                // its address; empty: there is none
    std::string host() const;                                        // of this machine, with the port of the settings

private:
    friend class Line;
    Value game(std::string_view path, const Value& parm);
    // Who asks again because an answer was lost gets that answer, and nothing happens twice.
    struct Given {
        std::string request;
        Value answer;
    };
    Value givenBefore(const std::string& lord, const std::string& request) const;
    Value handled(const Handler&, Call&);
    const Handler* handlerOf(std::string_view path, const Value& parm) const;
    bool isSigned(std::string_view path, const Value& parm) const;
    void packet(Line&, int type, const Value& body);
    void attend(const std::vector<std::function<void(Call&)>>&, Call&);

    const Clock& clock_;
    Settings settings_;
    World world_;
    std::map<std::string, Handler, std::less<>> handlers_;
    std::map<std::string, std::function<Value(const Value&)>, std::less<>> open_;
    std::map<int, std::function<void(Call&)>> packets_;
    std::vector<std::function<void(Call&)>> beforeRequest_, afterTime_, afterRequest_, atLogin_;
    std::map<std::string, std::function<void(Call&, const Value&)>, std::less<>> whenDone_;
    std::vector<std::function<void(Server&)>> eachSecond_;
    double passed_ = 0;
    int handling_ = 0;  // one thing may bring about another; the world is saved when all has happened
    std::vector<Update> updates_;
    std::map<std::string, std::string, std::less<>> files_;  // by path, to be downloaded
    Troubles troubles_;
    Value lastLord_;
    std::vector<std::weak_ptr<Line>> lines_;
    std::map<std::string, std::deque<Given>, std::less<>> given_;  // the last answers to each lord
};

// Every feature there is.
void everything(Server&);

std::string randomToken();
int randomBelow(int limit);             // 0 to limit - 1
void repeatRandom(std::uint64_t seed);  // from now on chance has the same in store for everybody who begins with it
inline bool chance(double share) { return randomBelow(10000) < share * 10000; }
std::string_view pathOf(std::string_view url);  // without scheme, host and query

}  // namespace qv
