#include "practice/server/DirectNet.h"

#include <algorithm>

#include "base/Form.h"
#include "base/Guard.h"
#include "base/Loop.h"
#include "base/WholeFile.h"
#include "practice/server/Line.h"

namespace qv {
namespace {

class DirectTcp : public Tcp {
public:
    DirectTcp(const DirectNet& net, Server& server, std::shared_ptr<Line> line)
        : net_(net), server_(server), line_(std::move(line)) {}
    ~DirectTcp() override { line_->close(); }

    bool connected() override { return net_.reachable && line_->isOpen(); }
    bool failed() override { return !connected(); }
    void write(std::string bytes) override {
        if (connected()) line_->receive(bytes);
    }
    std::string read() override {
        server_.pass();
        return net_.reachable ? line_->take() : "";  // also what was sent just before the end
    }

private:
    const DirectNet& net_;
    Server& server_;
    std::shared_ptr<Line> line_;
};

}  // namespace

// The client hears nothing of the first answer and asks again, as a player does whose connection broke.
Answer DirectNet::repeated(std::string_view url, const std::string& body, Answer first) {
    const Value reply = Value::parse(first.reply.body.value_or("")).value_or(Value()), sent = readForm(body);
    const std::string signature = sent["_ak"].text();
    if (!reply["ok"].is(1) || signature.empty()) return first;
    const bool again = sent["_again"].present();
    Answer second = server_.answer(url, again ? body : body + "&_again=" + signature);
    second.delay += first.delay;
    return second;
}

int DirectNet::post(std::string url, std::string body, std::function<void(HttpReply)> done) {
    const int request = ++lastRequest_;
    constexpr double kSilence = 30;  // then real connections are given up
    constexpr std::string_view kAgain = "_again=";
    if (const std::size_t at = knowsAgain ? std::string::npos : body.find(kAgain); at != std::string::npos)
        body.replace(at, kAgain.size(), "_other=");
    Answer answer = reachable ? server_.answer(url, body) : Answer{};
    if (!answer.comes) answer = {.delay = kSilence};
    if (delays) answer.delay += delays();
    if (loses && loses()) answer = {};
    if (repeats) answer = repeated(url, body, std::move(answer));
    const double wait = latency + answer.delay;
    constexpr double kUsual = 0.2;
    open_->emplace(request, Open{.late = wait > kUsual});
    const std::weak_ptr waiting = open_;
    Loop::get().timers.after(wait, [waiting, request, reply = answer.reply, done = std::move(done)] {
        const auto open = waiting.lock();
        if (open && open->erase(request) > 0) guarded("reply", [&] { done(reply); });
    });
    return request;
}

int DirectNet::fetch(std::string url, std::function<void(HttpReply)> done) {
    return post(std::move(url), {}, std::move(done));
}

void DirectNet::abort(int request) { open_->erase(request); }

bool DirectNet::awaitsAnswer() const {
    return std::ranges::any_of(*open_, [](const auto& request) { return !request.second.late; });
}

int DirectNet::download(
    std::string url, std::string file, std::function<void(int percent)> progress, std::function<void(bool done)> done) {
    return post(std::move(url), {}, [=](const HttpReply& reply) {
        const bool arrived = reply.status == 200 && reply.body && writeWholeFile(file, *reply.body);
        if (arrived && progress) progress(100);
        done(arrived);
    });
}

std::unique_ptr<Tcp> DirectNet::connect(std::string, int) {
    return std::make_unique<DirectTcp>(*this, server_, server_.connect());
}

}  // namespace qv
