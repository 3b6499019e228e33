#include "app/controller/guild/settings/UnionSet.h"

#include <algorithm>
#include <array>

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/WordsBox.h"
#include "app/controller/guild/pop/UnionIconPop.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

enum Right {
    kRename = 1,
    kRenameShort = 2,
    kTitleRight = 3,
    kDisband = 5,
    kJoinRule = 8,
    kWords = 11,
    kLeave = 17,
    kBadge = 20
};

enum SectionNumber { kNameSection = 1, kShortNameSection, kWordsSection, kJoinSection, kTitleSection };
struct Section {
    int right;
    const char *icon, *title;
    float height;  // of its editor
};
constexpr std::array<Section, 5> kSections{{
    {kRename, "home/gh_ico_s3.png", "更改公会名称", 210},
    {kRenameShort, "home/gh_ico_s3.png", "更改公会简称", 210},
    {kWords, "home/gh_ico_s2.png", "更改公会宣言", 335},
    {kJoinRule, "home/gh_ico_s1.png", "更改招募设置", 130},
    {kTitleRight, "home/gh_ico_s3.png", "更改等阶称号", 395},
}};
const Section& sectionOf(int number) { return kSections.at(static_cast<std::size_t>(number - 1)); }

constexpr Size kWindow{840, 500}, kLeft{240, 395}, kRight{560, 470};
constexpr float kHead = 70, kGap = 10;
constexpr int kTitles = 10, kRanks = 5;

}  // namespace

UnionSet::UnionSet(std::function<void(const Value&)> changed)
    : PopCtrl("UnionSet", {.size = kWindow}), changed_(std::move(changed)) {
    content_ = setBackGroundType(2, {.title = I18N("设 置")}).content;
    ask(serverApi::guildinfo, {}, [this](const Value& data) { createView(data); });
}

bool UnionSet::may(int right) const { return hasRight(guild_["show_cont"], right); }

void UnionSet::createView(const Value& guild) {
    guild_ = guild.present() ? guild : Value::record();
    createLeftView();
    createRightView();
}

void UnionSet::createLeftView() {
    Node* board = place(*content_, qvdisplay::createScale9Back2(kLeft), {15, kWindow.h - 15}, kByTopLeft);
    const float middle = kLeft.w / 2;
    place(*board, qvdisplay::newLabel2(I18N("公会微章"), fontSize22, darkColor), {middle, kLeft.h - 32});
    const Value badge = guild_["guild_ico"];
    badge_ = place<UnionLogo>(*board, {middle, 235}, kByMiddle, badge["flag"].integer(1), badge["logo"].integer(1));
    badge_->setScale(1.5f);
    const auto button = [&](Node& panel, Vec2 at, const char* text, Look look, std::function<void()> pressed) {
        panel.add<qvButton>(
            at, ButtonOptions{
                    .look = look,
                    .text = text ? I18N(text) : std::string(),
                    .fontsize = fontSize22,
                    .clickCallback = std::move(pressed)});
    };
    if (may(kBadge)) {
        button(*board, {middle, 110}, "自定义", Look::Main, [this] { chooseBadge(); });
    } else {
        const auto fact = [&](float y, const char* title, const Value& text) {
            place(*board, qvdisplay::newLabel2(I18N(title), fontSize20, darkColor), {32, y}, kByLeft);
            place(*board, guildNameLabel(text, 148), {86, y}, kByLeft);
        };
        fact(128, "公会", guild_["guild_name"]);
        fact(88, "简称", guild_["guild_sname"]);
    }
    button(
        *content_, {15 + middle, 50},
        may(kDisband) ? "解散公会"
        : may(kLeave) ? "退出公会"
                      : nullptr,
        Look::Danger, [this] { act(serverApi::guild_do_quit_guild); });  // the guild's page sees that he is out
}

