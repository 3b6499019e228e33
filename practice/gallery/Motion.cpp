#include "engine/Frames.h"
#include "kit/Colouring.h"
#include "kit/Pictures.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

// Heroes on both sides who strike in turn, troops before them.
void addBattle(Board& board) {
    const auto stand = [&](Unit unit, const char* record, Vec2 foot, UnitOptions options, double waits) {
        auto* figure = board.add<UnitFigure>(unit, Value::parse(record).value(), options);
        figure->setAnchor({0.5f, 0});
        figure->setPosition(foot);
        if (options.enemy) figure->setDirection(1);
        figure->run(
            seq(wait(waits), forever(
                                 seq(call([figure] { figure->play("attack", false); }), wait(0.8),
                                     call([figure] { figure->play("stand"); }), wait(2.2)))));
    };
    stand(Unit::Hero, R"({"ico": 101})", {90, 70}, {.scale = 0.36f}, 0.4);
    stand(Unit::Hero, R"({"ico": 214})", {770, 70}, {.scale = 0.36f, .enemy = true}, 1.9);
    const char* own[] = {
        R"({"ico": 101, "army_type": 1})", R"({"ico": 121, "army_type": 2})", R"({"ico": 141, "army_type": 4})"};
    const char* other[] = {
        R"({"ico": 201, "army_type": 1, "race": 2})", R"({"ico": 221, "army_type": 2, "race": 2})",
        R"({"ico": 241, "army_type": 4, "race": 2})"};
    for (int kind = 0; kind < 3; ++kind)
        for (int row = 0; row < 3; ++row) {
            const float x = static_cast<float>(kind) * 58, y = 110 - static_cast<float>(row) * 40,
                        lean = static_cast<float>(row) * 8;
            const double waits = 0.5 + kind * 0.3 + row * 0.1;
            stand(Unit::Soldier, own[kind], {340 - x - lean, y}, {.scale = 0.5f}, waits);
            stand(Unit::Soldier, other[kind], {520 + x + lean, y}, {.scale = 0.5f, .enemy = true}, waits + 1.4);
        }
}

void addLooks(Board& board) {
    constexpr float kScale = 0.76f;
    int place = 0;
    const auto show = [&](std::unique_ptr<Node> part, const char* name) {
        const Vec2 at{16 + static_cast<float>(place++) * 78, 56};
        Node* made = board.put(at, std::move(part));
        made->setScale(kScale);
        board.note({at.x + 16, at.y + 80}, name);
        return made;
    };
    constexpr const char* kFace = "card_1_104_face.png";
    const auto face = [&](const char* name) { return show(std::make_unique<Sprite>(kFace), name); };
    const auto view = [] {
        auto part = std::make_unique<Sprite>("welcome/login_bg.png");
        part->setPart({420, 250, 94, 94});
        return part;
    };
    face("正 常");
    qvdisplay::darkNode(*face("变 灰"));
    qvdisplay::whiteLightNode(*face("描 边"));
    qvdisplay::lightNode(*face("金 边"), Outline{.width = 4, .colour = {245, 181, 46}});
    qvdisplay::alphaLightSprite(*face("剪 影"), Outline{.colour = {98, 218, 255}, .inside = Colour{21, 32, 42}});
    face("着 色")->setColour({120, 150, 255});
    face("渐 隐")->run(forever(seq(fadeTo(40, 0.8), fadeTo(255, 0.8))));
    show(view(), "模 糊")->setProgram(Program::Blur);
    show(qvdisplay::createMaskCircleSpriteWithShape(kFace), "圆 形");
    show(qvdisplay::clipCircleNode(view(), 18), "圆 角");
    show(qvdisplay::createMaskCircleSpriteWithImage("stage/list_map_1.png", "flag/flag_1.png"), "套 形");
}

void addSheets(Board& board) {
    int place = 0;
    for (const char* sheet :
         {"lineup_hero_yellow", "lineup_hero_blue", "shenqi_ani", "ani_show_arawd", "ani_free_time", "ani_home_zc"}) {
        Sprite* sprite = board.node().add<Sprite>();
        sprite->setPosition({70 + static_cast<float>(place++) * 146, 56});
        sprite->run(forever(playFrames("animation/home/" + std::string(sheet) + ".plist")));
    }
}

const Page page(13, "动 画", [](Board& board) {
    Board field = board.panel({10, 10}, {880, 200});
    auto meadow = std::make_unique<Clip>(Size{868, 188});
    Sprite* ground = meadow->add<Sprite>("fight/background/stage_1_0.png");
    ground->setScale(868 / ground->size().w);
    ground->setPosition({434, 60});
    field.put({6, 6}, std::move(meadow));
    addBattle(field);
    Board looks = board.panel({10, 216}, {880, 170}, "一张图，多种样子");
    addLooks(looks);
    Board sheets = board.panel({10, 392}, {880, 100});
    addSheets(sheets);
});

}  // namespace
}  // namespace qv::gallery
