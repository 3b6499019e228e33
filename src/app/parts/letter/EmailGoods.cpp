// What letters bring and reports count.
#include <algorithm>

#include "app/parts/letter/EmailBlocks.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/WarInfo.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kBelowTitle = 20;

// Things in rows of the same height, few of them in the middle.
struct Shelf {
    std::size_t columns;
    float between, height;
};

void addThings(
    Column& column, const Value& things, Shelf shelf, const std::function<std::unique_ptr<Node>(const Value&)>& make) {
    for (std::size_t first = 0; first < things.size(); first += shelf.columns) {
        auto row = std::make_unique<Node>();
        row->setSize({column.width(), shelf.height});
        const auto inFirstRow = static_cast<float>(std::min(things.size(), shelf.columns));
        for (std::size_t i = first; i < std::min(things.size(), first + shelf.columns); ++i) {
            const float x = column.width() / 2 + (static_cast<float>(i - first) - (inFirstRow - 1) / 2) * shelf.between;
            place(*row, make(things.at(i)), {x, shelf.height / 2});
        }
        column.add(std::move(row));
    }
}

}  // namespace

void addCollected(Node& face) {
    auto* stamp = place<Sprite>(face, {face.size().w / 2, face.size().h / 2}, kByMiddle, "home/ac_get_1.png");
    stamp->setZ(10);
}

void createWorldResView(const EmailBlock& block) {
    createTitleView(block);
    block.column.skip(kBelowTitle);
    block.column.add(createWorldMoneyBar(block.data["content"], block.column.width()));
}

void createAwardView(const EmailBlock& block) {
    constexpr Shelf kShelf{4, 120, 130};
    constexpr float kName = 112;  // room for a name
    createTitleView(block);
    block.column.skip(kBelowTitle);
    addThings(block.column, block.data["content"], kShelf, [&](const Value& award) {
        auto cell = std::make_unique<Node>();
        cell->setSize({kName, kShelf.height});
        auto* face = place<FaceButton>(*cell, {kName / 2, kShelf.height}, kByTop, award);
        if (block.collected) addCollected(*face);
        auto name = qvdisplay::createNicknameLabel(award["sort"].integer(), award["name"], fontSize16);
        fit(*place(*cell, std::move(name), {kName / 2, (kShelf.height - face->size().h) / 2}), kName);
        return cell;
    });
}

void createUnionBossAward(const EmailBlock& block) {
    constexpr Shelf kShelf{3, 152, 65};
    constexpr float kFace = 60, kTexts = kFace + 6;
    createTitleView(block);
    block.column.skip(kBelowTitle);
    const Value groups = block.data["content"];
    for (const Value& group : groups.rows()) {
        createTitle2({block.column, Value{{"title", group["ftitle"]}}});
        block.column.skip(10);
        addThings(block.column, group["content"], kShelf, [&](const Value& thing) {
            auto cell = std::make_unique<Node>();
            cell->setSize({kShelf.between, kShelf.height});
            auto* face = place<FaceButton>(*cell, {0, kShelf.height / 2}, kByLeft, thing);
            face->setNumVisibleMethod(false);
            if (block.collected) addCollected(*face);
            face->setScale(kFace / face->size().w);
            fit(*place(*cell, qvdisplay::newLabel2(thing["name"], fontSize16), {kTexts, 46}, kByLeft),
                kShelf.between - kTexts - 8);
            place(
                *cell, qvdisplay::newLabel2("x" + thing["num"].text("0"), fontSize16, yellowColor), {kTexts, 20},
                kByLeft);
            return cell;
        });
    }
}

void createUnionDonationAward(const EmailBlock& block) {
    constexpr float kHeight = 45, kThing = 40;
    createTitleView(block);
    block.column.skip(kBelowTitle);
    const Value groups = block.data["content"];
    for (const Value& group : groups.rows()) {
        const float width = block.column.width();
        block.column.add(qvdisplay::newRichText({width, 0}, group["ftitle"].text(), {.size = fontSize18}));
        const Value things = group["list"];
        auto row = std::make_unique<Node>();
        row->setSize({width, kHeight});
        for (std::size_t i = 0; i < things.size(); ++i) {
            const Value thing = things.at(i);
            const Vec2 at{static_cast<float>(i) * width / 4, kHeight / 2};
            const bool isThing = thing["attr"].present();
            if (isThing) {
                auto* face = place<FaceButton>(*row, at, kByLeft, thing, FaceOptions{.noTips = true, .noBox = true});
                face->setNumVisibleMethod(false);
                face->setScale(kThing / face->size().w);
            } else {
                place<Sprite>(*row, at, kByLeft, "home/ico_money_" + thing["ico"].text() + ".png")->setScale(0.7f);
            }
            const Value number = isThing ? Value(qvdisplay::formatNumber(thing["num"])) : thing["num"];
            place(*row, qvdisplay::newLabel2(number, fontSize18), at + Vec2{45, 0}, kByLeft);
        }
        block.column.add(std::move(row));
    }
}

}  // namespace qv
