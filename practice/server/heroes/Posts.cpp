#include "practice/server/heroes/Posts.h"

#include "practice/server/Data.h"
#include "practice/server/heroes/Heroes.h"

namespace qv {

Post postOf(const std::string& hall, const Value& number) {
    const int place = number.integer();
    return {hall, place, practiceData("posts")[hall]["posts"].at(place - 1)};
}

Value holderOf(const Value& lord, const Post& post) {
    return findHero(lord, lord["posts"][post.hall][std::to_string(post.number)]);
}

std::string officeOf(const Value& lord, const std::string& hall, const Value& hero) {
    for (int i = 1; i <= static_cast<int>(practiceData("posts")[hall]["posts"].size()); ++i)
        if (const Post post = postOf(hall, i); holderOf(lord, post).same(hero)) return post.kind["name"].text();
    return {};
}

std::string officeOf(const Value& lord, const Value& hero) {
    const std::string office = officeOf(lord, "council", hero);
    return office.empty() ? officeOf(lord, "wall", hero) : office;
}

double holderGives(const Value& lord, const Post& post) {
    const Value holder = holderOf(lord, post);
    if (!holder.present()) return 0;
    return officeGives(post, heroKind(holder["cid"].integer()).quality);
}

double officeGives(const Post& post, int quality) { return post.kind["percent"].num() * (quality + 1) / 100; }

void postsGive(const Value& lord, const AddGain& add) {
    for (const std::string& hall : lord["posts"].keys())
        for (const std::string& number : lord["posts"][hall].keys())
            if (const Post post = postOf(hall, number); holderOf(lord, post).present())
                add(post.kind["gain"], holderGives(lord, post));
}

}  // namespace qv
