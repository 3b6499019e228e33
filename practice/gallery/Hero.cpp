// A screen as players know it: a hero who learns, made of the kit's pieces only.
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

const Colour kLabel{231, 198, 127}, kGood{124, 232, 106};

void addPerson(Board& board, const Value& hero) {
    const Size size = board.size();
    const auto middle = [&](std::unique_ptr<Node> part, float fromTop) {
        Node* made = board.node().add(std::move(part));
        made->setAnchor({0.5f, 0.5f});
        made->setPosition({size.w / 2, size.h - fromTop});
        return made;
    };
    middle(heroPlate(hero), 34)->setZ(1);
    auto* figure = board.add<UnitFigure>(Unit::Hero, hero, UnitOptions{.scale = 0.7f});
    figure->setAnchor({0.5f, 0});
    figure->setPosition({size.w / 2, size.h - 282});
    const auto strike = [figure] { figure->play("attack", false); };
    figure->run(forever(seq(wait(2.4), call(strike), wait(0.8), call([figure] { figure->play("stand"); }))));

    middle(qvdisplay::createStarNode(static_cast<int>(hero["star"].whole())), 272);
    middle(powerPlate(hero["t_atk"], hero["level"]), 304);

    const Value rows = sample("attributes");
    float y = 332;
    for (std::size_t i = 0; i < rows.size(); ++i, y += 25) {
        const Value row = rows.at(i);
        board.put({20, y}, std::make_unique<Sprite>(row["ico"].text()))->setScale(0.8f);
        board.put({52, y}, qvdisplay::newLabel2(row["title"], 17, kLabel));
        auto* value = board.put({190, y}, qvdisplay::newLabel2(row["value"], 17));
        value->setAnchor({1, 1});
        board.put({204, y}, qvdisplay::newLabel2("+" + row["more"].text(), 17, kGood));
    }
}

void addTraining(Board& board) {
    board.put({24, 18}, qvdisplay::newLabel2("Lv", 24, kLabel));
    board.put({56, 18}, qvdisplay::newLabel2("32/60", 24));
    board.put({136, 18}, qvdisplay::newLabel2("+3", 24, kGood));
    auto* limit = board.put({board.size().w - 24, 22}, qvdisplay::newLabel2("本级可升至60级", 18, kLabel));
    limit->setAnchor({1, 1});

    auto* experience = board.put<Progress>({22, 58}, "home/upgrade_bg_0.png", "home/upgrade_bg_1.png");
    experience->setScale((board.size().w - 44) / experience->size().w, 1);
    experience->progressToActionMethod(1, 69);
    auto* told = board.put({board.size().w / 2, 58}, qvdisplay::newLabel2("EXP 12,480/18,600", 15));
    told->setAnchor({0.5f, 1});

    board.put({24, 92}, qvdisplay::newLabel2("点击选择经验药水", 18, kLabel));
    Board shelf = board.panel({18, 124}, {board.size().w - 36, 250});
    const Value potions = sample("potions");
    for (std::size_t i = 0; i < potions.size(); ++i) {
        const Vec2 at{38 + static_cast<float>(i % 3) * 172, 10 + static_cast<float>(i / 3) * 120};
        auto* face = shelf.put(at, createFaceButtonWithName(potions.at(i), {.noTips = true}));
        face->setScale(0.94f);
    }
    board.put({22, 388}, qvdisplay::newLabel2("拥有", 18, kLabel));
    board.put<TitleAtt>({74, 384}, "home/ico_money_1.png", 1234567.0);
    board.put({278, 388}, qvdisplay::newLabel2("消耗", 18, kLabel));
    board.put<TitleAtt>({330, 384}, "home/ico_money_1.png", 38600.0);
    const auto button = [&](float x, Look look, const char* text) {
        auto* made = board.add<qvButton>(
            Vec2{x, 34},
            ButtonOptions{
                .look = look, .isScale9 = true, .scale9Rect = {16, 16, 74, 15}, .scale9Size = {156, 52}, .text = text});
        return made;
    };
    button(170, Look::Go, "自动选择");
    button(390, Look::Main, "升 级")->showRedDot(1, {.offset = {-6, -6}});
}

const Page page(2, "英 雄", [](Board& board) {
    const Value hero = sample("hero");
    Board person(*board.put({8, 4}, qvdisplay::createScale9Back10({290, 492})));
    addPerson(person, hero);
    Board training(*board.put({306, 4}, qvdisplay::createScale9Back10({586, 492})));
    addTraining(training);
});

}  // namespace
}  // namespace qv::gallery
