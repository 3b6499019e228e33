#include "app/message/alert/AlertParts.h"
#include "app/message/alert/Choices.h"
#include "app/message/alert/ExamQuestion.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/serverApi/act.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

namespace {

constexpr Size kSize{500, 410};

class ExamView : public Node {
public:
    explicit ExamView(Node& overlay);

private:
    void showQuestion(const Value& question);

    Node *overlay_, *board_ = nullptr;
    Node* question_ = nullptr;
};

ExamView::ExamView(Node& overlay) : overlay_(&overlay) {
    const Window window =
        createWindow2(*this, kSize, {.title = I18N("英雄考试"), .callback = [this] { overlay_->remove(); }});
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition(middle());
    board_ = window.content;
    ask(*this, serverApi::act_exam, {}, [this](const Value& data) {
        const Value first = data["msg"];
        showQuestion(first);
        if (question_)
            place(
                *question_, qvdisplay::newRichText({480, 36}, first["info"], {.size = gameSys::fontSize18}), {10, 5},
                kByBottomLeft);
    });
}

void ExamView::showQuestion(const Value& question) {
    if (!question.present()) return overlay_->remove();
    if (question_) question_->remove();
    question_ = board_->add<ExamQuestion>(
        question, kSize,
        ExamOptions{
            .next = [this](const Value& next) { showQuestion(next); }, .failed = [this] { overlay_->remove(); }});
}

}  // namespace

void createExamView() {
    if (Node* overlay = addOverlay("createExamView")) overlay->add<ExamView>(*overlay);
}

}  // namespace qv::alert
