#include <dlfcn.h>
#include <doctest/doctest.h>
#include <netdb.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <map>

#include "ScriptedServer.h"
#include "TempFolder.h"
#include "base/Loop.h"
#include "base/WholeFile.h"
#include "engine/RealNet.h"

using namespace qv;

static std::atomic<bool> nameServerIsSilent = false;

// In place of the system's.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    for (int waited = 0; nameServerIsSilent && waited < 3000; ++waited)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    static const auto asked = reinterpret_cast<decltype(&getaddrinfo)>(::dlsym(RTLD_NEXT, "getaddrinfo"));
    return asked(name, service, hints, found);
}

namespace {

std::string ok(const std::string& body, const std::string& head = "") {
    return "HTTP/1.1 200 OK\r\n" + head + "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

std::string answer(const std::string& request) {
    const std::string path = request.substr(0, request.find(" HTTP"));
    if (path == "POST /echo") return ok(request.substr(request.find("\r\n\r\n") + 4));
    if (path == "GET /zip") {
        const bool asked = request.find("Accept-Encoding: gzip,deflate") != std::string::npos;
        const char zipped[] =
            "\x1f\x8b\x08\0\0\0\0\0\x02\x03\xabV\xca\xcfV\xb2"
            "2\xac\x05\0\t\x8cT\x10\x08\0\0\0";
        return ok(asked ? std::string(zipped, sizeof zipped - 1) : "", "Content-Encoding: gzip\r\n");
    }
    if (path == "GET /empty") return ok("");
    if (path == "GET /cut") return ok("half of it").substr(0, 45);
    if (path == "GET /big") return ok(std::string(3'000'000, 'x'));
    if (request == "hello\n") return "welcome";
    return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone";
}

struct Fixture {
    SystemClock clock;
    Loop loop{clock};
    ScriptedServer server{answer};
    RealNet net;

    template <class Done>
    bool waitFor(Done done) {
        for (int round = 0; round < 2000 && !done(); ++round) {
            loop.timers.advance(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    }
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "replies tell apart no answer, a status and an empty text") {
    std::map<std::string, HttpReply> replies;
    const auto keep = [&](const std::string& name) { return [&, name](HttpReply reply) { replies[name] = reply; }; };
    for (const char* path : {"/zip", "/empty", "/cut", "/none"}) net.fetch(server.url(path), keep(path));
    net.post(server.url("/echo"), "a=1&b=中文", keep("/echo"));
    net.fetch("http://127.0.0.1:1/", keep("refused"));
    net.fetch("file:///etc/passwd", keep("file"));
    net.abort(net.fetch(server.url("/zip"), keep("aborted")));
    REQUIRE(waitFor([&] { return replies.size() == 7; }));
    CHECK(replies.count("aborted") == 0);

    struct Case {
        const char* name;
        int status;
        std::optional<std::string> body;
    };
    for (const Case& one :
         {Case{"/zip", 200, "{\"ok\":1}"}, Case{"/empty", 200, ""}, Case{"/cut", 0, std::nullopt},
          Case{"/none", 404, "none"}, Case{"/echo", 200, "a=1&b=中文"}, Case{"refused", 0, std::nullopt},
          Case{"file", 0, std::nullopt}}) {
        CHECK_MESSAGE(replies[one.name].status == one.status, one.name);
        CHECK_MESSAGE(replies[one.name].body == one.body, one.name);
    }
}

TEST_CASE_FIXTURE(Fixture, "a download is there whole or not at all") {
    const TempFolder home;
    const std::string good = home.path() / "new/good.zip", bad = home.path() / "new/bad.zip";
    int last = 0, ended = 0;
    net.download(
        server.url("/big"), good, [&](int percent) { last = percent; }, [&](bool done) { ended += done ? 1 : 100; });
    for (const char* path : {"/none", "/cut"})
        net.download(server.url(path), bad, {}, [&](bool done) { ended += done ? 1 : 100; });
    REQUIRE(waitFor([&] { return ended == 201; }));
    CHECK(last == 100);
    CHECK(readWholeFile(good).value_or("").size() == 3'000'000);
    CHECK(std::distance(std::filesystem::directory_iterator(home.path() / "new"), {}) == 1);
}

TEST_CASE_FIXTURE(Fixture, "a download may be given up by whoever follows its progress") {
    const TempFolder home;
    int id = 0, told = 0, ended = 0;
    id = net.download(
        server.url("/big"), home.path() / "big.zip",
        [&](int) {
            ++told;
            net.abort(id);
        },
        [&](bool) { ++ended; });
    REQUIRE(waitFor([&] { return told > 0; }));
    waitFor([&] { return ended > 0 || std::filesystem::is_empty(home.path()); });
    CHECK(told == 1);
    CHECK(ended == 0);
}

TEST_CASE_FIXTURE(Fixture, "a connection keeps what is written early and notices its end") {
    const auto line = net.connect("localhost", server.port);
    line->write("hello\n");
    std::string heard;
    REQUIRE(waitFor([&] { return (heard += line->read()) == "welcome" && line->failed(); }));
    CHECK_FALSE(line->connected());
    const auto refused = net.connect("127.0.0.1", 1);
    CHECK(waitFor([&] { return refused->failed(); }));
}

TEST_CASE_FIXTURE(Fixture, "while a name server keeps silent the game goes on, and may end") {
    ::setenv("no_proxy", "nowhere.test", 1);
    nameServerIsSilent = true;
    const double start = clock.steady();
    int answers = 0;
    const int lost = net.fetch("http://nowhere.test/", [&](const HttpReply&) { answers += 100; });
    auto line = net.connect("nowhere.test", 80);
    net.fetch(server.url("/empty"), [&](const HttpReply&) { ++answers; });
    CHECK(waitFor([&] { return answers != 0; }));
    CHECK(answers == 1);
    CHECK_FALSE(line->failed());
    line.reset();
    net.abort(lost);
    CHECK(clock.steady() - start < 1);
    nameServerIsSilent = false;
}
