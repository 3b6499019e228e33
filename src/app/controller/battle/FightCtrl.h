// The battle page: two armies on the field, what is left of them above, and the player's few buttons. The line-ups are
// those that FIGHT_DATA held when the page was made.
#pragma once

#include <memory>
#include <optional>

#include "app/controller/battle/FightReport.h"
#include "app/navigation/PageCtrl.h"
#include "battle/FightRecord.h"

namespace qv {

class BattleField;
class Label;

class FightCtrl : public PageCtrl {
public:
    FightCtrl();

    Value getDanmuData() const override;
    void onEnter() override;
    void topCallback() override;
    void freeMemory() override;

private:
    bool covered() const;
    void addButtons();
    void addSkipButton();
    void start();
    void skip();
    void pause();
    void resume();
    void showScrolls(int left);
    void handOver();
    void report(bool won, const Value& data);
    void sendReport();

    std::shared_ptr<const fight::FightRecord> record_;
    BattleField* field_ = nullptr;
    Label* scrolls_ = nullptr;
    Node* pauseView_ = nullptr;
    std::optional<FightReport> report_;  // once the battle is over
    bool skipped_ = false, scrollUsed_ = false;
};

// The set-up of a chat about a stage, for one of the chat's channels.
Value stageChat(int channel, const Value& stage, const Value& type);

// Back to the arena, or to the stage that the battle was about.
void leaveBattle(int stageType);

}  // namespace qv
