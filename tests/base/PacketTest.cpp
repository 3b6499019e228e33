#include <doctest/doctest.h>

#include <vector>

#include "base/Packet.h"

using namespace qv;

TEST_CASE("packets are whole again whatever pieces they came in") {
    const std::string sent = packetBytes(1001, "{}") + packetBytes(7, "") + packetBytes(-1, std::string(300, 'x'));
    CHECK(packetBytes(1001, std::string(300, 'x')).substr(0, 8) == std::string("\0\0\x01\x34\0\0\x03\xE9", 8));
    for (const std::size_t piece : {1, 7, 8, 9, 1000}) {
        PacketReader reader;
        std::vector<Packet> packets;
        for (std::size_t at = 0; at < sent.size(); at += piece) {
            reader.add(std::string_view(sent).substr(at, piece));
            while (auto packet = reader.next()) packets.push_back(*packet);
        }
        REQUIRE(packets.size() == 2);  // the one without a body is nothing
        CHECK(packets[0].type == 1001);
        CHECK(packets[0].body == "{}");
        CHECK(packets[1].body.size() == 300);
        CHECK_FALSE(reader.broken());
    }
}

TEST_CASE("a length that nobody sends breaks the stream for good") {
    PacketReader reader;
    reader.add(std::string("\x7F\0\0\0\0\0\0\1", 8) + packetBytes(1, "{}"));
    CHECK_FALSE(reader.next());
    CHECK(reader.broken());
    reader.add(packetBytes(1, "{}"));
    CHECK_FALSE(reader.next());
}
