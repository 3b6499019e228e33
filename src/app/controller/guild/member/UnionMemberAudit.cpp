#include "app/controller/guild/member/UnionMemberAudit.h"

#include "app/controller/guild/GuildParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{800, 500};
constexpr int kAccept = 35, kRefuse = 36;

}  // namespace

UnionMemberAudit::UnionMemberAudit() : PopCtrl("UnionMemberAudit", {.size = kWindow}) {
    Node& content = *setBackGroundType(2, {.title = I18N("入会审核")}).content;
    const auto fill = [this](Node& cell, std::size_t row) {
        for (int column = 0; column < 2; ++column)
            if (const Value applicant = applicants_.at(2 * row + static_cast<std::size_t>(column)); applicant.present())
                addApplicant(cell, applicant, column);
    };
    list_ = content.add<List>(Size{kWindow.w - 20, kWindow.h - 20}, Rows{.height = kPersonTile.h + 8, .fill = fill});
    list_->setPosition({10, 10});
    nobody_ = place(content, qvdisplay::newLabel2("", gameSys::fontSize24), {kWindow.w / 2, kWindow.h / 2});
    ask(serverApi::guild_apply_list, {}, [this](const Value& data) {
        if (data["list"].size() > 0) applicants_ = data["list"];
        nobody_->setText(applicants_.size() > 0 ? "" : data["msg"].text(I18N("暂无申请记录")));
        show();
    });
}

void UnionMemberAudit::show() { list_->refresh((applicants_.size() + 1) / 2); }

void UnionMemberAudit::addApplicant(Node& cell, const Value& applicant, int column) {
    Node* tile = addPerson(cell, column, applicant, *list_, {.nameRoom = kPersonTile.w - 250});
    const auto button = [&](float y, const char* text, Look look, int answer) {
        auto* made = tile->add<qvButton>(
            Vec2{kPersonTile.w - 68, y},
            ButtonOptions{
                .look = look,
                .text = I18N(text),
                .swallowTouches = false,
                .boxNode = list_,
                .clickCallback = [this, applicant, answer] { decide(applicant, answer); }});
        made->setName(applicant["uid"].text());  // who presses on when he is answered does not mean the next one
    };
    button(87, "同 意", Look::Main, kAccept);
    button(33, "拒 绝", Look::Quiet, kRefuse);
}

void UnionMemberAudit::decide(const Value& applicant, int answer) {
    act(serverApi::guild_do_manager_apply, Value{{"type", answer}, {"to_uid", applicant["uid"]}},
        [this, applicant](const Value&) {
            for (std::size_t i = applicants_.size(); i > 0; --i)
                if (applicants_.at(i - 1)["uid"].sameText(applicant["uid"])) applicants_.eraseAt(i - 1);
            if (applicants_.size() == 0) nobody_->setText(applicant["msg"].text(I18N("暂无申请记录")));
            show();
        });
}

}  // namespace qv
