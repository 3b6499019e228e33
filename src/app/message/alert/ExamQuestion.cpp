#include "app/message/alert/ExamQuestion.h"

#include "app/message/alert/AlertParts.h"
#include "app/server/qvHttpRequestManager.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

ExamQuestion::ExamQuestion(const Value& question, Size size, ExamOptions options) : options_(std::move(options)) {
    setSize(size);
    place<FaceButton>(*this, {25, size.h - 25}, kByTopLeft, question["face"], FaceOptions{.noTips = !options_.tips});
    place(
        *this, qvdisplay::newRichText({340, 0}, question["title"].text(), {.size = options_.fontSize}),
        {130, size.h - 30}, kByTopLeft);
    Node* list = place(
        *this,
        createButtonList(
            question["button"],
            {.field = "title",
             .width = options_.answerWidth,
             .fontSize = options_.answerFont,
             .clicked = [this](qvButton& pressed, const Value& record) { answer(pressed, record); }}),
        {size.w / 2, 140});
    for (const auto& child : list->children())
        if (auto* button = dynamic_cast<qvButton*>(child.get())) answers_.push_back(button);
}

void ExamQuestion::request(const Value& record, std::function<void(const Value& data)> answered) {
    act(*this, record["url"].text(), record["parm"], std::move(answered), options_.failed);
}

void ExamQuestion::answer(qvButton& pressed, const Value& record) {
    setAnswersEnabled(false);
    const bool asks = record["action"].present() && record["url"].present();
    if (!asks) return options_.next({});
    if (!record["parm"]["answer"].present())
        return request(record, [this](const Value& data) { options_.next(data["msg"]); });
    request(record, [this, &pressed](const Value& data) {
        const auto right = static_cast<std::size_t>(data["result"].whole());
        if (right < answers_.size()) {
            if (answers_[right] != &pressed) mark(pressed, false);
            mark(*answers_[right], true);
        }
        scope().after(1.5, [this, question = data["msg"]] { options_.next(question); });
    });
}

void ExamQuestion::mark(Node& answer, bool right) {
    auto* sign = place<Sprite>(
        answer, {answer.size().w - 50, answer.size().h / 2}, kByMiddle, right ? "home/checked.png" : "home/failed.png");
    sign->setScale(0.5f);
}

void ExamQuestion::setAnswersEnabled(bool enabled) {
    for (qvButton* answer : answers_) answer->setTouchEnabled(enabled);
}

}  // namespace qv::alert
