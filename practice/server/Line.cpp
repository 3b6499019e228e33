#include "practice/server/Line.h"

#include "practice/server/Server.h"

namespace qv {

void Line::receive(std::string_view bytes) {
    in_.add(bytes);
    while (open_) {
        const auto packet = in_.next();
        if (!packet) break;
        if (const auto body = Value::parse(packet->body)) server_.packet(*this, packet->type, *body);
    }
    if (in_.broken()) close();
}

std::string Line::take() {
    const std::string piece = out_.substr(0, server_.pieceLength > 0 ? server_.pieceLength : std::string::npos);
    out_.erase(0, piece.size());
    return piece;
}

void Line::send(int type, const Value& body) { out_ += packetBytes(type, body.json()); }

}  // namespace qv
