#include "practice/server/campaign/StarBoxes.h"

#include <algorithm>

#include "constant/serverApi/award.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

// Stars of a chapter open three boxes.
constexpr int kBoxStars[] = {8, 16, 24};
Value boxGoods(int chapter, int box) {
    return Value::list(
        {gems(5 * box), Value::list({9501 + std::min(2, box - 1), 2 + chapter / 3}), Value::list({9510, box})});
}

std::string boxKey(int chapter, int box) { return "box " + std::to_string(chapter) + " " + std::to_string(box); }

constexpr const char* kNoChapter = "没有这一章";
bool isChapter(int id, bool elite) { return chapterOf(id).present() && (id > 100) == elite; }

Value boxInfo(Call& call) {
    const int chapter = call.parm["id"].integer(), box = std::clamp(call.parm["aid"].integer(), 1, 3);
    if (!isChapter(chapter, false)) return refuse(kNoChapter);
    return reply(
        {{"award_list", awardFaces(boxGoods(chapter, box))},
         {"star", std::to_string(kBoxStars[box - 1])},
         {"button_status", static_cast<int>(boxOf(call.lord, chapter, box).state())}});
}

Value takeBox(Call& call) {
    const int chapter = call.parm["id"].integer(), box = call.parm["aid"].integer();
    if (!isChapter(chapter, false)) return refuse(kNoChapter);
    if (box < 1 || box > 3) return refuse("没有这只宝箱");
    const Value refusal = claim(call, boxOf(call.lord, chapter, box));
    return refusal.present() ? refusal : reply({{"star_award", boxesOf(call.lord, chapter)}});
}

Value eliteBoxInfo(Call& call) {
    const int chapter = call.parm["id"].integer();
    if (!isChapter(chapter, true)) return refuse(kNoChapter);
    const Claim box = eliteBoxOf(call.lord, chapter);
    return reply({{"award_list", awardFaces(box.goods)}, {"button_status", static_cast<int>(box.state())}});
}

Value takeEliteBox(Call& call) {
    const int chapter = call.parm["id"].integer();
    if (!isChapter(chapter, true)) return refuse(kNoChapter);
    const Value refusal = claim(call, eliteBoxOf(call.lord, chapter));
    if (refusal.present()) return refusal;
    return reply({{"id", chapter}, {"box_ico", 1 + (chapter - 101) % 3}});
}

}  // namespace

Claim boxOf(const Value& lord, int chapter, int box) {
    return {
        lord["campaign"], boxKey(chapter, box), starsOfChapter(lord, chapter) >= kBoxStars[box - 1],
        boxGoods(chapter, box)};
}
Claim eliteBoxOf(const Value& lord, int chapter) {
    return {lord["campaign"], boxKey(chapter, 1), isPassed(lord, chapter), boxGoods(chapter - 95, 3)};
}

Value boxesOf(const Value& lord, int chapter) {
    Value rows = Value::list();
    for (int box = 1; box <= 3; ++box)
        rows.push({{"aid", box}, {"t_star", kBoxStars[box - 1]}, {"status", boxOf(lord, chapter, box).state() + 1}});
    return rows;
}

void starBoxes(Server& server) {
    server.on(serverApi::award_star_award_info, boxInfo);
    server.on(serverApi::award_get_star_award, takeBox);
    server.on(serverApi::award_copy_award_once_info, eliteBoxInfo);
    server.on(serverApi::award_get_copy_award_once, takeEliteBox);
}

}  // namespace qv
