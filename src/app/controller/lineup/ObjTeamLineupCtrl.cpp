#include "app/controller/lineup/ObjTeamLineupCtrl.h"

#include "app/controller/lineup/FormationParts.h"
#include "app/controller/lineup/FormationView.h"
#include "app/message/qvTipManager.h"
#include "app/parts/Battles.h"
#include "constant/I18N.h"
#include "constant/serverApi/arena.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/fight.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{860, 520}, kHead{840, 110}, kBoard{840, 386};

}  // namespace

ObjTeamLineupCtrl::ObjTeamLineupCtrl(const Value& rival)
    : PopCtrl("ObjTeamLineupCtrl", {.size = kWindow}),
      canFight_(rival["fight"].num() == 1),
      content_(setBackGroundType(2, {.title = I18N("阵容详情"), .inner = 3}).content),
      head_(place(*content_, qvdisplay::createScale9Back2(kHead), {kWindow.w / 2, kWindow.h + 3}, kByTop)),
      board_(place(*content_, formationGround(kBoard), {kWindow.w / 2, 23}, kByBottom)) {
    ask(serverApi::arena_team, {{"id", rival["id"]}, {"uid", rival["uid"]}}, [this](const Value& data) {
        showLord(data);
        showTeam(data);
    });
}

void ObjTeamLineupCtrl::showLord(const Value& data) {
    constexpr float kUpper = 80, kLower = 32, kFirst = 124, kSecond = 400, kFight = kHead.w - 180;
    const Value lord = data["userdata"], arena = data["arena_data"];
    place<FaceButton>(*head_, {62, kHead.h / 2}, kByMiddle, lord, FaceOptions{.noTips = true});
    fit(*place(
            *head_, qvdisplay::createNicknameLabel(lord["sort"].integer(), lord["nickname"], gameSys::fontSize22),
            {kFirst, kUpper}, kByLeft),
        kSecond - kFirst - 20);
    const auto pair = [this](const char* title, const Value& value, Vec2 at, Colour colour) {
        const Node* label =
            place(*head_, qvdisplay::newLabel2(I18N(title), gameSys::fontSize18, gameSys::darkColor), at, kByLeft);
        const float x = at.x + label->size().w + 10;
        fit(*place(*head_, qvdisplay::newLabel2(value, gameSys::fontSize18, colour), {x, at.y}, kByLeft), kFight - x);
    };
    auto* attack = place<AttackPlate>(*head_, {kFirst + 12, kLower}, kByLeft);
    attack->setScale(0.85f);
    attack->show(lord["t_atk"].num());
    pair("当前排名", arena["my_rank"], {kSecond, kUpper + 8}, gameSys::yellowColor);
    pair("当前积分", arena["rank_score"], {kSecond, kHead.h / 2}, gameSys::yellowColor);
    pair("游戏进度", data["game_step"], {kSecond, kLower - 8}, gameSys::whiteColor);
    if (!canFight_) return;
    auto* fight = head_->add<qvButton>(
        Vec2{kHead.w - 100, kHead.h / 2}, ButtonOptions{
                                              .normalPath = "home/btn_bz_1.png",
                                              .text = I18N("挑 战"),
                                              .offset = {16, 0},
                                              .clickCallback = [this, id = data["id"]] {
                                                  askForBattle(*this, serverApi::fight_arena_fight, {{"id", id}});
                                              }});
    place<Sprite>(*fight, {34, fight->size().h / 2}, kByMiddle, "home/ico_zhan.png")->setScale(0.7f);
}

void ObjTeamLineupCtrl::showTeam(const Value& data) {
    auto* formation = place<FormationView>(*board_, {kBoard.w / 2, kBoard.h / 2 - 5}, kByMiddle, Formation::Board);
    formation->setScale(0.65f);
    formation->show(data["team_data"]);
    for (int number = 1; number <= kTeamCells; ++number) {
        Node* hero = formation->cell(number).hero();
        if (!hero) continue;
        const Value who{{"bid", formation->cell(number).record()["bid"]}, {"uid", data["uid"]}};
        const auto tell = [this, who, hero] {
            askToShow(*this, serverApi::card_hero_info, who, [hero](const Value& card) {
                gqvTipManager().showTips(*hero, card, qvTipManager::kHeroEquipTips);
            });
        };
        const Size size = hero->size();
        hero->add<qvButton>(Vec2{size.w / 2, size.h / 2}, ButtonOptions{.size = size, .clickCallback = tell});
    }
}

}  // namespace qv
