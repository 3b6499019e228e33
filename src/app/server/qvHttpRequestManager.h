// Requests to the game server: signed, counted for the loading overlay, never sent twice at once by one owner.
// Answers are merged into the data tables and announced before the caller's callback runs. Requests that fail on
// their way wait together until the player lets them be sent again. If he does not, and later wishes the same on the
// same screen, it goes out under its old name: who has paid already hears what came of it.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class Node;
struct HttpReply;

// After a failure without a usable answer the reply is absent.
using Reply = std::function<void(const Value& reply)>;
using Use = std::function<void(const Value& data)>;  // of an accepted reply

// What becomes of an identical request that its owner has still open.
enum class Same : std::uint8_t {
    Keep,     // it stays, the new one is dropped
    Replace,  // of its answer only the tables count: for what a page shows, as the newest answer is the best
    Join,     // its answer goes to the new one: for what opens, so that it comes though he goes on pressing
    Beside,   // both are asked
};

struct RequestOptions {
    Same isOverride = Same::Keep;
    bool oneAtATime = false;    // an order: dropped while another one of its owner has no answer
    bool isLoading = true;      // counts for the loading overlay
    bool silent = false;        // failures show nothing
    bool noCommonParm = false;  // without token, versions and signature
};

// An event: the tables have come once more, as something may have been missed. Who shows more than they hold asks, too.
inline constexpr std::string_view kTablesCameAnew = "TABLES_CAME_ANEW";

// What screens and messages do for requests.
class ReplyHandler : public Single<ReplyHandler> {
public:
    virtual ~ReplyHandler() = default;
    virtual unsigned sceneScope() const = 0;  // owns what nobody else asks for; 0: there is no scene
    virtual unsigned topScope() const = 0;    // of the screen on top; 0: there is none
    virtual void waiting(bool) = 0;           // the player sees that an answer is awaited
    // Its tables are merged. `screen`: the newest scope when `url` was asked; later ones have higher numbers.
    virtual void exeLogic(
        const Value& reply, const Reply& ok, const Reply& fail, unsigned screen, std::string_view url) = 0;
    virtual void sayFailed(std::string_view why) = 0;
    virtual void askToResend() = 0;  // ends with resend()
    // They may lack what the server has told, and `screen`, or 0, what came of an order that was given there.
    virtual void askForTables(unsigned screen = 0) = 0;
};

class qvHttpRequestManager : public Single<qvHttpRequestManager> {
public:
    ~qvHttpRequestManager();  // no answer to an open request counts any more

    void setHost(std::string host) { host_ = std::move(host); }  // of the chosen game server
    const std::string& getHost() const { return host_; }

    static bool isPath(std::string_view);  // else send() refuses it

    // `owner`: number of the asking scope; 0 means the current scene. False when it was dropped as a duplicate.
    bool send(
        unsigned owner, std::string_view path, const Value& parm, Reply ok = {}, Reply fail = {}, RequestOptions = {});
    bool sendCustom(
        unsigned owner, std::string url, const Value& parm, Reply ok = {}, Reply fail = {},
        RequestOptions = {});          // to a whole address
    void forget(unsigned owner);       // its requests no longer count; their answers are still merged
    void settle(unsigned screen);      // it shows what came of the orders that were given up there
    void takePush(const Value& news);  // merges it
    void tablesCameAnew();             // tells those who ask, too
    int numberOfUrlWithLoading() const;
    bool isAsking(unsigned owner) const;    // it awaits an answer
    bool isOrdering(unsigned owner) const;  // the same, of what is done one at a time

    // The player's wishes are numbered like scopes: each screen that opens, each tap that means something.
    void wished(unsigned number);
    void touched(unsigned number);              // a tap that may mean no more than itself
    unsigned wish() const { return wish_; }     // the newest
    bool hasGoneOn() const { return isLate_; }  // see below

    // Requests that failed on their way.
    bool hasUnsent() const { return !unsent_.empty(); }
    void resend(bool again);  // or else they have failed for good

private:
    struct Request {
        unsigned owner;
        std::string url;
        Value parm;
        Reply ok, fail;
        RequestOptions options;
        unsigned screen;         // who asked first, or what stood on top, if that was newer
        unsigned wish;           // the newest one then
        unsigned orders;         // who does one thing at a time, also when it is sent again; or 0
        bool isAnew;             // asked as the tables had come anew
        std::string firstTry{};  // its signature then: a server that has acted already tells the result once more
        bool isRepeated = false;
    };
    struct Open {
        int id;
        unsigned owner;
        std::string key;  // equal for equal requests
        bool isLoading;
        unsigned wish, orders;
        Reply ok, fail;  // of who has asked last
        int posted = 0;  // as the network knows it
        bool isReplaced = false;
    };

    bool exeRequest(Request, Same);
    std::string bodyOf(Request&) const;  // remembers the first try
    void answered(int id, const Request&, const HttpReply&);
    void read(int id, const Request&, const std::string& text);
    void merge(int id, const Value& reply);
    void lost(const Request&, int status);
    void failed(const Request&, const std::string& logLine, std::string_view shown);
    void giveUp(const Request&);
    static unsigned shownBy(const Request&);  // the screen that shows what comes of it; 0: none
    void updateLoadingIconStatus() const;

    std::string host_;
    std::vector<Open> open_;
    int lastId_ = 0;
    int newest_ = 0;                 // of those that have told of the tables
    unsigned wish_ = 0, begun_ = 0;  // the newest one, and the newest that has opened or asked for something
    bool isLate_ = false;            // the answer that is being told
    bool isAnew_ = false;            // it brings the tables anew
    std::vector<Request> unsent_;
    std::vector<Request> givenUp_;  // nobody knows whether the server has acted on them
};

qvHttpRequestManager& gqvHttpRequestManager();

// While an answer is told: the player has wished something else since he asked for it. What it tells and changes counts
// all the same, but it opens nothing and leads nowhere. The stack of screens and the tips see to that.
bool hasGoneOn();

// Callbacks that need less than the whole reply; either may be empty.
Reply takesData(Use);
Reply takesNothing(std::function<void()> failed);

// What a screen asks and does (BaseCtrl), from any node, whose callbacks end with it.
bool ask(Node&, std::string_view path, const Value& parm, Use = {}, std::function<void()> failed = {});
bool act(
    Node&, std::string_view path, const Value& parm, Use = {}, std::function<void()> failed = {}, RequestOptions = {});
// A question whose answer opens something, once, however often he presses meanwhile: `show` is called unless it is
// empty, or he has gone on. Without `show` the server leads him there.
//     askToShow(*this, serverApi::guild_member_list, {}, [](const Value& data) { pushScreen("UnionMember", data); });
void askToShow(Node&, std::string_view path, const Value& parm, Use show = {});

}  // namespace qv
