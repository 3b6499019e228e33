#include "app/sdk/qv/AccountMessageBox.h"

#include "app/sdk/qv/AccountForm.h"
#include "constant/I18N.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Veil.h"
#include "kit/qvButton.h"

namespace qv {
namespace {

constexpr Size kBoard{460, 250};  // nothing of the form's buttons looks out from below it

}  // namespace

AccountMessageBox::AccountMessageBox(AccountMessage message) : message_(std::move(message)) {
    const Size view = Stage::get().view();
    setSize(view);
    addVeil(*this, 120);

    board_ = add<Scale9>("btn_zc_board.png", Rect{}, Rect{20, 20, 30, 54}, kBoard);
    board_->setAnchor({0.5f, 0.5f});
    board_->setPosition({view.w / 2, view.h / 2});
    board_->add<Label>(I18N("提示"), TextStyle{.size = 28, .colour = kBlack})->setPosition({kBoard.w / 2, 218});
    auto* line = board_->add<Sprite>("line.png");
    line->setSize({420, 2});
    line->setPosition({kBoard.w / 2, 194});
    board_
        ->add<Label>(
            message_.text,
            TextStyle{.size = 20, .colour = kBlack, .box = {385, 105}, .x = AlignX::Middle, .y = AlignY::Middle})
        ->setPosition({kBoard.w / 2, 134});

    if (!message_.ok.empty() && !message_.cancel.empty()) {
        addButton(kBoard.w / 2 - 110, 200, message_.ok, true);
        addButton(kBoard.w / 2 + 110, 200, message_.cancel, false);
    } else if (!message_.ok.empty() || !message_.cancel.empty()) {
        addButton(kBoard.w / 2, 420, message_.ok + message_.cancel, !message_.ok.empty());
    }
}

void AccountMessageBox::addButton(float middle, float width, const std::string& text, bool isOk) {
    const bool isOneOfTwo = width < 300;
    ButtonOptions options = accountButton(isOk && isOneOfTwo ? "btn_zc_1.png" : "btn_zc_2.png", text, {width, 55});
    options.fontsize = gameSys::fontSize22;
    options.clickCallback = [this, isOk] {
        remove();
        if (const auto chosen = message_.chosen) chosen(isOk);
    };
    board_->add<qvButton>(Vec2{middle, 40}, std::move(options));
}

}  // namespace qv
