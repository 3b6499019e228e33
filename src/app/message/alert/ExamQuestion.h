// One question of the heroes' exam with its three answers. The server says which was right; the next question follows
// after a moment.
#pragma once

#include <functional>
#include <vector>

#include "base/Value.h"
#include "constant/gameSys.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

namespace alert {

struct ExamOptions {
    float fontSize = gameSys::fontSize18;  // of the question
    float answerFont = gameSys::fontSize22, answerWidth = 418;
    bool tips = false;                                  // of the examiner
    std::function<void(const Value& question)> next{};  // absent: there is none
    std::function<void()> failed{};                     // without it the answers stay closed
};

class ExamQuestion : public Node {
public:
    ExamQuestion(const Value& question, Size, ExamOptions);

private:
    void answer(qvButton& pressed, const Value& record);
    void request(const Value& record, std::function<void(const Value& data)> answered);
    void mark(Node& answer, bool right);
    void setAnswersEnabled(bool);

    ExamOptions options_;
    std::vector<qvButton*> answers_;  // from the top
};

}  // namespace alert
}  // namespace qv
