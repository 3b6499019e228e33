#include "practice/server/Server.h"

#include <sodium.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "base/Entries.h"
#include "base/Form.h"
#include "base/Log.h"
#include "base/Random.h"
#include "constant/errorCode.h"
#include "constant/faceKind.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "constant/wishSys.h"
#include "native/Digest.h"
#include "practice/server/Data.h"
#include "practice/server/Line.h"
#include "practice/server/Tables.h"

namespace qv {

std::string_view pathOf(std::string_view url) {
    if (const std::size_t scheme = url.find("://"); scheme != std::string_view::npos) {
        url.remove_prefix(scheme + 3);
        url.remove_prefix(std::min(url.find('/'), url.size()));
    }
    return url.substr(0, url.find('?'));
}

namespace {

const std::string kNews = "/news.txt";

Value code(int result) { return Value{{"ok", result}}; }

// Fields of tables are put beside those that are there, messages and awards behind them.
void join(Value answer, const Value& fields) {
    for (const std::string& name : fields.keys()) {
        Value there = answer[name];
        if (name == "msgs" && there.present())
            for (const Value& row : fields[name].rows()) there.push(row);
        else if (name == "award" && there["list"].present())
            for (const Value& row : fields[name]["list"].rows()) addTo(there["list"], row);
        else if (there.isRecord() && fields[name].isRecord() && name != "data")
            there.merge(fields[name]);
        else
            answer.set(name, fields[name]);
    }
}

// A request and its repetitions have this in common, also when he has not said again that he is sure.
std::string nameOf(std::string_view path, const Value& parm) {
    Value wish = wishOf(parm);
    wish.erase(wishSys::kSure);
    return std::string(path) + " " + parm[wishSys::kAgain].text(parm["_ak"].text()) + " " + wish.json();
}

// An old answer tells of the tables what they hold now.
Value withTablesOf(const Value& lord, double now, Value answer) {
    const Value tables = allTables(lord, now);
    for (const std::string& table : tables.keys()) {
        Value told = answer[table];
        if (told.isRecord()) {
            for (const std::string& field : told.keys())
                if (const Value fresh = tables[table][field]; fresh.present()) told.set(field, fresh);
        } else if (told.present()) {
            answer.set(table, tables[table]);
        }
    }
    if (Value user = answer["userdata"]; user["ser_time"].present()) user.set("ser_time", std::floor(now));
    return answer;
}

// What the client only takes from a reply, not from a push.
constexpr std::string_view kOnlyInReplies[] = {"ok", "data", "award", "c_action", "fight", "script"};

// Heroes come first in an award, then the rarest things.
void sortAward(Value award) {
    std::vector<Value> faces = entriesOf(award["list"]);
    std::ranges::stable_sort(faces, std::greater(), [](const Value& face) {
        return std::pair(face["type"].is(faceKind::kHero), face["sort"].num());
    });
    if (!faces.empty()) award.set("list", Value::list(faces));
}

// Short words would lie across the award that he has just won: they wait for an answer without one.
Value takeWords(Value answer) {
    Value words = Value::list(), others = Value::list();
    if (answer["award"].present())
        for (const Value& message : answer["msgs"].rows()) (message["type"].is(1) ? words : others).push(message);
    if (words.size() > 0) answer.set("msgs", others);
    return words;
}

// What he hears when it lies behind a door that is still shut; absent: he may ask.
Value shutDoor(const Value& lord, std::string_view request) {
    for (const char* part : {"city", "features"})
        for (const Value& row : practiceData("buildings")[part].rows())
            for (const Value& way : row["requests"].rows())
                if (request.starts_with(way.text()) && lord["homemap"][row["id"].text()]["is_open"].is(0))
                    return row["tips"];
    return {};
}

std::optional<Random> repeated;  // instead of the system's numbers

struct Deeper {
    explicit Deeper(int& depth) : depth_(++depth) {}
    ~Deeper() { --depth_; }
    Deeper(const Deeper&) = delete;
    Deeper& operator=(const Deeper&) = delete;

private:
    int& depth_;
};

}  // namespace

std::string randomToken() {
    unsigned char bytes[16];
    randombytes_buf(bytes, sizeof bytes);
    char text[sizeof bytes * 2 + 1];
    return sodium_bin2hex(text, sizeof text, bytes, sizeof bytes);
}

void repeatRandom(std::uint64_t seed) { repeated.emplace(seed); }

int randomBelow(int limit) {
    return repeated ? repeated->randNumber(limit)
                    : static_cast<int>(randombytes_uniform(static_cast<std::uint32_t>(limit)));
}

Server::Server(const Clock& clock, Settings settings, std::string saveFile)
    : clock_(clock), settings_(std::move(settings)), world_(std::move(saveFile)) {
    if (sodium_init() < 0) throw std::runtime_error("the system gives no random numbers");
    everything(*this);
}

Server::~Server() { world_.save(); }

void Server::on(std::string_view path, Handler handler) { handlers_[std::string(path)] = std::move(handler); }

void Server::onKind(std::string_view path, int type, Handler handler) {
    on(std::string(path) + "?" + std::to_string(type), std::move(handler));
}

const Handler* Server::handlerOf(std::string_view path, const Value& parm) const {
    for (const std::string& name : {std::string(path) + "?" + parm["type"].text(), std::string(path)})
        if (const auto handler = handlers_.find(name); handler != handlers_.end()) return &handler->second;
    return nullptr;
}

Value Server::passOn(std::string_view path, Call& call) {
    const Handler* handler = handlerOf(path, call.parm);
    return handler ? (*handler)(call) : refuse("暂未开放");
}

void Server::onOpen(std::string_view path, std::function<Value(const Value&)> handler) {
    open_[std::string(path)] = std::move(handler);
}

void Server::onPacket(int type, std::function<void(Call&)> handler) { packets_[type] = std::move(handler); }
void Server::beforeRequest(std::function<void(Call&)> step) { beforeRequest_.push_back(std::move(step)); }
void Server::afterTime(std::function<void(Call&)> step) { afterTime_.push_back(std::move(step)); }
void Server::whenDone(std::string_view type, std::function<void(Call&, const Value&)> step) {
    whenDone_[std::string(type)] = std::move(step);
}

void Server::finished(Call& call, std::string_view type, const Value& entry) {
    if (const auto step = whenDone_.find(type); step != whenDone_.end()) step->second(call, entry);
}

void Server::afterRequest(std::function<void(Call&)> step) { afterRequest_.push_back(std::move(step)); }
void Server::eachSecond(std::function<void(Server&)> step) { eachSecond_.push_back(std::move(step)); }
void Server::atLogin(std::function<void(Call&)> step) { atLogin_.push_back(std::move(step)); }
std::string Server::host() const { return "127.0.0.1:" + std::to_string(settings_.httpPort); }

void Server::offerUpdate(int version, const std::string& archive) {
    const std::string path = "/update/" + std::to_string(version) + ".zip";
    files_[path] = archive;
    updates_.push_back({version, path, getSha256Value(archive), static_cast<int>(archive.size() / 1024)});
    std::ranges::sort(updates_, {}, &Update::version);
}

void Server::announce(const std::string& text) { files_[kNews] = text; }
std::string Server::announcement() const { return files_.contains(kNews) ? "http://" + host() + kNews : ""; }

Answer Server::answer(std::string_view url, std::string_view body) {
    const std::string_view path = pathOf(url);
    if (const auto file = files_.find(path); file != files_.end()) return {{200, file->second}};

    Value parm = readForm(body);
    auto open = open_.find(path);
    if (const std::size_t below = path.find('/', 1); open == open_.end() && below != std::string_view::npos) {
        open = open_.find(path.substr(0, below + 1));
        if (open != open_.end()) parm.set("below", readForm("it=" + std::string(path.substr(below + 1)))["it"]);
    }

    const bool spared = open != open_.end() && open->first.ends_with("/");
    const auto [trouble, refusal] = spared ? Troubles::One{} : troubles_.take(path);
    if (trouble == Trouble::NoAnswer) return {{}, 0, false};
    if (trouble == Trouble::Status500) return {{500, ""}};
    if (trouble == Trouble::Refused) {
        if (refusal["ok"].is(1)) given_[lordKey(parm)].push_front({nameOf(path, parm), refusal.copy()});
        return {{200, refusal.json()}};
    }

    Value result;
    try {
        result = open != open_.end() ? open->second(parm) : game(path, parm);
    } catch (const std::exception& fault) {
        warDebug_errorlog("practice server, " + std::string(path) + ": " + fault.what());
        return {{500, ""}};
    }
    if (!world_.save()) {
        const Value warning = Value{{"type", 1}, {"content", "磁盘已满，进度无法保存"}};
        join(result, Value::record({{"msgs", Value::list({warning})}}));
    }
    if (trouble == Trouble::Empty) return {{200, ""}};
    if (trouble == Trouble::Junk) return {{200, "{\"ok\":1,\"data\":"}};
    if (trouble == Trouble::Cut) return {{0, std::nullopt}};
    return {{200, result.json()}, trouble == Trouble::Late ? 3.0 : 0.0};
}

bool Server::isSigned(std::string_view path, const Value& parm) const {
    const std::string sent = parm["_ak"].text();
    const std::string time = sent.substr(std::min(sent.find('_'), sent.size() - 1) + 1);
    const std::string digest = getMd5Value(parm["token"].text() + settings_.signSalt + std::string(path) + time);
    return sent == digest.substr(7, 8) + "_" + time;
}

Value Server::game(std::string_view path, const Value& parm) {
    if (!isSigned(path, parm)) return refuse("签名错误");
    const std::string token = parm["token"].text(), key = lordKey(parm);
    if (key.empty()) {  // an old login: the client starts anew
        Value answer = refuse("登录已过期，请重新登录");
        answer.set("ok", errorCode::KForceUpdate);
        return answer;
    }
    const Value lord = world_.lords()[key];
    const bool atLogin = path == serverApi::login || path == serverApi::createrole || path == serverApi::randname;
    if (!atLogin && !lord.present()) return code(errorCode::KForceUpdate);
    if (!atLogin && lord["token"].text() != token) return code(errorCode::KLoginOthers);
    const Handler* handler = path.starts_with('/') ? handlerOf(path, parm) : nullptr;
    if (!handler) return refuse("暂未开放");
    if (const Value why = shutDoor(lord, path); why.present()) return refuse(why.text());
    const std::string request = nameOf(path, parm);
    if (parm[wishSys::kAgain].present())
        if (const Value answer = givenBefore(key, request); answer.present()) return withTablesOf(lord, now(), answer);
    Call call = callOf(lord, parm);
    call.path = path;
    const Value answer = handled(*handler, call);
    lastLord_ = call.lord;
    if (const Value missed = call.lord["missed"]; missed.present()) {
        if (missed["tables"].present()) join(answer, allTables(call.lord, call.now));
        join(answer, missed["reply"]);
        call.lord.erase("missed");
    }
    sortAward(answer["award"]);
    if (const Value words = takeWords(answer); words.size() > 0)
        call.lord.set("missed", Value::record({{"reply", {{"msgs", words}}}}));
    constexpr std::size_t kKept = 20;
    // What a client asks by itself whenever its line has broken: only the newest, or they would push out an order.
    constexpr std::string_view kByItself[] = {
        serverApi::main_index, serverApi::roomlog, serverApi::world_sync_init_map};
    std::deque<Given>& given = given_[key];
    if (std::ranges::count(kByItself, path) > 0)
        std::erase_if(given, [&](const Given& one) { return one.request.starts_with(std::string(path) + " "); });
    given.push_front({request, answer.copy()});
    if (given.size() > kKept) given.pop_back();
    return answer;
}

Value Server::givenBefore(const std::string& lord, const std::string& request) const {
    const auto given = given_.find(lord);
    if (given == given_.end()) return {};
    const auto found = std::ranges::find(given->second, request, &Given::request);
    return found == given->second.end() ? Value() : found->answer.copy();
}

void Server::pass() {
    if (now() - passed_ < 1) return;
    passed_ = now();
    for (const auto& step : eachSecond_) step(*this);
}

void Server::happen(const Value& lord, const Handler& handler) {
    Call call = callOf(lord);
    Value news = handled(handler, call), missed = call.lord["missed"]["reply"].copy();
    if (!missed.present()) missed = Value::record();
    const int uid = lord["userdata"]["uid"].integer();
    const bool reaches = isConnected(uid);
    for (const std::string_view name : kOnlyInReplies) {
        if (name != "ok" && name != "data") join(missed, Value{{std::string(name).c_str(), news[name]}});
        news.erase(name);
    }
    if (!reaches) join(missed, Value{{"msgs", news["msgs"]}, {"levelup", news["levelup"]}});
    constexpr std::size_t kMostWaiting = 20;  // messages, one after another when he comes in
    while (missed["msgs"].size() > kMostWaiting) missed["msgs"].eraseAt(0);
    if (reaches) send(uid, serverApi::PK_ClientWorldNotify, news);
    if (!reaches || missed.size() > 0)
        call.lord.set("missed", Value{{"reply", missed}, {"tables", reaches ? Value() : Value(1)}});
    if (handling_ == 0) world_.save();
}

Value Server::handled(const Handler& handler, Call& call) {
    const Deeper deeper(handling_);
    if (!call.lord.present()) {
        Value answer = handler(call);
        if (!answer["ok"].present()) answer.set("ok", 1);
        return answer;
    }
    attend(beforeRequest_, call);
    const TableWatch before(call.lord);
    attend(afterTime_, call);
    const Value own = handler(call);
    attend(afterRequest_, call);
    Value answer = Value{{"ok", 1}};
    answer.merge(before.changes(call.now));
    join(answer, call.more);
    join(answer, own);
    return answer;
}

void Server::attend(const std::vector<std::function<void(Call&)>>& steps, Call& call) {
    for (const auto& step : steps) step(call);
}

Call Server::callOf(Value lord, Value parm) { return {*this, std::move(lord), std::move(parm), now()}; }

std::string Server::admit(const std::string& account) {
    std::string token = randomToken();
    world_.logins().set(token, account);
    return token;
}

std::string Server::lordKey(const Value& parm) const {
    const std::string account = world_.logins()[parm["token"].text()].text();
    const int server = parm["_sid"].integer(1), last = static_cast<int>(practiceData("names")["servers"].size());
    return account.empty() || server < 1 || server > last ? "" : account + "@" + std::to_string(server);
}

void Server::enter(Call& call, const std::string& token) {
    Value logins = world_.logins();
    // The login before this one stays known, so that it can be told why it ended; older ones are forgotten.
    const std::string account = logins[token].text(), last = call.lord["token"].text();
    for (const std::string& known : logins.keys())
        if (known != token && known != last && logins[known].text() == account) logins.erase(known);
    call.lord.set("token", token);
    const int uid = call.lord["userdata"]["uid"].integer();
    for (const auto& waiting : lines_)
        if (const auto line = waiting.lock(); line && line->uid() == uid) line->close();
    attend(atLogin_, call);
    attend(beforeRequest_, call);
    attend(afterTime_, call);
    attend(afterRequest_, call);
}

Value Server::createLord(const std::string& key, const std::string& nickname, int race, int cid) {
    Value lord = Value::record();
    lord.set("born", now());
    lord.set(
        "userdata", Value{
                        {"uid", 10000 + world_.number("uid")},
                        {"nickname", nickname},
                        {"race", race},
                        {"face", {{"type", 5}, {"ico", cid}, {"sort", 1}}}});
    world_.lords().set(key, lord);
    return lord;
}

std::shared_ptr<Line> Server::connect() {
    auto line = std::make_shared<Line>(*this);
    lines_.push_back(line);
    return line;
}

void Server::send(int uid, int type, const Value& body) {
    std::erase_if(lines_, [](const auto& line) { return line.expired(); });
    for (const auto& waiting : lines_)
        if (const auto line = waiting.lock(); line && line->isOpen() && line->uid() != 0)
            if (uid == 0 || line->uid() == uid) line->send(type, body);
}

bool Server::isConnected(int uid) const {
    return std::ranges::any_of(lines_, [uid](const auto& waiting) {
        const auto line = waiting.lock();
        return line && line->isOpen() && line->uid() == uid;
    });
}

void Server::cutConnections() {
    for (const auto& waiting : lines_)
        if (const auto line = waiting.lock()) line->close();
}

void Server::packet(Line& line, int type, const Value& body) {
    if (type == serverApi::socket_login) {
        const Value lord = world_.lord(body["Uid"].integer());
        if (!lord["token"].present() || !lord["token"].sameText(body["Token"])) return line.close();
        line.setUid(lord["userdata"]["uid"].integer());
        line.send(serverApi::socket_login_back, Value::record());
    }
    if (line.uid() == 0) return;
    if (type == serverApi::socket_ping) line.send(serverApi::socket_ping_back, Value::record());
    const auto handler = packets_.find(type);
    if (handler == packets_.end()) return;
    Call call = callOf(world_.lord(line.uid()), body);
    handler->second(call);
    world_.save();
}

}  // namespace qv
