// A chat of 10,000 messages and a mailbox of 1,000 letters, from the answer on.
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "constant/serverApi/message.h"
#include "constant/serverApi/others.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

Value messages(int number) {
    const Value speaker{{"uid", 5}, {"nickname", "说书人"}, {"face", {{"type", 5}, {"ico", 102}}}};
    Value log = Value::list();
    for (int i = 0; i < number; ++i)
        log.push(Value{{"big_type", 1}, {"type", 1}, {"msg", "第" + std::to_string(i) + "句"}, {"user", speaker}});
    return reply({{"msg_log", log}});
}

Value letters(int number) {
    Value list = Value::list();
    for (int i = 0; i < number; ++i)
        list.push(Value{{"mid", i + 1}, {"title", "信"}, {"is_new", 1}, {"face", {{"type", 9}, {"ico", 35}}}});
    const Value text = Value::list({Value{{"type", 9}, {"content", "正文"}}});
    return reply({{"list", list}, {"message_num", number}, {"info", {{"mid", 1}, {"content", text}}}});
}

Result opened(std::string_view path, Value answer, const char* button) {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    answer.set("ok", 1);
    player.server().trouble(path, answer);
    player.net().latency = 1;
    player.tap(button);
    for (int i = 0; i < 20; ++i) drawFrame(player);
    return Result{.value = slowestFrame(player, 30, [](int) {})};
}

const Bench chat("chat-open", [] { return opened(serverApi::roomlog, messages(10000), "ico_chat_1"); });
const Bench shortChat("chat-open-20", [] { return opened(serverApi::roomlog, messages(20), "ico_chat_1"); });
const Bench mail("mail-open", [] { return opened(serverApi::message_index, letters(1000), "home_btn_12"); });

}  // namespace
