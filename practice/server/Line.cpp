#include "practice/server/Line.h"

#include <cstdint>

#include "practice/server/Server.h"

namespace qv {
namespace {

constexpr std::size_t kHead = 8, kLongest = 8 << 20;

std::uint32_t readNumber(std::string_view bytes) {
    std::uint32_t number = 0;
    for (int i = 0; i < 4; ++i) number = number << 8 | static_cast<unsigned char>(bytes[i]);
    return number;
}

std::string writeNumber(std::size_t number) {
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift & 0xFF);
    return bytes;
}

}  // namespace

void Line::receive(std::string_view bytes) {
    in_ += bytes;
    while (open_ && in_.size() >= kHead) {
        const std::size_t length = readNumber(in_);
        if (length < kHead || length > kLongest) return close();
        if (in_.size() < length) return;
        const auto type = static_cast<int>(readNumber(std::string_view(in_).substr(4)));
        const auto body = Value::parse(std::string_view(in_).substr(kHead, length - kHead));
        in_.erase(0, length);
        if (body) server_.packet(*this, type, *body);
    }
}

std::string Line::take() {
    const std::string piece = out_.substr(0, server_.pieceLength > 0 ? server_.pieceLength : std::string::npos);
    out_.erase(0, piece.size());
    return piece;
}

void Line::send(int type, const Value& body) {
    const std::string text = body.json();
    out_ += writeNumber(text.size() + kHead) + writeNumber(static_cast<std::size_t>(type)) + text;
}

}  // namespace qv
