// Packets on a stream of bytes: the whole length and a type, four bytes each with the highest first, then a text.
// Client and server both speak so on the long connection.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace qv {

struct Packet {
    int type = 0;
    std::string body{};
};

std::string packetBytes(int type, std::string_view body);

// Takes bytes as they come, in any pieces, and gives whole packets.
class PacketReader {
public:
    void add(std::string_view bytes) { bytes_ += bytes; }
    std::optional<Packet> next();            // skips packets without a body
    bool broken() const { return broken_; }  // a length that nobody sends: the stream is out of step for good

private:
    std::string bytes_;
    std::size_t taken_ = 0;  // of them
    bool broken_ = false;
};

}  // namespace qv
