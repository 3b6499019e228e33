// The server's end of one long connection: bytes in, bytes out, whatever carries them.
#pragma once

#include <string>
#include <string_view>

#include "base/Packet.h"
#include "base/Value.h"

namespace qv {

class Server;

class Line {
public:
    explicit Line(Server& server) : server_(server) {}

    void receive(std::string_view bytes);
    std::string take();  // what is to be sent now; on a slow line (Server::pieceLength) a piece at a time
    bool isOpen() const { return open_; }
    void close() { open_ = false; }

    void send(int type, const Value& body);
    int uid() const { return uid_; }  // 0 before the login
    void setUid(int uid) { uid_ = uid; }

private:
    Server& server_;
    PacketReader in_;
    std::string out_;
    int uid_ = 0;
    bool open_ = true;
};

}  // namespace qv
