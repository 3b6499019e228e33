// The practice server on real sockets: HTTP requests on one port, the long connection on another.
#pragma once

#include <atomic>
#include <list>
#include <string>
#include <thread>

#include "practice/server/Server.h"

namespace qv {

class Sockets {
public:
    // Ports of the server's settings, this machine only; throws when one is taken. `patience`: seconds for a whole
    // request, between two, and for a sign of life on a long connection.
    explicit Sockets(Server&, double patience = 100);
    ~Sockets();
    Sockets(const Sockets&) = delete;
    Sockets& operator=(const Sockets&) = delete;

    void serve(const std::atomic<bool>& stop);  // until then; only this thread may use the server meanwhile

private:
    struct Peer;

    void admit(int listener, bool http);
    static void end(Peer&);
    void readFrom(Peer&);
    void answerRequest(Peer&);
    void writeTo(Peer&);

    Server& server_;
    SystemClock clock_;
    const double patience_;
    int http_ = -1, line_ = -1;
    std::list<Peer> peers_;
};

// A server with its sockets on a thread of its own, for a client in the same process.
class ServerThread {
public:
    ServerThread(const Clock&, const Settings&, const std::string& saveFile = {});
    ~ServerThread();

private:
    Server server_;
    Sockets sockets_;
    std::atomic<bool> stop_ = false;
    std::thread thread_;
};

int freePort(int wanted = 0);  // this one, or where somebody listens the next that is free; 0: any

}  // namespace qv
