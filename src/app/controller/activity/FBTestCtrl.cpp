#include "app/controller/activity/FBTestCtrl.h"

#include "app/message/alert/ExamQuestion.h"
#include "app/parts/MoneyView.h"
#include "constant/I18N.h"
#include "constant/serverApi/act.h"
#include "kit/Backs.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/qvButton.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kPanel{323, 117}, kWindow{507, 410};

}  // namespace

FBTestCtrl::FBTestCtrl() : PageCtrl("FBTestCtrl") {
    add(qvdisplay::createFullScreenBitmapByName("home/ac_a_1.png"));
    place<MoneyView>(*this, {size().w / 2, size().h - 5}, kByTop);
    guildbackBtn = add<qvButton>(
        Vec2{size().w - 45, size().h - 45},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = [this] { closeSelf(); }});
    panel_ = place(*this, qvdisplay::createScale9Back1(kPanel), {70, 110}, kByBottomLeft);
    const Window window = createWindow2(*this, kWindow, {.title = I18N("英雄考试")});
    window.window->setAnchor({0, 0.5f});
    window.window->setPosition({440, size().h / 2 - 30});
    board_ = window.content;
    ask(serverApi::act_exam, {}, [this](const Value& data) {
        if (const Value question = data["msg"]; question.present()) showQuestion(question);
    });
}

void FBTestCtrl::showQuestion(const Value& question) {
    if (!question.present()) return closeSelf();
    if (info_) info_->remove();
    if (question_) question_->remove();
    info_ = place(
        *panel_, qvdisplay::newRichText({kPanel.w - 20, 0}, question["info"], {.size = gameSys::fontSize24}),
        {10, kPanel.h - 8}, kByTopLeft);
    question_ = board_->add<alert::ExamQuestion>(
        question, kWindow,
        alert::ExamOptions{
            .fontSize = gameSys::fontSize24,
            .answerFont = gameSys::fontSize24,
            .answerWidth = 438,
            .tips = true,
            .next = [this](const Value& next) { showQuestion(next); }});
}

}  // namespace qv
