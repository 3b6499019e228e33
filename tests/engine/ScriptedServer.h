// A server on a free port of this machine that answers every connection's first request with what the test gives.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>

namespace qv {

class ScriptedServer {
public:
    using Script = std::function<std::string(const std::string& request)>;  // raw bytes; then the connection closes

    explicit ScriptedServer(Script script) : script_(std::move(script)) {
        listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        ::listen(listener_, 64);
        port = ntohs(address.sin_port);
        thread_ = std::thread([this] { serve(); });
    }
    ~ScriptedServer() {
        ::shutdown(listener_, SHUT_RDWR);
        thread_.join();
        ::close(listener_);
    }

    std::string url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

    int port = 0;

private:
    void serve() {
        for (int peer; (peer = ::accept(listener_, nullptr, nullptr)) >= 0; ::close(peer)) {
            std::string request;
            char block[4096];
            while (!isWhole(request)) {
                const ssize_t got = ::recv(peer, block, sizeof block, 0);
                if (got <= 0) break;
                request.append(block, static_cast<std::size_t>(got));
            }
            const std::string answer = script_(request);
            for (std::size_t sent = 0; sent < answer.size();) {
                const ssize_t now = ::send(peer, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
                if (now <= 0) break;
                sent += static_cast<std::size_t>(now);
            }
        }
    }

    static bool isWhole(const std::string& request) {
        const std::size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        if (head == std::string::npos) return request.find('\n') == request.size() - 1 && !request.empty();
        return length == std::string::npos || request.size() >= head + 4 + std::stoul(request.substr(length + 16));
    }

    Script script_;
    int listener_ = -1;
    std::thread thread_;
};

}  // namespace qv
