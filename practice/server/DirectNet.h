// The way to the practice server without sockets: answers come on the loop's clock, so a test decides when.
#pragma once

#include <functional>
#include <set>

#include "engine/Net.h"
#include "practice/server/Server.h"

namespace qv {

class DirectNet : public Net {
public:
    explicit DirectNet(Server& server) : server_(server) {}

    int post(std::string url, std::string body, std::function<void(HttpReply)>) override;
    int get(std::string url, std::function<void(HttpReply)>) override;
    void abort(int request) override;
    int download(std::string url, std::string file, std::function<void(int percent)>,
                 std::function<void(bool done)>) override;
    std::unique_ptr<Tcp> connect(std::string host, int port) override;

    double latency = 0.05;          // seconds between a request and its answer
    bool reachable = true;          // false: as without a network, for requests and connections
    bool repeats = false;           // every answer is lost once, and asked for again
    std::function<bool()> loses{};  // whether the answer that has just been given gets lost on its way

private:
    Answer repeated(std::string_view url, const std::string& body, Answer first);

    Server& server_;
    std::shared_ptr<std::set<int>> open_ = std::make_shared<std::set<int>>();  // answers may outlive this
    int lastRequest_ = 0;
};

}  // namespace qv
