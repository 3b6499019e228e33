#include "practice/server/Sockets.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "practice/server/Data.h"
#include "practice/server/Line.h"

namespace qv {
namespace {

constexpr std::size_t kLongestHead = 16 << 10, kLongestBody = 64 << 10;
constexpr std::size_t kMostPeers = 500;  // files are needed for other things, too
constexpr int kRoundMs = 15;             // how long pushes and late answers may wait for their turn

// Gives -1 where somebody listens already.
int tryToListen(int port) {
    const int listener = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    ::setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    if (::bind(listener, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
        ::listen(listener, 64) == 0)
        return listener;
    ::close(listener);
    return -1;
}

int listenOn(int port) {
    const int listener = tryToListen(port);
    if (listener < 0) throw std::runtime_error("port " + std::to_string(port) + " is taken");
    return listener;
}

// The value of a header, whose name may be written in any case.
std::string header(const std::string& head, std::string_view name) {
    const auto same = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    const std::string wanted = "\r\n" + std::string(name) + ":";
    auto at = std::search(head.begin(), head.end(), wanted.begin(), wanted.end(), same);
    if (at == head.end()) return {};
    at += static_cast<std::ptrdiff_t>(wanted.size());
    while (at != head.end() && *at == ' ') ++at;
    return {at, std::search(at, head.end(), wanted.begin(), wanted.begin() + 2)};
}

std::string answerText(const HttpReply& reply) {
    const std::string body = reply.body.value_or("");
    return "HTTP/1.1 " + std::to_string(reply.status) + (reply.status == 200 ? " OK" : " Error") +
           "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

}  // namespace

struct Sockets::Peer {
    int socket = -1;
    std::shared_ptr<Line> line{};  // none: an HTTP connection
    std::string in{}, out{};
    double since;           // it has been waited for
    double waitsUntil = 0;  // a late answer, written into `out` already
    bool silent = false;    // its request gets no answer
    bool ended = false;
};

Sockets::Sockets(Server& server, double patience)
    : server_(server),
      patience_(patience),
      http_(listenOn(server.settings().httpPort)),
      line_(listenOn(server.settings().tcpPort)) {
    server.announce(practiceData("news")["text"].text());
}

Sockets::~Sockets() {
    for (const Peer& peer : peers_) ::close(peer.socket);
    ::close(http_);
    ::close(line_);
}

void Sockets::serve(const std::atomic<bool>& stop) {
    std::vector<pollfd> watched;
    while (!stop) {
        watched = {{http_, POLLIN, 0}, {line_, POLLIN, 0}};
        for (const Peer& peer : peers_) {
            const bool writes = !peer.out.empty() && peer.waitsUntil <= server_.now();
            watched.push_back({peer.socket, static_cast<short>(writes ? POLLIN | POLLOUT : POLLIN), 0});
        }
        ::poll(watched.data(), watched.size(), kRoundMs);
        server_.pass();
        auto watch = watched.begin() + 2;
        for (Peer& peer : peers_) {
            if ((watch++->revents & ~POLLOUT) != 0) readFrom(peer);
            writeTo(peer);
            if (clock_.steady() - peer.since > patience_) end(peer);
        }
        peers_.remove_if([](const Peer& peer) {
            if (peer.ended) ::close(peer.socket);
            return peer.ended;
        });
        if (watched[0].revents != 0) admit(http_, true);
        if (watched[1].revents != 0) admit(line_, false);
    }
}

void Sockets::admit(int listener, bool http) {
    const int socket = ::accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    if (peers_.size() >= kMostPeers) end(*std::ranges::min_element(peers_, {}, &Peer::since));
    const int yes = 1;
    ::setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    peers_.push_back({.socket = socket, .line = http ? nullptr : server_.connect(), .since = clock_.steady()});
}

void Sockets::end(Peer& peer) {
    peer.ended = true;
    if (peer.line) peer.line->close();
}

void Sockets::readFrom(Peer& peer) {
    char buffer[65536];
    const ssize_t got = ::recv(peer.socket, buffer, sizeof buffer, 0);
    if (got < 0 && (errno == EAGAIN || errno == EINTR)) return;
    if (got <= 0) return end(peer);
    const std::string_view bytes(buffer, static_cast<std::size_t>(got));
    if (peer.line) {
        peer.since = clock_.steady();
        return peer.line->receive(bytes);
    }
    peer.in += bytes;
    answerRequest(peer);
}

void Sockets::answerRequest(Peer& peer) {
    if (peer.silent || !peer.out.empty()) return;
    const std::size_t end = peer.in.find("\r\n\r\n");
    if (end == std::string::npos) {
        peer.ended = peer.in.size() > kLongestHead;
        return;
    }
    const std::string head = peer.in.substr(0, end);
    const std::string length = header(head, "Content-Length");
    std::size_t size = 0;
    std::from_chars(length.data(), length.data() + length.size(), size);
    if (size > kLongestBody) {
        peer.ended = true;
        return;
    }
    if (peer.in.size() < end + 4 + size) {
        constexpr std::string_view kGoOn = "HTTP/1.1 100 Continue\r\n\r\n";
        if (peer.in.size() == end + 4 && !header(head, "Expect").empty())
            ::send(peer.socket, kGoOn.data(), kGoOn.size(), MSG_NOSIGNAL);
        return;
    }
    const std::size_t path = head.find(' ') + 1;
    const Answer answer = server_.answer(head.substr(path, head.find(' ', path) - path), peer.in.substr(end + 4, size));
    peer.in.erase(0, end + 4 + size);
    peer.silent = !answer.comes;
    peer.ended = answer.comes && answer.reply.status == 0;
    peer.waitsUntil = server_.now() + answer.delay;
    peer.since = clock_.steady() + answer.delay;
    if (answer.comes) peer.out = answerText(answer.reply);
}

void Sockets::writeTo(Peer& peer) {
    if (peer.line) {
        peer.out += peer.line->take();
        if (!peer.line->isOpen()) peer.ended = true;
    }
    if (peer.out.empty() || peer.ended || peer.waitsUntil > server_.now()) return;
    const ssize_t sent = ::send(peer.socket, peer.out.data(), peer.out.size(), MSG_NOSIGNAL);
    if (sent < 0 && errno != EAGAIN && errno != EINTR) peer.ended = true;
    if (sent > 0) peer.out.erase(0, static_cast<std::size_t>(sent));
    if (peer.out.empty() && !peer.in.empty()) answerRequest(peer);
}

ServerThread::ServerThread(const Clock& clock, const Settings& settings, const std::string& saveFile)
    : server_(clock, settings, saveFile), sockets_(server_), thread_([this] { sockets_.serve(stop_); }) {}

ServerThread::~ServerThread() {
    stop_ = true;
    thread_.join();
}

int freePort(int wanted) {
    constexpr int kStep = 2, kLast = 65535;  // two servers side by side take pairs of ports
    // The system gives outgoing connections higher ones, and other processes begin elsewhere: it stays free until used.
    constexpr int kFirst = 10000, kAmong = 20000, kOfEach = 64;
    static std::atomic<int> given = 0;
    if (wanted == 0) wanted = kFirst + (::getpid() * kOfEach + kStep * given++) % kAmong;
    int listener = tryToListen(wanted);
    while (listener < 0 && wanted + kStep <= kLast) listener = tryToListen(wanted += kStep);
    sockaddr_in address{};
    socklen_t size = sizeof address;
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    ::close(listener);
    return ntohs(address.sin_port);
}

}  // namespace qv
