#include "app/controller/bag/BagCtrl.h"

#include <algorithm>

#include "app/guide/Guide.h"
#include "app/parts/RedDots.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/bag.h"
#include "constant/taskSys.h"
#include "kit/qvTab.h"

namespace qv {

namespace {

struct Kind {
    const char* name;
    int type;
    std::string_view reminder{};
};

constexpr Kind kKinds[] = {
    {"装 备", faceKind::kEquip},
    {"宝 石", faceKind::kStone},
    {"道 具", faceKind::kGoods},
    {"图 纸", faceKind::kItemImage, gameSys::kREDDOT_BAG_EQUIP},
    {"材 料", faceKind::kMaterial},
    {"英雄碎片", faceKind::kFragment, gameSys::kREDDOT_BGA_HERO},
    {"宝 箱", faceKind::kChest, gameSys::kREDDOT_BOX},
    {"神 器", faceKind::kEquipMaster}};

std::vector<std::string> names() {
    std::vector<std::string> names;
    for (const Kind& kind : kKinds) names.push_back(I18N(kind.name));
    return names;
}

}  // namespace

BagCtrl::BagCtrl(int tab)
    : BagContentCtrl(
          serverApi::bag_list, {},
          {.title = I18N("背 包"),
           .tabs = {
               .textArray = names(),
               .callback =
                   [this](int tab, bool) {
                       show(Value{{"type", kKinds[tab - 1].type}});
                   },
               .defaultTag = tab,
               .spaceY = 8}}) {}

int BagCtrl::tabOf(const Value& type) {
    const auto kind = std::ranges::find(kKinds, type.integer(faceKind::kEquip), &Kind::type);
    return kind == std::end(kKinds) ? 1 : static_cast<int>(kind - std::begin(kKinds)) + 1;
}

void BagCtrl::onQVEnter() {
    BagContentCtrl::onQVEnter();
    std::vector<Reminder> reminders;
    for (std::size_t i = 0; i < std::size(kKinds); ++i)
        if (!kKinds[i].reminder.empty())
            reminders.push_back({window().tabs->getButtonArray()[i], kKinds[i].reminder, {.offset = {-14, -8}}});
    bindRedDots(scope(), reminders);
}

Node* BagCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::BagContentCtrl_SELTYEP_ID && step != kTab) return BagContentCtrl::getTaskButton(step, task);
    const qvTab* tabs = window().tabs;
    const int wanted = tabOf(step == kTab ? Value(faceKind::kItemImage) : task["type"]);
    if (!tabs || tabs->index() == wanted) return nullptr;  // he is there already
    return tabs->getButtonArray()[static_cast<std::size_t>(wanted - 1)];
}

}  // namespace qv
