// A connection that never blocks. Call any of its functions each frame: they also move on what waits to be sent.
#pragma once

#include "engine/Net.h"

namespace qv {

class RealTcp : public Tcp {
public:
    RealTcp(const std::string& host, int port);
    ~RealTcp() override;

    bool connected() override;
    bool failed() override;
    void write(std::string) override;
    std::string read() override;

private:
    class Dial;

    void step();
    void fail();

    std::unique_ptr<Dial> dial_;  // while connecting
    int socket_ = -1;
    bool failed_ = false;
    std::string waiting_;  // to be sent
};

}  // namespace qv