void UnionSet::createRightView() {
    Node* board = place(*content_, qvdisplay::createScale9Back2(kRight), {kWindow.w - 15, kWindow.h / 2}, kByRight);
    for (std::size_t i = 0; i < kSections.size(); ++i)
        if (may(kSections[i].right)) rows_.push_back({.section = static_cast<int>(i) + 1});
    if (rows_.empty()) return addNoRights(*board);
    list_ = board->add<List>(
        Size{kRight.w - 20, kRight.h - 16},
        Rows{
            .fill = [this](Node& cell, std::size_t row) { fill(cell, rows_[row]); },
            .tapped = [this](std::size_t row) { toggle(row); },
            .heightOf =
                [this](std::size_t row) { return rows_[row].editor ? sectionOf(rows_[row].section).height : kHead; }});
    list_->setPosition({10, 8});
    list_->show(rows_.size());
}

void UnionSet::addNoRights(Node& board) {
    place(
        board, qvdisplay::newLabel2(I18N("公会等阶过低,没有任何权限"), fontSize22), {kRight.w / 2, kRight.h / 2 + 30});
    board.add<qvButton>(
        Vec2{kRight.w / 2, kRight.h / 2 - 40},
        ButtonOptions{.text = I18N("查看权限"), .fontsize = fontSize22, .clickCallback = [this] {
                          askToShow(*this, serverApi::guild_get_guild_authority_table, {}, [](const Value& data) {
                              pushScreen("UnionLevelChmodList", data);
                          });
                      }});
}

void UnionSet::toggle(std::size_t row) {
    const auto [section, editor] = rows_[row];
    if (editor) return;
    const auto below = rows_.begin() + static_cast<std::ptrdiff_t>(row) + 1;
    if (below != rows_.end() && below->editor) {
        rows_.erase(below);
        std::erase_if(drafts_, [section = section](const auto& draft) {
            return draft.first == section || (section == kTitleSection && draft.first >= kTitles);
        });
        return list_->refresh(rows_.size());
    }
    rows_.insert(below, {.section = section, .editor = true});
    list_->refresh(rows_.size());
    list_->reveal(row, 1);
}

void UnionSet::fill(Node& cell, const Row& row) {
    if (!row.editor) return setTitle(cell, row.section);
    const Size size{cell.size().w, cell.size().h - kGap};
    Node* back = place(cell, qvdisplay::createScale9Back4(size), {size.w / 2, kGap}, kByBottom);
    switch (row.section) {
        case kWordsSection:
            return updateUnionKouHao(*back);
        case kJoinSection:
            return updateUnionChmod(*back);
        case kTitleSection:
            return updateMemberTitle(*back);
        default:
            return updateUnionName(*back, row.section);
    }
}

void UnionSet::setTitle(Node& cell, int section) {
    const Size size{cell.size().w, kHead - kGap};
    const float y = kGap + size.h / 2;
    place(cell, qvdisplay::scale9BgCustom("home/gh_tbj.png", {}, {20, 20, 18, 18}, size), {size.w / 2, y});
    place<Sprite>(cell, {40, y}, kByMiddle, sectionOf(section).icon);
    place(cell, qvdisplay::newLabel2(I18N(sectionOf(section).title), fontSize22), {80, y}, kByLeft);
    const bool open = std::ranges::any_of(rows_, [&](const Row& row) { return row.editor && row.section == section; });
    place<Sprite>(cell, {size.w - 40, y}, kByMiddle, "home/btn_nextpage.png")->setRotation(open ? 90 : 0);
}

Node* UnionSet::addSend(Node& cell, Vec2 at, const char* text, std::function<void()> pressed) {
    return cell.add<qvButton>(
        at, ButtonOptions{
                .text = I18N(text), .swallowTouches = false, .boxNode = list_, .clickCallback = std::move(pressed)});
}

