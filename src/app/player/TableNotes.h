// What the client itself notes in the tables of the player's data. All else in them comes with the server's answers
// (server/ReplyTables.cpp); screens only read.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv::tables {

void loggedIn(const Value& account);
void chooseServer(const Value& server);

void openChapter(const Value& chapter);  // of the campaign; empty: he has left it
void keepPrize(const Value& result);     // that a battle has won
bool takePrize();                        // true once, where it is shown

void beginBattle(const Value& record, const Value& story);
void storyTold();
void levelUpSeen();
void taskSeen(int where);  // first in the city or elsewhere
void taskPointedAt();      // once is enough
void worldTaskPointedAt();
void setGuideNull();  // no lesson is on any more
void queuesSeen();
void loginAwardWaits();                // its time is over
void keepRallies(const Value& kinds);  // that the world knows

Value messagesOf(const std::string& channel);
void keepMessages(const std::string& channel, const Value& messages);  // absent: forget them

}  // namespace qv::tables
