#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>

#include "constant/I18N.h"
#include "constant/devSys.h"
#include "constant/taskSys.h"

using namespace qv;

TEST_CASE("texts are looked up, marked up and filled in") {
    loadTexts("data/text/document.json", "data/text/markup.json");
    CHECK(I18N("确定") == "确定");
    CHECK(I18N("治疗士兵需要花费%d晶石", 30) == "[color=#FFFF00]治疗士兵需要花费[/color]30[color=#FFFF00]晶石[/color]");
    CHECK(I18N("今日还可捐献%d个", 5) == "今日还可捐献[outline=2][color=#FFFFFF]5[/color][/outline]个");
    CHECK(I18N("无此文本%s与%%", std::string("甲")) == "无此文本甲与%");
}

TEST_CASE("texts and arguments that do not agree do no harm") {
    CHECK(formatText("%02d:%02d", {5, 12}) == "05:12");
    CHECK(formatText("%.1f", {2.25}) == "2.2");
    CHECK(formatText("%d个", {"三"}) == "三个");
    CHECK(formatText("%s和%s", {"甲"}) == "甲和%s");
    CHECK(formatText("100%", {1}) == "100%");
    CHECK(formatText("%n%999999d", {7}).size() < 200);
}

TEST_CASE("a missing text is collected once, escaped, beside those already there") {
    const auto folder = std::filesystem::temp_directory_path() / "qv-texts";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "document.json") << R"({"攻击": "进攻"})";
    loadTexts(folder / "document.json", {}, true);
    for (int i = 0; i < 2; ++i) CHECK(I18N("更换\n\"英雄\"") == "更换\n\"英雄\"");
    loadTexts(folder / "document.json", {});
    CHECK(I18N("攻击") == "进攻");
    std::ifstream in(folder / "document.json");
    const std::string json{std::istreambuf_iterator<char>(in), {}};
    CHECK(json == "{\n\"攻击\": \"进攻\",\n\"更换\\n\\\"英雄\\\"\": \"\"\n}\n");
    std::filesystem::remove_all(folder);
    loadTexts("data/text/document.json", "data/text/markup.json");
}

TEST_CASE("the packet log keeps the last hundred") {
    for (int i = 0; i <= 100; ++i) devSys::addSocketData(std::to_string(i), i % 4, 0);
    CHECK(devSys::getSocketDataArray().size() == 100);
    CHECK(devSys::getSocketDataArray().front().ends_with("  发送:\n1\n\n"));
    CHECK(devSys::getSocketDataArray()[2].ends_with("  :\n3\n\n"));
}

TEST_CASE("the task script names pages and steps that exist") {
    using namespace taskSys;
    CHECK(getPageIDWithTaskID(EquipFunctionCtrl_YJQH_ID) == EquipFunctionCtrl_ID);
    CHECK(findId("HomeMapCtrl_StageMapCtrl_ID") == HomeMapCtrl_StageMapCtrl_ID);
    CHECK(findId("WorldCtrl_ID") == 0);
    REQUIRE(findPage(StageDetailCtrl_ID));
    CHECK(
        findPage(StageDetailCtrl_ID)->events.back().steps ==
        std::vector{StageDetailCtrl_TZ1_ID, FightLineupTeamCtrl_MaxAtk_ID, FightLineupTeamCtrl_ZDBT1_ID});
    CHECK(findPage(TaskCtrl_ID) == nullptr);
    CHECK(isReplaced(StageDetailCtrl_TZ2_ID));
    CHECK_FALSE(isReplaced(StageListCtrl_StageDetailCtrl_ID));
}

TEST_CASE("every text in the code stands in the table, so that it can be translated") {
    const auto read = [](const std::filesystem::path& file) {
        std::ifstream in(file);
        return std::string(std::istreambuf_iterator<char>(in), {});
    };
    const std::string table = read("data/text/document.json"), call = "I18N(\"";
    int texts = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        if (entry.path().extension() != ".cpp") continue;
        const std::string code = read(entry.path());
        for (std::size_t at = 0; (at = code.find(call, at)) != code.npos; ++texts) {
            at += call.size() - 1;
            std::size_t end = at + 1;
            while (code[end] != '"') end += code[end] == '\\' ? 2 : 1;
            const std::string text = code.substr(at, end + 1 - at);
            CHECK_MESSAGE(table.find("\n" + text + ":") != table.npos, text, " in ", entry.path().string());
        }
    }
    CHECK(texts > 100);
}