void UnionSet::updateUnionName(Node& cell, int section) {
    const bool full = section == kNameSection;
    const float middle = cell.size().w / 2;
    place(
        cell, qvdisplay::newLabel2(I18N(full ? "输入新的公会名称" : "输入新的公会简称"), fontSize20, darkColor),
        {middle, 172});
    TextField* field = addField(
        cell, {middle, 128}, {360, 52},
        {.hint = I18N(full ? "公会名称最多八个字" : "公会简称最多三个字"),
         .changed = [this, section, cell = Weak(&cell)](const std::string& text) { enter(cell, section, text); },
         .owner = this});
    field->setText(draftOr(section, guild_[full ? "guild_name" : "guild_sname"]));
    place(
        cell,
        qvdisplay::newLabel2(
            I18N(full ? "3-8个字符,公会名称必须统一" : "3英文字符或数字,公会简称必须统一"), fontSize16, grayColor),
        {middle, 86});
    field->sentBy(addSend(cell, {middle, 40}, "更 改", [this, section] { rename(section); }));
    const Value price = guild_[full ? "price_1" : "price_2"];
    place(
        cell, createMoneyText(price["type"], price["num"], {.fontSize = fontSize20, .iconScale = 0.7f}),
        {middle + 75, 40}, kByLeft);
}

void UnionSet::rename(int section) {
    const char* field = section == kNameSection ? "guild_name" : "guild_sname";
    change(sectionOf(section).right, Value{{field, draftOr(section, guild_[field])}}, [this] {
        unionName_ = "[" + guild_["guild_sname"].text() + "]" + guild_["guild_name"].text();
        updateUnionCtrlIconAndName();
    });
}

void UnionSet::updateUnionKouHao(Node& cell) {
    const Size size = cell.size();
    Node* send = addSend(cell, {size.w / 2, 44}, "编 辑", [this] {
        const std::string text = draftOr(kWordsSection, guild_["guild_slogan"]);
        change(kWords, Value{{"kouhao", text}}, [this, text] { guild_.set("guild_slogan", text); });
    });
    place<WordsBox>(
        cell, {size.w / 2, size.h - 14}, kByTop, Size{size.w - 40, 225}, draftOr(kWordsSection, guild_["guild_slogan"]),
        WordsBoxOptions{
            .editable = true,
            .hint = I18N("点击输入,不能超过150个字符"),
            .changed = [this, cell = Weak(&cell)](const std::string& text) { enter(cell, kWordsSection, text); },
            .owner = this,
            .sender = send});
}

void UnionSet::updateUnionChmod(Node& cell) {
    place(cell, qvdisplay::newLabel2(I18N("是否需要审核"), fontSize20, darkColor), {24, 92}, kByLeft);
    const Value rule = draftOr(kJoinSection, guild_["need_apply"]);
    const auto choice = [&](float x, int value, const char* text) {
        auto* box = cell.add<qvButton>(
            Vec2{x, 40}, ButtonOptions{
                             .normalPath = "home/shop_back.png",
                             .isScale9 = true,
                             .scale9Rect = {9, 9, 4, 4},
                             .scale9Size = {44, 44},
                             .swallowTouches = false,
                             .boxNode = list_,
                             .forceTouchRect = Rect{0, 0, 240, 44},
                             .clickCallback = [this, value, chosen = rule.sameText(value)] {
                                 if (!chosen) chooseJoinRule(value);
                             }});
        if (rule.sameText(value)) place<Sprite>(*box, {22, 22}, kByMiddle, "home/checked.png");
        place(cell, qvdisplay::newLabel2(I18N(text), fontSize18), {x + 32, 40}, kByLeft);
    };
    choice(46, 0, "无需审核加入公会");
    choice(300, 1, "需审核加入公会");
}

// Its mark moves at once, and back again if it is refused. Whoever changes his mind meanwhile has the last word, also
// when the answers overtake each other.
void UnionSet::chooseJoinRule(int rule) {
    const int choice = ++ruleChosen_;
    const auto answered = [this, choice] {
        if (choice == ruleChosen_) drafts_.erase(kJoinSection);
        list_->refresh();
    };
    const auto accepted = [this, choice, rule, answered](const Value&) {
        if (choice > ruleAccepted_) ruleAccepted_ = choice, guild_.set("need_apply", rule);
        answered();
    };
    act(serverApi::guild_update_guild, Value{{"type", kJoinRule}, {"need_apply", rule}}, accepted, answered,
        {.isOverride = Same::Beside});
    drafts_[kJoinSection] = std::to_string(rule);
    list_->refresh();
}

