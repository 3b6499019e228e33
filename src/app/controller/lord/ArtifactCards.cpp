#include "app/controller/lord/ArtifactCards.h"

#include <algorithm>

#include "app/controller/lord/Heading.h"
#include "app/message/tips/TipParts.h"
#include "app/navigation/BaseCtrl.h"
#include "constant/I18N.h"
#include "constant/serverApi/card.h"
#include "kit/Beside.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using tips::placeFromTop;

namespace {

constexpr float kWidth = 305, kBetween = 20, kTexts = 104, kLine = 27;

const char* lockPicture(const Value& state) { return state.num() == 0 ? "home/open_lock.png" : "home/lock.png"; }

std::unique_ptr<Node> createLines(const Value& lines) {
    constexpr float kHead = 36;
    auto block = tips::block({kWidth, kHead + kLine * static_cast<float>(lines.size())});
    place(*block, heading({kWidth - 20, 30}, I18N("附加属性")), {kWidth / 2, block->size().h - 15});
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Value line = lines.at(i);
        const auto colour = [&](const char* field) { return qvdisplay::hexToRGB(line[field], gameSys::WhiteColor); };
        const float below = kHead + kLine * static_cast<float>(i);
        auto row = std::make_unique<Node>();
        addBeside(*row, tips::text(line["title"], colour("title_color")));
        addBeside(*row, tips::text(line["content"], colour("content_color")), 10);
        fit(*row, kWidth - 36);
        placeFromTop(*block, std::move(row), 24, below + kLine / 2);
    }
    return block;
}

}  // namespace

ArtifactCards::ArtifactCards(
    BaseCtrl& page, const std::vector<ArtifactCard>& cards, float middle, std::function<void()> closed)
    : page_(page), closed_(std::move(closed)) {
    setSize(page.size());
    onTouch({.swallow = false, .began = [this](const Touch&) {
                 close();
                 return false;
             }});
    const auto count = static_cast<float>(cards.size());
    float x = middle - (count * kWidth + (count - 1) * kBetween) / 2, height = 0;
    std::vector<std::unique_ptr<Node>> made;
    for (const ArtifactCard& card : cards) {
        made.push_back(createCard(card));
        height = std::max(height, made.back()->size().h);
    }
    for (auto& card : made) {
        place(*this, std::move(card), {x, (size().h + height) / 2}, kByTopLeft);
        x += kWidth + kBetween;
    }
}

void ArtifactCards::close() {
    if (removed()) return;
    remove();
    closed_();
}

std::unique_ptr<Node> ArtifactCards::createCard(const ArtifactCard& card) {
    Column column(kWidth);
    column.add(createHead(card));
    column.add(tips::line(kWidth - 20), AlignX::Middle);
    column.skip(8);
    if (const Value lines = card.artifact["base"]; lines.size() > 0) column.add(createLines(lines));
    if (!card.buttons.empty()) column.add(createButtons(card.buttons));
    column.skip(8);
    return tips::framed(column);
}

std::unique_ptr<Node> ArtifactCards::createHead(const ArtifactCard& card) {
    const Value artifact = card.artifact;
    auto head = tips::block({kWidth, 116});
    auto face = std::make_unique<FaceButton>(artifact, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->setScale(0.9f);
    placeFromTop(*head, std::move(face), 10, 12);
    constexpr float kLock = 52;  // at the right edge
    auto worn = qvdisplay::newLabel2(card.worn ? I18N("(已装备)") : "", gameSys::fontSize14, gameSys::greenColor);
    auto name = qvdisplay::createNicknameLabel(artifact["sort"].integer(), artifact["name"], gameSys::fontSize18);
    const float room = kWidth - kTexts - worn->size().w - 12;  // above the lock
    fit(*name, room);
    const float end = kTexts + std::min(name->size().w, room);
    placeFromTop(*head, std::move(name), kTexts, 12);
    placeFromTop(*head, std::move(worn), end + 4, 15);
    const auto* title = placeFromTop(*head, tips::text(I18N("主属性"), gameSys::darkColor), kTexts, 44);
    const auto rich = [&](const char* field, float left, float below) {
        auto text = qvdisplay::newRichText({}, artifact[field], {.size = gameSys::fontSize18});
        fit(*text, kWidth - kLock - left);
        placeFromTop(*head, std::move(text), left, below);
    };
    rich("main_attr_max", kTexts + title->size().w + 6, 44);
    rich("main_attr", kTexts, 74);
    addLock(*head, artifact);
    return head;
}

void ArtifactCards::addLock(Node& head, Value artifact) {
    const auto turn = [this, artifact](qvButton& lock) {
        const auto turned = [lock = Weak(&lock), artifact](const Value& data) mutable {
            const Value state = data["is_lock"];
            if (data["bid"].sameText(artifact["bid"])) artifact.set("is_lock", state);
            if (!lock) return;
            lock.get()->setNormalTexture(lockPicture(state));
            lock.get()->setData(state);
        };
        page_.act(
            serverApi::card_do_lock_equip_master, Value{{"bid", artifact["bid"]}, {"type", lock.getData().num()}},
            turned);
    };
    head.add<qvButton>(
            Vec2{kWidth - 30, 40},
            ButtonOptions{.normalPath = lockPicture(artifact["is_lock"]), .scale = 0.7f, .clickCallback = turn})
        ->setData(artifact["is_lock"]);
}

std::unique_ptr<Node> ArtifactCards::createButtons(const std::vector<ArtifactCard::Button>& buttons) {
    auto row = tips::block({kWidth, 60});
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const float share = buttons.size() == 1 ? 0.5f : i == 0 ? 0.25f : 0.75f;
        auto* button = row->add<qvButton>(
            Vec2{kWidth * share, 26}, ButtonOptions{
                                          .look = i == 0 ? Look::Main : Look::Quiet,
                                          .text = buttons[i].text,
                                          .clickCallback = [this, press = buttons[i].press] {
                                              close();
                                              press();
                                          }});
        if (buttons[i].dotted) button->showRedDot(1, {.scale = 0.75f});
    }
    return row;
}

}  // namespace qv
