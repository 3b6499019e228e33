#include "app/player/TableNotes.h"

#include <utility>

#include "app/player/PlayerTables.h"

namespace qv::tables {

void loggedIn(const Value& account) { USER_DATA.set("sdkUserInfo", account); }

void chooseServer(const Value& server) { SELECT_SERVER_DATA = server.present() ? server : Value::record(); }

void openChapter(const Value& chapter) { SEL_STAGE_DATA = chapter.present() ? chapter.copy() : Value::record(); }

void keepPrize(const Value& result) {
    if (result["magic"].is(1)) MAGIC_DATA = 1;
    if (result["award_box"].present()) MAGIC_DATA = result["award_box"].num();
}

bool takePrize() { return std::exchange(MAGIC_DATA, 0) == 1; }

void beginBattle(const Value& record, const Value& story) {
    FIGHT_DATA = record;
    SCRIPT_DATA = story.present() ? story : Value::record();
}

void storyTold() { SCRIPT_DATA = Value::record(); }

void levelUpSeen() { LEVEL_UP = Value::record(); }

void setGuideNull() { GUIDE_DATA = Value::record(); }

void taskSeen(int where) { TASK_DATA.set("first", where); }
void taskPointedAt() { TASK_DATA.set("showGuide", false); }
void worldTaskPointedAt() { WORLD_TASK.set("showGuide", false); }

void queuesSeen() { USER_DATA.set("queue_show", 0); }

void loginAwardWaits() { LOGIN_AWARD.set("finishes", 0); }

void keepRallies(const Value& kinds) { USER_DATA.set("mass_type", kinds.present() ? kinds : Value::list()); }

Value messagesOf(const std::string& channel) {
    if (!CHAT_DATA[channel].present()) CHAT_DATA.set(channel, Value::list());
    return CHAT_DATA[channel];
}

void keepMessages(const std::string& channel, const Value& messages) { CHAT_DATA.set(channel, messages); }

}  // namespace qv::tables
