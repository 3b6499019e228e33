#include "app/controller/guild/GuildParts.h"

#include "app/message/qvTipManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "base/TextTools.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/list/List.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

// No links or pictures.
std::string onlyColours(const std::string& text) {
    const std::string bracket = RichText::plain("[");
    std::string shown = RichText::plain(text);
    for (const std::string tag : {"color=", "/color]"}) shown = replaceAll(shown, bracket + tag, "[" + tag);
    return shown;
}

}  // namespace

TextField* addField(Node& parent, Vec2 middle, Size size, TextFieldOptions options) {
    ButtonOptions look = fieldLook(size, gameSys::fontSize20);
    look.swallowTouches = false;  // from a field in a list the list can be dragged
    return parent.add<TextField>(middle, std::move(look), std::move(options));
}

void onGuildNews(Scope& scope, std::function<void()> changed) {
    const auto heard = [changed = std::move(changed), last = USER_DATA["guild_news"].num()](const Value&) mutable {
        const double now = USER_DATA["guild_news"].num();
        if (std::exchange(last, now) != now) changed();
    };
    scope.on(eventSys::NAME_USERDATA, heard, Hear::WhileShown);
}

std::unique_ptr<Label> guildNameLabel(const Value& name, float width) {
    const std::string line = oneLine(name.text());
    auto label = qvdisplay::newLabel2(line, gameSys::fontSize20);
    if (label->size().w <= width) return label;
    label = qvdisplay::newLabel2(line, gameSys::fontSize16);
    label->setBox({width, 0});
    return label;
}

bool hasRight(const Value& rights, int right) {
    for (const Value& held : rights.rows())
        if (held.is(right)) return true;
    return false;
}

std::unique_ptr<QVRichText> personName(const Value& person, float size) {
    const Value face = person["face"].present() ? person["face"] : person;
    return qvdisplay::newRichText(
        {}, onlyColours(oneLine(person["nickname"].text())),
        {.size = size, .color = qvdisplay::nickNameColor(face["sort"].integer())});
}

Node* addPerson(Node& cell, int column, const Value& record, List& list, PersonOptions options) {
    const float middle = cell.size().w / 2 + (column == 0 ? -0.5f : 0.5f) * (kPersonTile.w + 8);
    Node* tile = place(cell, qvdisplay::create9Png(options.back, {8, 8}, kPersonTile), {middle, cell.size().h / 2});
    if (options.tapped)
        tile->add<qvButton>(
            Vec2{kPersonTile.w / 2, kPersonTile.h / 2},
            ButtonOptions{
                .size = kPersonTile, .swallowTouches = false, .boxNode = &list, .clickCallback = options.tapped});
    const Value face = record["face"].present() ? record["face"] : record;
    place<FaceButton>(
        *tile, {62, kPersonTile.h / 2}, kByMiddle, face, FaceOptions{.noTips = true, .touchStatus = false});
    fit(*place(*tile, personName(record, gameSys::fontSize20), {120, 92}, kByLeft), options.nameRoom);
    place<Sprite>(*tile, {120, 28}, kByLeft, "home/ico_zhan.png")->setScale(0.5f);
    fit(*place(*tile, qvdisplay::newLabel2(record["t_atk"], gameSys::fontSize18), {148, 28}, kByLeft),
        options.nameRoom - 28);
    return tile;
}

void followIntoGuild(Node& screen) {
    screen.scope().on(eventSys::NAME_USERDATA, [&screen](const Value&) { enterIfMember(screen); });
}

void enterIfMember(const Node& screen) {
    if (USER_DATA["gid"].num() > 0 && isOnTop(screen)) gqvSceneManager().replaceSceneWithName("UnionScene");
}

void showWords(const Node& beside, const std::vector<std::string>& lines) {
    constexpr float kWidth = 480, kText = 440;
    Column column(kWidth);
    column.skip(18);
    for (const std::string& line : lines) {
        auto text = qvdisplay::newLabel2(line, gameSys::fontSize18);
        text->setBox({kText, 0});
        column.add(std::move(text), AlignX::Middle);
        column.skip(12);
    }
    column.skip(6);
    auto words = column.finish();
    auto box = qvdisplay::scale9BgCustom("home/ver1_frame_0.png", {}, {16, 16, 6, 6}, words->size());
    box->adopt(std::move(words));
    gqvTipManager().showBox(beside, std::move(box));
}

}  // namespace qv
