#include "app/parts/letter/EmailDetail.h"

#include <algorithm>

#include "app/parts/letter/EmailBlocks.h"

namespace qv {

namespace {

struct Kind {
    int type;
    void (*add)(const EmailBlock&);
};
constexpr Kind emailViews[] = {
    {1, createWorldInfoView},       {2, createWorldResView},  {3, createWarInfoView},
    {4, createTitleAndContentView}, {5, createUnionJoinView}, {6, createSendEmailView},
    {7, createAwardView},           {9, createTextView},      {10, createWorldContentView},
    {11, createBossBlood},          {12, createWarAramyInfo}, {13, createUnionBossAward},
    {14, createWarAramyInfo2},      {15, createAramyNumInfo}, {16, createUnionDonationAward},
};

constexpr float kEdge = 15, kTop = 20, kBetween = 40;
constexpr int kTaken = 2;

}  // namespace

EmailDetail::EmailDetail(const Value& blocks, Size size, const Value& info) : ScrollView(size) {
    Column column(size.w - 2 * kEdge);
    column.skip(kTop);
    for (const Value& block : blocks.rows()) {
        const auto* kind = std::find_if(std::begin(emailViews), std::end(emailViews), [&](const Kind& each) {
            return block["type"].is(each.type);
        });
        if (kind == std::end(emailViews)) continue;
        kind->add({column, block, info["award_status"].is(kTaken)});
        column.skip(kBetween);
    }
    auto all = column.finish(size.h);
    all->setPosition({kEdge, 0});
    setInnerSize({size.w, all->size().h}, true);
    inner().add(std::move(all));
}

}  // namespace qv
