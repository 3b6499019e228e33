#include "kit/face/FacePictures.h"

namespace qv {

namespace {

struct Name {
    int kind;
    const char *beginning, *end;
};

constexpr Name kNames[] = {
    {1, "card_1_", "_face.png"},
    {2, "card_2_", "_face.png"},
    {3, "cardEquip/card_3_", ".png"},
    {4, "cardStone/card_4_", ".png"},
    {5, "cardRole/cardLz/lz_", "_face.png"},
    {7, "cardEquipMaster/card_7_", ".png"},
    {9, "cardItem/card_9_", ".png"},
    {20, "cardSkill/card_20_", ".png"},
    {23, "cardEquip/card_3_", ".png"},
    {30, "book/book_", ".png"},
    {99, "cardOther/card_99_", "_face.png"},
    {100, "cardOther/card_100_", "_face.png"},
    {102, "cardTec/card_102_", "_face.png"},
    {106, "cardOther/card_106_", "_face.png"},
    {108, "cardOther/card_108_", "_face.png"},
    {999, "cardComm/card_999_", ".png"}};

std::string pictureId(const Value& record) {
    const Value ico = record["ico"];
    return (ico.present() ? ico : record["cid"]).text();
}

}  // namespace

std::string getCardPathByType(int kind, const Value& record) {
    for (const Name& name : kNames)
        if (name.kind == kind) return name.beginning + pictureId(record) + name.end;
    return {};
}

std::string getCardPathBy999(const Value& id) { return getCardPathByType(999, Value{{"ico", id}}); }

FaceFrames faceFrames(int kind, const Value& record, bool circle) {
    const std::string quality = record["sort"].text("0");
    FaceFrames frames{"cardBg/card_face_bg_" + quality + ".png", "cardBg/card_face_bg_" + quality + "_0.png"};
    if (kind == faceKind::kEquipMaster) {
        frames.back = "cardBg/master_face_bg_" + quality + ".png";
        frames.front = "cardBg/master_face_bg_" + quality + "_0.png";
    } else if (kind == faceKind::kItemImage) {
        frames.back = "cardEquip/card_3_0.png";
    } else if (kind == faceKind::kItem) {
        frames.back = "cardItem/item_face_bg_" + quality + ".png";
    } else if (kind == faceKind::kStone && circle) {
        frames.back = "cardBg/card_face_bg_stone_" + quality + ".png";
    }
    if (circle) frames.front = "cardBg/card_face_bg_stone_0_1.png";
    return frames;
}

}  // namespace qv
