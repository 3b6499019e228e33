// The way to the practice server without sockets: answers come on the loop's clock, so a test decides when.
#pragma once

#include <functional>
#include <map>

#include "engine/Net.h"
#include "practice/server/Server.h"

namespace qv {

class DirectNet : public Net {
public:
    explicit DirectNet(Server& server) : server_(server) {}

    int post(std::string url, std::string body, std::function<void(HttpReply)>) override;
    int fetch(std::string url, std::function<void(HttpReply)>) override;
    void abort(int request) override;
    int download(
        std::string url, std::string file, std::function<void(int percent)>, std::function<void(bool done)>) override;
    std::unique_ptr<Tcp> connect(std::string host, int port) override;

    bool awaitsAnswer() const;  // one that comes as fast as usual, not one that is late on purpose

    double latency = 0.05;             // seconds between a request and its answer
    bool reachable = true;             // false: as without a network, for requests and connections
    bool repeats = false;              // every answer is lost once, and asked for again
    bool knowsAgain = true;            // false: as from a server that does not know a request that is sent again
    std::function<bool()> loses{};     // whether the answer that has just been given gets lost on its way
    std::function<double()> delays{};  // by how many seconds more it comes

private:
    Answer repeated(std::string_view url, const std::string& body, Answer first);

    Server& server_;
    struct Open {
        bool late;
    };
    std::shared_ptr<std::map<int, Open>> open_ = std::make_shared<std::map<int, Open>>();  // answers may outlive this
    int lastRequest_ = 0;
};

}  // namespace qv
