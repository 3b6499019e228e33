// The stages of the campaign, how hard they are, and how far a lord has come. data/campaign.json holds the names.
#pragma once

#include <string>
#include <vector>

#include "practice/server/army/Battles.h"

namespace qv {

inline constexpr int kStages = 8, kStars = 3;  // of a chapter, of a stage
inline constexpr int kTriesADay = 3;           // of an elite stage

// Normal stages are numbered chapter × 100 + place, elite ones likewise with chapters from 101 on.
struct CampaignStage {
    int id = 0, chapter = 0, place = 0;
    bool elite = false;
    Value about{};  // the chapter; absent: there is no such stage
    int later = 0;  // by so many stages its people have kept up with the lord

    std::string name() const;
    int number() const;  // in order of difficulty, from 1 on
};

Value chapterOf(int id);
CampaignStage stageOf(int id);
// Elite ones are harder, and give more, for whoever comes back later.
CampaignStage stageFor(const Value& lord, int id);
std::string lossesAt(int stage);  // the deed that counts them
int starsOf(const Value& lord, int stage);
int starsOfChapter(const Value& lord, int chapter);
int keyTo(const CampaignStage&);  // the stage that must be won before; 0: none
bool isOpen(const Value& lord, const CampaignStage&);
bool isPassed(const Value& lord, int chapter);

int staminaFor(const CampaignStage&);
std::string triesDeed(int stage);  // counts the fights for an elite one
int triesLeft(const Value& lord, int stage, double now);
// A hero who has only waited for its first victory; absent: nobody.
Value whoJoins(const Value& lord, const CampaignStage&);

int leaderOf(const CampaignStage&);  // the hero who is shown for it

inline constexpr int kOrders = 6;  // in which the rows of a formation can stand
// Levels that they are ahead or behind, and the order of their rows.
std::vector<Fighter> foesOf(const CampaignStage&, int shift = 0, int order = 0);
// As scouts have set them (Scouts.h). Each defeat there after the first one finds them a level lower.
std::vector<Fighter> foesFor(const Value& lord, const CampaignStage&);
int fieldOf(const CampaignStage&);  // the battlefield's picture
int goldOf(const CampaignStage&);
int experienceOf(const CampaignStage&);
Value potionOf(const CampaignStage&);  // what heroes can drink of its spoils
Value spoilsOf(const CampaignStage&);  // what may drop, with its chance in a hundred
int spoilsAtOnce(const CampaignStage&);

}  // namespace qv
