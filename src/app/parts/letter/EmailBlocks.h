// The kinds of blocks of which letters and reports consist. Each adds its parts below what the column holds already.
#pragma once

#include "base/Value.h"
#include "kit/list/Column.h"

namespace qv {

struct EmailBlock {
    Column& column;
    const Value& data;
    bool collected = false;  // what the letter brought was taken
};

void createTitleView(const EmailBlock&);  // the heading of most blocks, between two ornaments
void createTitle2(const EmailBlock&);     // on a plate
void addCollected(Node& face);            // the stamp on what was taken

// Words
void createTitleAndContentView(const EmailBlock&);
void createTextView(const EmailBlock&);
void createWorldContentView(const EmailBlock&);
void createUnionJoinView(const EmailBlock&);
void createSendEmailView(const EmailBlock&);

// Goods
void createWorldResView(const EmailBlock&);
void createAwardView(const EmailBlock&);
void createUnionBossAward(const EmailBlock&);
void createUnionDonationAward(const EmailBlock&);

// War
void createWorldInfoView(const EmailBlock&);
void createWarInfoView(const EmailBlock&);
void createBossBlood(const EmailBlock&);
void createWarAramyInfo(const EmailBlock&);
void createWarAramyInfo2(const EmailBlock&);
void createAramyNumInfo(const EmailBlock&);

}  // namespace qv
