#include "app/sdk/qv/AccountView.h"

#include <utility>

#include "app/sdk/qv/AccountForm.h"
#include "app/sdk/qv/AccountList.h"
#include "app/sdk/qv/AccountMessageBox.h"
#include "app/sdk/qv/LoadingIcon.h"
#include "app/sdk/qv/ZUZIZ.h"
#include "constant/I18N.h"
#include "engine/Keyboard.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Veil.h"
#include "kit/qvButton.h"

namespace qv {
namespace {

constexpr Rect kPaperMiddle{15, 15, 10, 10}, kBoardMiddle{20, 20, 30, 54};
constexpr float kFirstLine = 150, kSecondLine = 210, kThirdLine = 270;  // below the top
constexpr float kOnLine = 26;                                           // above it: the middle of what stands there
constexpr std::size_t kNameLength = 20, kPasswordLength = 8;            // that can be typed

EditBoxOptions nameBox() { return {.hint = I18N("请输入昵称"), .maxLength = kNameLength}; }

EditBoxOptions passwordBox(std::string hint, bool hidden = false) {
    return {.hint = std::move(hint), .maxLength = kPasswordLength, .password = hidden};
}

}  // namespace

AccountView::AccountView(ZUZIZ& platform) : platform_(platform) {
    setSize(Stage::get().view());
    setZ(10);
    addVeil(*this);
    loading_ = add<LoadingIcon>();
    loading_->setZ(10000);
}

void AccountView::startLoading() { loading_->startAni(); }
void AccountView::stopLoading() { loading_->stopAni(); }

void AccountView::createMessageView(AccountMessage message) {
    if (Node* old = child("msgnode")) old->remove();
    Keyboard::get().close(Keyboard::get().typing());  // whoever goes on typing would do so unseen
    auto* box = add<AccountMessageBox>(std::move(message));
    box->setName("msgnode");
    box->setZ(100);
}

AccountForm& AccountView::clearRootNode(std::string_view back, Rect middle) {
    if (rootNode_) rootNode_->remove();
    if (list_) list_.get()->remove();  // another finger has held a button beside it
    platform_.setRememberPassword(true);
    arrow_ = nullptr;
    rootNode_ = add<AccountForm>(back, middle);
    return *rootNode_;
}

void AccountView::createLoginView() {
    AccountForm& form = clearRootNode("white_bg.png", kPaperMiddle);
    const float width = form.size().w, height = form.size().h, right = width - 50;
    username_ = form.addLine(kFirstLine, "icon_name.png", nameBox());
    const auto login = [this] { platform_.exeLogin(username_->text(), password_->text()); };
    EditBoxOptions hidden = passwordBox(I18N("请输入密码"), true);
    hidden.returned = login;
    password_ = form.addLine(kSecondLine, "icon_code1.png", std::move(hidden));
    username_->setNext(password_);
    password_->setNext(username_);

    arrow_ = form.addPicture(
        {right, height - kFirstLine + kOnLine}, "icon_other.png", 0.75f, [this] { createChoiceUserView(); });
    arrow_->setVisible(platform_.accounts().list().size() > 1);
    fillIn(platform_.accounts().last());
    addEye(form);
    addRememberBox(form);
    form.addPicture({width - 80, height - kSecondLine - 28}, "xgmm.png", 1, [this] {
        createUpdatePasswordView(username_->text(), password_->text());
    });

    form.addButton({width / 2 - 120, 112}, 220, "btn_zc_3.png", I18N("注册"), [this] { createRegisterView(); });
    form.addButton({width / 2 + 120, 112}, 220, "btn_zc_1.png", I18N("登录"), login);
    form.addButton({width / 2, 48}, 460, "btn_zc_2.png", I18N("快捷注册"), [this] { createQuickRegisterView(); });
}

void AccountView::fillIn(const Value& account) {
    username_->setText(account["username"].text());
    password_->setText(account["password"].text());
}

void AccountView::addEye(AccountForm& form) {
    const auto look = [this, hidden = true](qvButton& eye) mutable {
        hidden = !hidden;
        password_->setPassword(hidden);
        eye.setNormalTexture(hidden ? "visible_0.png" : "visible_1.png");
    };
    form.addPicture({form.size().w - 50, form.size().h - kSecondLine + kOnLine}, "visible_0.png", 0.75f, look);
}

void AccountView::addRememberBox(AccountForm& form) {
    const float y = form.size().h - kSecondLine - 28;
    auto* box = form.addPicture({50, y}, "sdk/btn_remcode_1.png", 0.75f, {});
    const auto toggle = [this, box, remembers = std::make_shared<bool>(true)] {
        *remembers = !*remembers;
        platform_.setRememberPassword(*remembers);
        box->setNormalTexture(*remembers ? "sdk/btn_remcode_1.png" : "sdk/btn_remcode_0.png");
    };
    // The words beside the box are part of it.
    const float width = 150;
    form.add<qvButton>(
        Vec2{35 + width / 2, y}, ButtonOptions{.size = Size{width, 40}, .isScale = false, .clickCallback = toggle});
    auto* words = form.add<Sprite>("jzmm.png");
    words->setScale(0.9f);
    words->setPosition({122, y});
}

void AccountView::createRegisterView(bool wasProposed) {
    AccountForm& form = clearRootNode("btn_zc_board.png", kBoardMiddle);
    username_ = form.addLine(kFirstLine, "icon_name.png", nameBox());
    password_ = form.addLine(kSecondLine, "icon_code1.png", passwordBox(I18N("请输入密码")));
    username_->setNext(password_);
    password_->setNext(username_);
    form.addButton(
        {form.size().w / 2, 70}, 460, "btn_zc_1.png", I18N(wasProposed ? "确定" : "注册"),
        [this, wasProposed] { platform_.exeRegister(username_->text(), password_->text(), wasProposed); });
    addBackButton(form);
}

void AccountView::createQuickRegisterView() {
    platform_.quickRegisterCallback(scope().wrap([this](const Accounts::Proposal& proposed) {
        createRegisterView(true);
        username_->setText(proposed.username);
        password_->setText(proposed.password);
    }));
}

void AccountView::createUpdatePasswordView(const std::string& username, const std::string& password) {
    AccountForm& form = clearRootNode("btn_zc_board.png", kBoardMiddle);
    username_ = form.addLine(kFirstLine, "icon_name.png", nameBox());
    // The remembered one is nobody else's.
    password_ = form.addLine(kSecondLine, "icon_code1.png", passwordBox(I18N("请输入原密码"), true));
    auto* fresh = form.addLine(kThirdLine, "icon_code1.png", passwordBox(I18N("请输入新密码")));
    username_->setNext(password_);
    password_->setNext(fresh);
    fresh->setNext(username_);
    username_->setText(username);
    password_->setText(password);
    form.addButton({form.size().w / 2, 60}, 460, "btn_zc_1.png", I18N("确定"), [this, fresh] {
        platform_.exeUpdatePwd(username_->text(), password_->text(), fresh->text());
    });
    addBackButton(form);
}

void AccountView::addBackButton(AccountForm& form) {
    form.addPicture({40, form.size().h - 40}, "btn_back.png", 1, [this] { createLoginView(); });
}

void AccountView::createChoiceUserView() {
    if (list_) return;
    arrow_->setRotation(180);
    const Vec2 top = rootNode_->toScreen({rootNode_->size().w / 2, rootNode_->size().h - kFirstLine});
    list_ = add<AccountList>(
        platform_.accounts(), top,
        AccountListOptions{
            .filledIn = [this](const Value& account) { fillIn(account); },
            .asks = [this](AccountMessage question) { createMessageView(std::move(question)); },
            .closed =
                [this](bool isEmpty) {
                    arrow_->setRotation(0);
                    arrow_->setVisible(!isEmpty);
                }});
}

}  // namespace qv
