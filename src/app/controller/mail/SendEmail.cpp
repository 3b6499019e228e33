#include "app/controller/mail/SendEmail.h"

#include "app/parts/InputView.h"
#include "app/parts/TextField.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{500, 500}, kField{350, 38}, kPaper{425, 290};
constexpr float kHeadTop = 468, kLine = 46, kPadding = 10, kPaperMiddle = 220, kButtons = 40;
constexpr int kToGuild = 1, kToPlayer = 2;

// Every screen from which letters are written names the player in its own way.
template <class... Names>
Value firstOf(const Value& record, Names... names) {
    for (const char* name : {names...})
        if (const Value found = record[name]; found.present()) return found;
    return {};
}

}  // namespace

SendEmail::SendEmail(const Value& letter)
    : PopCtrl("SendEmail", {.size = kWindow}), toGuild_(letter["type"].is(kToGuild)), data_(letter["data"]) {
    Node* content = setBackGroundType(1, {}).content;
    addHead(*content);
    addBody(*content);
    const auto button = [&](float x, Look look, const char* text, std::function<void()> pressed) {
        return content->add<qvButton>(
            Vec2{x, kButtons}, ButtonOptions{.look = look, .text = I18N(text), .clickCallback = std::move(pressed)});
    };
    button(kWindow.w / 2 - 100, Look::Quiet, "取 消", [this] { closeSelf(); });
    send_ = button(kWindow.w / 2 + 100, Look::Main, "发 送", [this] { send(); });
    subject_->sentBy(send_);
}

void SendEmail::addHead(Node& content) {
    const float left = (kWindow.w - kPaper.w) / 2, x = left + kPaper.w - kField.w / 2;
    const auto field = [&](float y, const std::string& hint) {
        auto* made = content.add<TextField>(
            Vec2{x, y}, fieldLook(kField, fontSize18), TextFieldOptions{.hint = hint, .fromLeft = true});
        return made;
    };
    place(content, qvdisplay::newLabel2(I18N("收件人"), fontSize18, darkColor), {left, kHeadTop - kLine / 2}, kByLeft);
    place(content, qvdisplay::newLabel2(I18N("主题"), fontSize18, darkColor), {left, kHeadTop - kLine * 1.5f}, kByLeft);
    TextField* receiver = field(kHeadTop - kLine / 2, "");
    receiver->setTouchEnabled(false);
    receiver->setText(
        toGuild_ ? I18N("全体公会成员")
                 : firstOf(data_, "nickname", "send_name", "owner_name", "send_user", "name", "receive_user").text());
    subject_ = field(kHeadTop - kLine * 1.5f, I18N("请输入主题"));
    if (!toGuild_) return;
    subject_->setText(I18N("公会邮件"));
    subject_->setTouchEnabled(false);
}

// A long letter scrolls in its box; a touch anywhere on it writes on.
void SendEmail::addBody(Node& content) {
    ButtonOptions look = fieldLook(kPaper);
    look.clickCallback = [this] { writeBody(); };
    auto* box = content.add<qvButton>(Vec2{kWindow.w / 2, kPaperMiddle}, std::move(look));
    paper_ = box->add<ScrollView>(Size{kPaper.w - 2 * kPadding, kPaper.h - 2 * kPadding});
    paper_->setPosition({kPadding, kPadding});
    paper_->setSwallows(false);
    words_ = paper_->inner().add(qvdisplay::newLabel2("", fontSize18));
    words_->setBox({paper_->size().w, 0});
    showBody("");
}

void SendEmail::writeBody() {
    InputView::show(
        *this, [this](const std::string& text) { showBody(text); },
        {.placeholder = I18N("请输入内容"), .text = body_, .severalLines = true, .sender = send_});
}

void SendEmail::showBody(const std::string& text) {
    body_ = text;
    words_->setText(text.empty() ? I18N("请输入内容") : text);
    words_->setTextColour(text.empty() ? Colour{190, 190, 190} : kWhite);
    const float height = std::max(paper_->size().h, words_->size().h);
    paper_->setInnerSize({paper_->size().w, height});
    words_->setAnchor(kByTopLeft);
    words_->setPosition({0, height});
    paper_->jumpToEnd();
}

void SendEmail::send() {
    Value parm{{"title", subject_->text()}, {"content", body_}, {"type", toGuild_ ? kToGuild : kToPlayer}};
    parm.set("gid", data_[toGuild_ ? "id" : "gid"]);
    if (!toGuild_) parm.set("uid", firstOf(data_, "uid", "own_id", "cid"));
    act(serverApi::guild_send_mail, parm, [this](const Value&) { closeSelf(); });
}

}  // namespace qv
