#include "engine/RealTcp.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "engine/Curl.h"

namespace qv {

namespace {
constexpr long kConnectSeconds = 10;
constexpr std::size_t kMostAtOnce = 1 << 20;

// Whoever changes his network or lets the machine sleep gets no word that his line is dead. It is asked for a sign of
// life every so often, and given up without one.
constexpr long kQuietSeconds = 20, kAgainSeconds = 5;
constexpr unsigned kSilenceMs = 30'000;
}  // namespace

// The transfer library finds the address on a thread of its own and tries all that a name has; then the socket is ours.
class RealTcp::Dial {
public:
    Dial(const std::string& host, int port)
        : multi_(curl_multi_init()),
          curl_(newCurl(
              "http://" + (host.find(':') == std::string::npos ? host : "[" + host + "]") + ":" + std::to_string(port),
              kConnectSeconds)) {
        curl_easy_setopt(curl_.get(), CURLOPT_CONNECT_ONLY, 1L);
        curl_easy_setopt(curl_.get(), CURLOPT_PROXY, "");
        curl_easy_setopt(curl_.get(), CURLOPT_TCP_KEEPALIVE, 1L);
        curl_easy_setopt(curl_.get(), CURLOPT_TCP_KEEPIDLE, kQuietSeconds);
        curl_easy_setopt(curl_.get(), CURLOPT_TCP_KEEPINTVL, kAgainSeconds);
        curl_multi_add_handle(multi_, curl_.get());
    }
    ~Dial() {
        curl_multi_remove_handle(multi_, curl_.get());
        curl_.reset();
        curl_multi_cleanup(multi_);
    }

    enum class State { Rings, Stands, Failed };
    State state() {
        int count = 0;
        curl_multi_perform(multi_, &count);
        const CURLMsg* message = curl_multi_info_read(multi_, &count);
        if (!message) return State::Rings;
        return message->data.result == CURLE_OK ? State::Stands : State::Failed;
    }

    int takeSocket() const {
        curl_socket_t socket = CURL_SOCKET_BAD;
        curl_easy_getinfo(curl_.get(), CURLINFO_ACTIVESOCKET, &socket);
        return socket == CURL_SOCKET_BAD ? -1 : ::fcntl(socket, F_DUPFD_CLOEXEC, 0);
    }

private:
    CURLM* multi_;
    CurlEasy curl_;
};

RealTcp::RealTcp(const std::string& host, int port) : dial_(std::make_unique<Dial>(host, port)) { step(); }
RealTcp::~RealTcp() { fail(); }

void RealTcp::fail() {
    dial_.reset();
    if (socket_ >= 0) ::close(std::exchange(socket_, -1));
    failed_ = true;
}

void RealTcp::step() {
    if (dial_) {
        const Dial::State state = dial_->state();
        if (state == Dial::State::Rings) return;
        if (state == Dial::State::Stands) socket_ = dial_->takeSocket();
        dial_.reset();
        if (socket_ < 0) return fail();
        ::setsockopt(socket_, IPPROTO_TCP, TCP_USER_TIMEOUT, &kSilenceMs, sizeof kSilenceMs);
    }
    while (socket_ >= 0 && !waiting_.empty()) {
        const ssize_t sent = ::send(socket_, waiting_.data(), waiting_.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent < 0 && errno == EINTR) continue;
        if (sent < 0 && (errno == EAGAIN || errno == EWOULDBLOCK)) return;
        if (sent < 0) return fail();
        waiting_.erase(0, static_cast<std::size_t>(sent));
    }
}

bool RealTcp::connected() {
    step();
    return socket_ >= 0;
}

bool RealTcp::failed() {
    step();
    return failed_;
}

void RealTcp::write(std::string bytes) {
    if (failed_) return;
    waiting_ += bytes;
    step();
}

std::string RealTcp::read() {
    step();
    std::string arrived;
    char block[1 << 14];
    while (socket_ >= 0 && arrived.size() < kMostAtOnce) {
        const ssize_t got = ::recv(socket_, block, sizeof block, MSG_DONTWAIT);
        if (got > 0)
            arrived.append(block, static_cast<std::size_t>(got));
        else if (got == 0 || (errno != EINTR && errno != EAGAIN && errno != EWOULDBLOCK))
            fail();  // what arrived before still counts
        else if (errno != EINTR)
            break;
    }
    return arrived;
}

}  // namespace qv
