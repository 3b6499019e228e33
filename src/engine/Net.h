// The way to servers: real connections, or in tests a direct line. All callbacks run on the main thread.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "base/Single.h"

namespace qv {

struct HttpReply {
    int status = 0;                     // 0: no answer at all
    std::optional<std::string> body{};  // absent: none came; that is not the same as an empty one
};

class Tcp {
public:
    virtual ~Tcp() = default;             // closes
    virtual bool connected() = 0;         // not while it still dials, nor after it has failed
    virtual bool failed() = 0;            // refused, closed or broken
    virtual void write(std::string) = 0;  // keeps what the socket does not take yet
    virtual std::string read() = 0;       // what has arrived
};

class Net : public Single<Net> {
public:
    virtual ~Net() = default;
    virtual int post(std::string url, std::string body, std::function<void(HttpReply)>) = 0;  // its number, for abort()
    virtual int fetch(std::string url, std::function<void(HttpReply)>) = 0;
    virtual void abort(int request) = 0;  // its callback never runs
    virtual int download(
        std::string url, std::string file, std::function<void(int percent)>, std::function<void(bool done)>) = 0;
    virtual std::unique_ptr<Tcp> connect(std::string host, int port) = 0;
};

}  // namespace qv
