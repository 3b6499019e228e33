#include "app/constant/I18N.h"
#include "app/constant/serverApi.h"
#include "app/message/alert/AlertParts.h"
#include "app/message/alert/Choices.h"
#include "engine/Sprite.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

namespace {

constexpr Size kSize{500, 410};

class ExamView : public Node {
public:
    explicit ExamView(Node& overlay);

private:
    void showQuestion(const Value& question);
    void answer(qvButton& pressed, const Value& record);
    void mark(Node& answer, bool right);
    void request(const Value& record, std::function<void(const Value& data)> answered);
    void setAnswersEnabled(bool);

    Node *overlay_, *board_ = nullptr;
    Node *question_ = nullptr, *info_ = nullptr;
    std::vector<qvButton*> answers_;  // from the top
};

ExamView::ExamView(Node& overlay) : overlay_(&overlay) {
    const Window window =
        createWindow2(*this, kSize, {.title = I18N("英雄考试"), .callback = [this] { overlay_->remove(); }});
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition(middle());
    board_ = window.content;
    request(Value{{"url", std::string(serverApi::act_exam)}}, [this](const Value& data) {
        const Value question = data["msg"];
        showQuestion(question);
        if (!question.present()) return;
        info_ = board_->add(qvdisplay::newRichText({480, 0}, question["info"].text(), {.size = gameSys::fontSize18}));
        info_->setAnchor({0, 0});
        info_->setPosition({10, 5});
    });
}

void ExamView::request(const Value& record, std::function<void(const Value& data)> answered) {
    ask(
        *this, record["url"].text(), record["parm"],
        [answered = std::move(answered)](const Value& reply) { answered(reply["data"]); },
        [this](const Value&) { overlay_->remove(); });
}

void ExamView::showQuestion(const Value& question) {
    if (!question.present()) return overlay_->remove();
    if (question_) question_->remove();
    question_ = board_->add<Node>();
    question_->setSize(kSize);
    auto* face = question_->add<FaceButton>(question["face"], FaceOptions{.noTips = true});
    face->setAnchor({0, 0});
    face->setPosition({25, kSize.h - face->size().h - 25});
    Node* title =
        question_->add(qvdisplay::newRichText({340, 0}, question["title"].text(), {.size = gameSys::fontSize18}));
    title->setAnchor({0, 1});
    title->setPosition({130, 380});
    Node* list = question_->add(createButtonList(
        question["button"],
        {.field = "title", .clicked = [this](qvButton& pressed, const Value& record) { answer(pressed, record); }}));
    list->setAnchor({0.5f, 0.5f});
    list->setPosition({250, 140});
    answers_.clear();
    for (const auto& child : list->children())
        if (auto* button = dynamic_cast<qvButton*>(child.get())) answers_.push_back(button);
}

void ExamView::answer(qvButton& pressed, const Value& record) {
    setAnswersEnabled(false);
    const auto next = [this](const Value& question) {
        setAnswersEnabled(true);
        if (info_) info_->remove();
        info_ = nullptr;
        showQuestion(question);
    };
    const bool asks = record["action"].present() && record["url"].present();
    if (!record["parm"]["answer"].present()) {
        if (!asks) return next({});
        return request(record, [next](const Value& data) { next(data["msg"]); });
    }
    if (!asks) return overlay_->remove();
    request(record, [this, next, &pressed](const Value& data) {
        const auto right = static_cast<std::size_t>(data["result"].whole());
        if (right < answers_.size()) {
            if (answers_[right] != &pressed) mark(pressed, false);
            mark(*answers_[right], true);
        }
        scope().after(1.5, [next, question = data["msg"]] { next(question); });
    });
}

void ExamView::mark(Node& answer, bool right) {
    auto* sign = answer.add<Sprite>(right ? "home/checked.png" : "home/failed.png");
    sign->setScale(0.5f);
    sign->setPosition({answer.size().w - 50, answer.size().h / 2});
}

void ExamView::setAnswersEnabled(bool enabled) {
    for (qvButton* answer : answers_) answer->setTouchEnabled(enabled);
}

}  // namespace

void createExamView() {
    if (Node* overlay = addOverlay("createExamView")) overlay->add<ExamView>(*overlay);
}

}  // namespace qv::alert
