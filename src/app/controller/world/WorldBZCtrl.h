// "编兵": the army of a march. Two generals, the soldiers whom each takes along, what the army is worth and how long it
// will be under way. The server judges it when it is sent.
#pragma once

#include <array>
#include <functional>

#include "app/navigation/PopCtrl.h"
#include "app/world/MarchTeam.h"

namespace qv {

class Label;
class List;
class Progress;
class qvButton;

class WorldBZCtrl : public PopCtrl {
public:
    // `target`: what the server said of the march: its `type`, the place `id` and what both need.
    // `sent` gets the answer once the army is on its way.
    explicit WorldBZCtrl(const Value& target, std::function<void(const Value& reply)> sent = {});
    Node* getTaskButton(int step, const Value& task) override;

private:
    struct HeroCell {
        Node *box = nullptr, *face = nullptr, *frame = nullptr;
        Label *name = nullptr, *led = nullptr, *command = nullptr;
        Progress* bar = nullptr;
        Label* share = nullptr;  // of his command
    };
    struct InfoRow {
        const char* title;
        std::function<std::string()> value;
        std::string picture{};
        Label* label = nullptr;
    };

    void addLessonView();
    void addHeroCells(Node& content);
    void addSoldiers(Node& content);
    void addInfo(Node& content);
    void addButtons(Node& content);

    void select(int slot);
    void chooseHero(int slot);
    void quickOrClear();
    void askTeam(std::string_view path, const Value& parm, std::function<void()> taken = {});
    void setReady(bool);
    void clear(int slot);
    bool setsOut();  // as it stands: nothing changes any more
    void fillSoldier(Node& cell, std::size_t row);
    void showCount(Node& cell, const Value& soldier);
    void changeCount(Node& cell, std::size_t row, int count);
    void refresh();      // everything
    void refreshInfo();  // the sums
    void refreshHero(int slot);
    void showSkills();
    void askMassTime();          // how long others may join
    Value mostSoldiers() const;  // whom he may send; absent: as many as he likes
    std::string marchTime() const;
    int type() const { return target_["type"].integer(); }
    void send();

    Value target_;
    std::function<void(const Value&)> sent_;
    MarchTeam team_;
    std::array<HeroCell, MarchTeam::kSlots> cells_{};
    std::vector<InfoRow> rows_{};
    int chosen_ = 0, armyOption_ = 1;
    int wish_ = 0;  // the newest one for his generals: only its answer counts
    Value massTime_{};
    List* soldiers_ = nullptr;
    Label *soldiersTitle_ = nullptr, *time_ = nullptr;
    Node *content_ = nullptr, *skills_ = nullptr, *clock_ = nullptr;
    qvButton *quick_ = nullptr, *confirm_ = nullptr;
};

}  // namespace qv
