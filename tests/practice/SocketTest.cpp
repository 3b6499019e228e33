// The practice server as the game reaches it: through real requests and a real long connection.
#include <chrono>
#include <thread>

#include "TempFolder.h"
#include "base/Loop.h"
#include "base/WholeFile.h"
#include "constant/serverApi/pushes.h"
#include "engine/RealNet.h"
#include "practice/Visitor.h"
#include "practice/server/Sockets.h"

using namespace qv;

namespace {

struct Fixture {
    template <class Done>
    bool waitFor(Done done) {
        for (int round = 0; round < 5000 && !done(); ++round) {
            loop.timers.advance(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    }

    HttpReply get(const std::string& path) {
        std::optional<HttpReply> reply;
        net.fetch("http://127.0.0.1:" + std::to_string(settings.httpPort) + path, [&](const HttpReply& arrived) {
            reply = arrived;
        });
        waitFor([&] { return reply.has_value(); });
        return reply.value_or(HttpReply{.status = -1});
    }

    SystemClock clock;
    Loop loop{clock};
    RealNet net;
    Settings settings = Settings::random(freePort(), freePort());
};

std::string packet(int type, const std::string& body) {
    const std::size_t size = body.size() + 8;
    const auto byte = [](std::size_t number) { return static_cast<char>(number & 0xFF); };
    std::string packed{0, 0, byte(size >> 8), byte(size), 0, 0, byte(type >> 8), byte(type)};
    return packed.append(body);
}

}  // namespace

TEST_CASE_FIXTURE(Fixture, "requests of any size, side by side, each get their own answer") {
    const ServerThread server(clock, settings);
    int answered = 0;
    for (int i = 0; i < 40; ++i) {
        const bool known = i % 2 == 0;
        const std::string path = known ? "/central/init" : "/account/login";
        net.post(
            "http://127.0.0.1:" + std::to_string(settings.httpPort) + path,
            "puid=" + std::string(i % 4 == 0 ? 60'000 : 1, 'x'), [&, known](const HttpReply& reply) {
                const Value answer = Value::parse(reply.body.value_or("")).value_or(Value());
                CHECK(answer[known ? "ok" : "msg"].present());
                ++answered;
            });
    }
    CHECK(waitFor([&] { return answered == 40; }));
    CHECK(get("/nowhere").status == 200);
}

TEST_CASE_FIXTURE(Fixture, "an order whose answer is lost reaches the server once") {
    Server server(clock, settings);
    server.trouble("/central/init", Trouble::Cut);
    Sockets sockets(server);
    std::atomic<bool> stop = false;
    std::thread thread([&] { sockets.serve(stop); });
    CHECK(get("/nowhere").status == 200);  // over the connection that the order uses, too
    std::optional<HttpReply> reply;
    net.post(
        "http://127.0.0.1:" + std::to_string(settings.httpPort) + "/central/init", "it=1",
        [&](const HttpReply& arrived) { reply = arrived; });
    CHECK(waitFor([&] { return reply.has_value(); }));
    CHECK(reply.value_or(HttpReply{.status = -1}).status == 0);  // sent again it would be answered
    stop = true;
    thread.join();
}

TEST_CASE_FIXTURE(Fixture, "an update is offered, downloaded and then no more") {
    Server server(clock, settings);
    server.offerUpdate(4, "an archive");
    Sockets sockets(server);
    std::atomic<bool> stop = false;
    std::thread thread([&] { sockets.serve(stop); });
    const HttpReply offer = get("/central/init/check_ver");
    const Value update = Value::parse(offer.body.value_or("")).value_or(Value())["system"]["res"]["new_res"].at(0);
    const TempFolder home;
    std::optional<bool> done;
    net.download(update["update_url"].text(), home.path() / "4.zip", {}, [&](bool whole) { done = whole; });
    CHECK(waitFor([&] { return done.has_value(); }));
    CHECK(readWholeFile(home.path() / "4.zip") == "an archive");
    CHECK(update["sha256"].text() == getSha256Value("an archive"));
    stop = true;
    thread.join();
}

TEST_CASE_FIXTURE(Fixture, "the long connection ends for a stranger") {
    const ServerThread server(clock, settings);
    const auto line = net.connect("127.0.0.1", settings.tcpPort);
    line->write(packet(serverApi::socket_login, "{\"Uid\":\"1\",\"Token\":\"none\"}"));
    CHECK(waitFor([&] { return line->read().empty() && line->failed(); }));
}

TEST_CASE_FIXTURE(Fixture, "whoever says nothing, or only half of it, makes room for others") {
    constexpr double kPatience = 0.2;
    Server server(clock, settings);
    Sockets sockets(server, kPatience);
    std::atomic<bool> stop = false;
    std::thread thread([&] { sockets.serve(stop); });
    std::vector<std::unique_ptr<Tcp>> idle;
    for (const char* said : {"", "POST /central/init HTTP/1.1\r\nContent-Length: 9\r\n\r\nhalf"}) {
        idle.push_back(net.connect("127.0.0.1", settings.httpPort));
        if (*said) idle.back()->write(said);
    }
    idle.push_back(net.connect("127.0.0.1", settings.tcpPort));
    for (const auto& connection : idle)
        CHECK(waitFor([&] { return connection->read().empty() && connection->failed(); }));
    CHECK(get("/central/init").status == 200);
    stop = true;
    thread.join();
}
