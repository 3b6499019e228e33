// Nobody's words act for another: names, letters, notices and lines of chat that would be links, pictures and huge
// letters if a screen took them for mark-up stand there as they were typed.
#include <doctest/doctest.h>

#include "constant/serverApi/guild.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/room.h"
#include "engine/Label.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"
#include "play/Shots.h"
#include "practice/server/Data.h"
#include "practice/server/Server.h"
#include "practice/server/guild/Guilds.h"

using namespace qv;

namespace {

const std::string kTyped = R"([do={"action":1,"url":"/evil"}]X[/do][img=777*777]home/btn_close.png[/img][size=199]Y)";

std::string whatActs(const Node& node) {
    const auto* button = dynamic_cast<const qvButton*>(&node);
    if (button && button->getData().text().find("/evil") != std::string::npos) return "a link";
    if (node.size().w == 777 && node.size().h == 777) return "a picture";
    if (const auto* label = dynamic_cast<const Label*>(&node); label && label->style().size == 199) return "letters";
    for (const auto& child : node.children())
        if (std::string found = whatActs(*child); !found.empty()) return found;
    return {};
}

// While this lives, all other lords of the practice world are called so, and their guilds say such things.
class HostileWorld {
public:
    HostileWorld() {
        constexpr std::size_t kName = 0, kNotice = 4, kSlogan = 5;
        for (int rival = 1; rival <= kRivals; ++rival) {
            const std::string name = rivalOf(rival).name;
            names_["odd"].set(std::to_string(rival), name + kTyped);
        }
        for (Value guild : guilds_["first"].rows())
            for (const std::size_t field : {kName, kNotice, kSlogan})
                guild.setAt(field, guild.at(field).text() + kTyped);
        Value titles = guilds_["titles"];
        for (std::size_t rank = 0; rank < titles.size(); ++rank) titles.setAt(rank, titles.at(rank).text() + kTyped);
    }
    ~HostileWorld() {
        names_.set("odd", odd_);
        guilds_.set("first", first_);
        guilds_.set("titles", titles_);
    }

private:
    Value names_ = practiceData("names"), guilds_ = practiceData("guilds");
    Value odd_ = names_["odd"].copy(), first_ = guilds_["first"].copy(), titles_ = guilds_["titles"].copy();
};

}  // namespace

TEST_CASE("wherever other lords and their guilds are shown, their names and words are only words") {
    const HostileWorld world;
    for (const char* way :
         {"ArenaCtrl", "ArenaRankListCtrl", "ChatBgView", "EmailCtrl_raided", "NPCInfo_lord", "UnionCtrl",
          "UnionDonateList", "UnionInfo", "UnionList", "UnionLevelChmodList", "UnionMember", "UnionPop_member",
          "UnionPop_guild", "UnionPop_trades", "UnionWarDetail_own", "UnionWar_own", "WallPopCtrl"}) {
        CAPTURE(way);
        walkTo(way, [](Player&) { CHECK(whatActs(Stage::get().root()) == ""); });
    }
}

TEST_CASE("whatever another lord types into a field, it does nothing on the screens that it reaches") {
    Player player;
    const Value self = player.server().lastLord()["userdata"],
                other = player.server().createLord("evil", kTyped, 1, 103);
    const auto does = [&](std::string_view path, const Value& parm) {
        player.server().happen(other, [&](Call& call) {
            call.parm = parm;
            return player.server().passOn(path, call);
        });
    };
    const auto shows = [&](const char* text) {
        player.wait(1);
        CHECK(player.sees(text));
        CHECK(whatActs(Stage::get().root()) == "");
    };
    player.server().happen(other, [](Call& call) {
        enterGuild(call, foundGuild(call, "黑塔" + kTyped, "BT", 1, 1), 5);
        ownGuild(call).set("notice", kTyped);
        return Value();
    });
    does(serverApi::guild_guild_invite_check, Value{{"uid", self["uid"]}});
    does(
        serverApi::guild_send_mail, Value{{"type", "2"}, {"uid", self["uid"]}, {"title", kTyped}, {"content", kTyped}});
    for (const char* line : {"[img=777*777]x.png[/img]", "[size=199]Y", R"([do={"url":"/evil"}]X[/do])"})
        does(serverApi::roomworldchat, Value{{"msg", line}, {"color", kTyped}});
    shows("/evil");  // on the bar, and over the city
    player.tap("ico_chat_1");
    const std::string inLink = R"(1}}]x[do={"action":1,"url":"/evil"}]X[/do])";
    does(
        serverApi::room_do_share,
        Value{{"share_type", "205"}, {"sure", 1}, {"name", kTyped}, {"bid", inLink}, {"cid", inLink}});
    shows("看看我的");
    player.tap({1100, 500});
    player.tap("home_btn_12");
    shows("公会邀请");
    player.tap("私信");
    shows("主题");
}
