// Offices that heroes hold.
#pragma once

#include "practice/server/Gains.h"

namespace qv {

// An office of data/posts.json: of the "council" or the "wall", counted from 1.
struct Post {
    std::string hall;
    int number = 0;
    Value kind{};  // its row of the data; absent: there is none
};
Post postOf(const std::string& hall, const Value& number);
Value holderOf(const Value& lord, const Post&);                                       // the hero in office
std::string officeOf(const Value& lord, const std::string& hall, const Value& hero);  // empty: he holds none there
std::string officeOf(const Value& lord, const Value& hero);                           // in either hall
double holderGives(const Value& lord, const Post&);                                   // the share that he adds
double officeGives(const Post&, int quality);                                         // or any hero of this quality

void postsGive(const Value& lord, const AddGain&);

}  // namespace qv
