// Requests, downloads and connections over the real network. Nothing blocks and there is no thread: every frame moves
// on what can be moved, then runs the callbacks of what has finished, in the order of arrival.
#pragma once

#include <map>

#include "base/Life.h"
#include "engine/Net.h"

namespace qv {

class Transfer;

class RealNet : public Net {
public:
    RealNet();
    ~RealNet() override;

    int post(std::string url, std::string body, std::function<void(HttpReply)>) override;
    int fetch(std::string url, std::function<void(HttpReply)>) override;
    void abort(int request) override;
    int download(
        std::string url, std::string file, std::function<void(int percent)>, std::function<void(bool done)>) override;
    std::unique_ptr<Tcp> connect(std::string host, int port) override;

private:
    int start(std::unique_ptr<Transfer>);
    std::unique_ptr<Transfer> takeOut(int request);
    void step();

    void* multi_;  // the library's bundle of transfers
    std::map<int, std::unique_ptr<Transfer>> transfers_;
    int lastId_ = 0;
    Scope scope_;
};

}  // namespace qv
