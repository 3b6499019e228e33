// The long connection, over which the server tells what happens meanwhile. It is made again whenever it breaks, and
// every new one begins with the player's login. What is sent while there is none is lost.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "base/Life.h"
#include "base/Packet.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class Tcp;

class AppSocket : public Single<AppSocket> {
public:
    using Handler = std::function<void(const Value& body)>;
    using Status = std::function<void(bool connected)>;

    AppSocket();
    ~AppSocket();

    void connect();  // to the server that the player's data name
    void send(int type, Value body = Value::record());
    void enterForeground();  // the system may have cut the connection: makes a new one

    // Both belong to an owner, named by the number of his scope; he has one handler for a type of packet.
    void registerEvent(int type, unsigned owner, Handler);
    void addToCheckFuncArray(unsigned owner, Status);  // called every frame
    void unRegisterAllEvent(unsigned owner);

    bool isConnected() const { return connected_; }
    bool isLogined() const { return logined_; }

private:
    struct Listener {
        int type;
        unsigned owner;
        Handler handler;
    };
    struct Watcher {
        unsigned owner;
        Status status;
    };

    void poll();
    bool keepConnected();
    void login();
    void loggedIn();
    void refused();
    void write(int type, const Value& body);
    void beat();
    void dispatch(const Packet&);
    void tell(bool connected);

    std::unique_ptr<Tcp> line_;
    PacketReader reader_;
    std::vector<Listener> listeners_;
    std::vector<Watcher> watchers_;
    bool wanted_ = false;  // connect() was called
    bool connected_ = false, logined_ = false;
    std::optional<double> answered_;  // when the login on the present line was
    double nextTry_ = 0, pause_ = 0;  // between two tries; it grows until a line stands for a while
    Scope scope_;
};

}  // namespace qv
