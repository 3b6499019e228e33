#include "app/controller/guild/join/CreateGuildView.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/pop/UnionIconPop.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "base/Random.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/guild.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kPanel{620, 80}, kEmblemPanel{620, 140}, kField{380, 52};
constexpr float kTitle = 50, kFieldX = 390;

int anyEmblem() {
    static Random dice(static_cast<std::uint64_t>(Loop::get().clock.wallMs()));
    return 1 + dice.randNumber(kEmblems);
}

}  // namespace

CreateGuildView::CreateGuildView(Size size, const Value& price) : flag_(anyEmblem()), logo_(anyEmblem()) {
    setSize(size);
    const auto panel = [&](float y, Size panelSize, const char* title) {
        Node* made = place(*this, qvdisplay::createScale9Back2(panelSize), {size.w / 2, y}, kByTop);
        place(*made, qvdisplay::newLabel2(I18N(title), fontSize22, darkColor), {kTitle, panelSize.h / 2}, kByLeft);
        return made;
    };
    name_ = addField(
        *panel(size.h - 18, kPanel, "公会名称"), {kFieldX, kPanel.h / 2}, kField,
        {.hint = I18N("公会名称(3-16个字符)")});
    shortName_ = addField(
        *panel(size.h - 106, kPanel, "公会简称"), {kFieldX, kPanel.h / 2}, kField,
        {.hint = I18N("公会缩写(3个英文字符或数字)")});
    addEmblem(*panel(size.h - 194, kEmblemPanel, "公会微章"));

    const float middle = size.w / 2;
    if (price.present()) {
        constexpr float kPrice = 132;
        place(*this, qvdisplay::newLabel2(I18N("创建花费"), fontSize20, darkColor), {middle - 10, kPrice}, kByRight);
        Node* box = place(*this, qvdisplay::createScale9Back2({150, 44}), {middle + 5, kPrice}, kByLeft);
        place(
            *box,
            createMoneyText(
                moneySys::kGems, price, {.fontSize = fontSize22, .color = magentaColor, .iconScale = 0.75f}),
            {75, 22});
    }
    auto* found =
        add<qvButton>(Vec2{middle, 62}, ButtonOptions{.text = I18N("创 建"), .clickCallback = [this] { create(); }});
    for (TextField* field : {name_, shortName_}) field->sentBy(found);
}

void CreateGuildView::addEmblem(Node& panel) {
    const Vec2 at{kFieldX, kEmblemPanel.h / 2};
    emblem_ = place<UnionLogo>(panel, at, kByMiddle, flag_, logo_);
    emblem_->setScale(1.2f);
    panel.add<qvButton>(at + Vec2{110, 0}, ButtonOptions{.normalPath = "home/btn_sx_1.png", .clickCallback = [this] {
                                                             chooseEmblem();
                                                         }});
}

void CreateGuildView::chooseEmblem() {
    const auto chosen = [view = Weak(this)](int flag, int logo) {
        if (!view) return;
        CreateGuildView& self = *view.get();
        self.emblem_->setFlagTexture(self.flag_ = flag);
        self.emblem_->setLogoTexture(self.logo_ = logo);
    };
    gqvLayerManager().push(std::make_unique<UnionIconPop>(flag_, logo_, chosen));
}

void CreateGuildView::create() {
    const Value parm =
        Value{{"flag", flag_}, {"logo", logo_}, {"name", name_->text()}, {"short_name", shortName_->text()}};
    act(*this, serverApi::guild_create_guild, parm,
        [](const Value&) { gqvSceneManager().replaceSceneWithName("UnionScene"); });
}

}  // namespace qv
