#include <doctest/doctest.h>

#include "kit/PictureSizes.h"
#include "kit/Pictures.h"
#include "kit/face/FaceBadges.h"
#include "kit/face/FaceButton.h"

using namespace qv;

namespace {

Value record(const char* json) { return Value::parse(json).value(); }

// What a player can read and see in a face, in drawing order: texts and names of pictures.
void tell(const Node& node, std::string& all) {
    if (!node.visible()) return;
    if (!node.content().empty()) all += std::string(node.content()) + ' ';
    for (const auto& child : node.children())
        if (!child->removed()) tell(*child, all);
}
std::string told(const Node& node) {
    std::string all;
    tell(node, all);
    return all;
}

struct Faces : PictureSizes {
    Faces() {
        for (const char* name :
             {"card_1_101_face.png", "cardBg/card_item_default.png", "cardItem/card_9_5.png",
              "cardBg/card_default_equip_7.png", "cardStone/card_4_1.png", "cardEquip/card_3_8.png"})
            size(name, 94, 94);
        size("home/star_1.png", 26, 26);
        size("home/pa_ico_plus.png", 50, 50);
    }
    FaceButton* show(const char* json, FaceOptions options = {}) {
        auto* face = root().add<FaceButton>(record(json), std::move(options));
        engine.frame();
        return face;
    }
};

}  // namespace

TEST_CASE("a face tells how many there are, unless there are none") {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"num": 3})", "x3"},
        {R"({"num": 0})", ""},
        {R"({"num": "3"})", ""},
        {R"({"num": 3, "count": "1/3"})", "1/3"},
        {"{}", ""}};
    for (const auto& [json, text] : cases) CHECK(countText(record(json)) == text);
}

TEST_CASE("a thing whose picture is missing shows the default of its kind") {
    Faces faces;
    CHECK(told(*faces.show(R"({"ico": 101})")).find("card_1_101_face.png") != std::string::npos);
    CHECK(told(*faces.show(R"({"ico": 999})")).find("card_1_0_face.png") != std::string::npos);
    CHECK(told(*faces.show(R"({"type": 9, "ico": 999})")).find("card_item_default.png") != std::string::npos);
    CHECK(faces.show(R"({"type": 13})")->children().empty());
    CHECK(qvdisplay::createMaskCircleNodeWithShape(nullptr)->children().empty());
}

TEST_CASE("taps on things, empty slots and locked slots") {
    struct Cards : TipCards {
        int shown = 0;
        void showTips(Node&, const Value&) override { ++shown; }
    } cards;
    Faces faces;
    int tapped = 0;
    const auto tap = [&](const char* json, bool noTips = false) {
        cards.shown = tapped = 0;
        FaceButton* face = faces.show(json, {.callback = [&] { ++tapped; }, .noTips = noTips});
        faces.touch({47, 47}, {47, 47});
        face->remove();
        return std::to_string(cards.shown) + std::to_string(tapped);
    };
    CHECK(tap(R"({"ico": 101})") == "11");
    CHECK(tap(R"({"ico": 101})", true) == "01");
    CHECK(tap(R"({"type": 3, "status": 1})") == "01");
    CHECK(tap(R"({"type": 3, "status": 2})") == "00");
    CHECK(tap(R"({"type": 200, "flag": 1, "logo": 1})") == "00");
}

TEST_CASE("stars overlap from the right, gems stand side by side") {
    Faces faces;
    const FaceBadges badges(record(R"({"star": 3})"), {94, 94}, false);
    REQUIRE(badges.stars().size() == 3);
    CHECK(badges.stars()[2]->position() == Vec2{78, 96});
    CHECK(badges.stars()[0]->z() > badges.stars()[2]->z());

    std::string told_ = told(*faces.show(
        R"({"type": 3, "ico": 8, "stone_list": {"1": {"type": 4, "ico": 1}, "2": {"type": 4, "status": 2}, "3": {"type": 4, "ico": 1}}})"));
    std::size_t gems = 0;
    for (std::size_t at = 0; (at = told_.find("card_4_1.png", at)) != std::string::npos; ++at) ++gems;
    CHECK(gems == 2);
}

TEST_CASE("amounts in digits cut from pictures") {
    const PictureSizes pictures;
    const auto shown = [](const char* amount) {
        return told(
            FaceBadges(record((std::string(R"({"attr": 1, "ui_num": )") + amount + "}").c_str()), {94, 94}, false));
    };
    CHECK(shown("999") == "cardItem/item_face_bg_num.png 999 ");
    CHECK(shown("1500") == "cardItem/item_face_bg_num.png 1 icon/itemnum_2.png 5 icon/itemnum_3.png ");
    CHECK(shown("1960") == "cardItem/item_face_bg_num.png 2 icon/itemnum_3.png ");
    CHECK(shown("2000000") == "cardItem/item_face_bg_num.png 2 icon/itemnum_4.png ");
}