void UnionSet::updateMemberTitle(Node& cell) {
    constexpr float kIcon = 60, kOld = 185, kNew = 390, kLine = 54;
    const auto head = [&](float x, const char* text) {
        place(cell, qvdisplay::newLabel2(I18N(text), fontSize18, darkColor), {x, cell.size().h - 24});
    };
    head(kIcon, "等阶");
    head(kOld, "旧的等阶称号");
    head(kNew, "新的等阶称号");
    Node* send = addSend(cell, {cell.size().w / 2, 36}, "更 改", [this] { sendTitles(); });
    float y = cell.size().h - 68;
    for (int rank = 1; rank <= kRanks; ++rank) {
        const auto at = static_cast<std::size_t>(rank) - 1;
        place<Sprite>(cell, {kIcon, y}, kByMiddle, "home/gh_hy_" + std::to_string(rank) + ".png")->setScale(0.85f);
        place(cell, qvdisplay::newLabel2(guild_["grade_name"].at(at), fontSize20), {kOld, y});
        const auto entered = [this, rank, cell = Weak(&cell)](std::string title) {
            std::erase(title, '|');  // parts the titles in the request
            if (title == I18N("最多6个字符")) return static_cast<void>(drafts_.erase(kTitles + rank));
            enter(cell, kTitles + rank, title);
        };
        TextField* field =
            addField(cell, {kNew, y}, {230, 46}, {.hint = I18N("最多6个字符"), .changed = entered, .owner = this});
        if (const auto draft = drafts_.find(kTitles + rank); draft != drafts_.end()) field->setText(draft->second);
        field->sentBy(send);
        y -= kLine;
    }
}

void UnionSet::sendTitles() {
    Value titles = Value::list();
    std::string joined;
    for (int rank = 1; rank <= kRanks; ++rank) {
        const std::string title = draftOr(kTitles + rank, guild_["grade_name"].at(rank - 1));
        titles.push(title);
        joined += (rank > 1 ? "|" : "") + title;
    }
    change(kTitleRight, Value{{"grade_name", joined}}, [this, titles] {
        guild_.set("grade_name", titles);
        std::erase_if(drafts_, [&](const auto& draft) {  // what he has entered since is yet to be sent
            return draft.first > kTitles && titles.at(draft.first - kTitles - 1).text() == draft.second;
        });
    });
}

std::string UnionSet::draftOr(int draft, const Value& now) const {
    const auto typed = drafts_.find(draft);
    return typed != drafts_.end() ? typed->second : now.text();
}

void UnionSet::enter(const Weak<Node>& cell, int draft, const std::string& text) {
    drafts_[draft] = text;
    if (!cell) list_->refresh();
}

void UnionSet::change(int right, const Value& fields, std::function<void()> accepted) {
    Value parm = fields.copy();
    parm.set("type", right);
    const auto use = [this, fields, accepted = std::move(accepted)](const Value&) {
        guild_.merge(fields);
        if (accepted) accepted();
        if (list_) list_->refresh();
    };
    act(serverApi::guild_update_guild, parm, use);
}

void UnionSet::chooseBadge() {
    const Value badge = guild_["guild_ico"];
    const auto chosen = [screen = Weak(this)](int flag, int logo) {
        if (!screen) return;
        screen.get()->change(kBadge, Value{{"flag", flag}, {"logo", logo}}, [self = screen.get(), flag, logo] {
            self->guild_.set("guild_ico", Value{{"flag", flag}, {"logo", logo}});
            self->badge_->setFlagTexture(flag);
            self->badge_->setLogoTexture(logo);
            self->updateUnionCtrlIconAndName();
        });
    };
    gqvLayerManager().push(std::make_unique<UnionIconPop>(badge["flag"].integer(1), badge["logo"].integer(1), chosen));
}

void UnionSet::updateUnionCtrlIconAndName() {
    const Value badge = guild_["guild_ico"];
    changed_(Value{
        {"flag", badge["flag"].integer(1)},
        {"logo", badge["logo"].integer(1)},
        {"union_name", unionName_.empty() ? Value() : Value(unionName_)}});
}

}  // namespace qv
