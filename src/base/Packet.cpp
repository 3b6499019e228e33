#include "base/Packet.h"

#include <cstdint>
#include <utility>

namespace qv {

namespace {

constexpr std::size_t kHead = 8, kLongest = 8 << 20;

std::uint32_t readNumber(std::string_view bytes) {
    std::uint32_t number = 0;
    for (int i = 0; i < 4; ++i) number = number << 8 | static_cast<unsigned char>(bytes[i]);
    return number;
}

void writeNumber(std::string& bytes, std::size_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift & 0xFF);
}

}  // namespace

std::string packetBytes(int type, std::string_view body) {
    std::string bytes;
    bytes.reserve(kHead + body.size());
    writeNumber(bytes, kHead + body.size());
    writeNumber(bytes, static_cast<std::size_t>(type));
    return bytes.append(body);
}

std::optional<Packet> PacketReader::next() {
    while (!broken_ && bytes_.size() - taken_ >= kHead) {
        const std::string_view waiting = std::string_view(bytes_).substr(taken_);
        const std::size_t length = readNumber(waiting);
        if (length > kLongest) {
            broken_ = true;
        } else if (length <= kHead) {
            taken_ += kHead;
        } else if (waiting.size() < length) {
            break;
        } else {
            Packet packet{
                static_cast<int>(readNumber(waiting.substr(4))), std::string(waiting.substr(kHead, length - kHead))};
            taken_ += length;
            return packet;
        }
    }
    bytes_.erase(0, std::exchange(taken_, 0));
    return std::nullopt;
}

}  // namespace qv
