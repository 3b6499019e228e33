// The heroes' exam: a few questions a day, gold for each right answer.
#include <algorithm>

#include "constant/gameSys.h"
#include "constant/serverApi/act.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr std::string_view kAnswer = "/act/exam_answer";
constexpr int kAnswers = 3;

const Value& exam() { return practiceData("exam"); }
int questionsLeft(const Call& call) { return exam()["a_day"].integer() - doneToday(call.lord, "exam", call.now); }

// The place of the right answer is kept with the lord until he answers.
Value nextQuestion(Call& call) {
    if (questionsLeft(call) <= 0) return {};
    const Value questions = exam()["questions"], examiners = exam()["examiners"];
    const int asked = done(call.lord, "exam");
    const Value question = questions.at((asked * 7 + 3) % questions.size());
    const auto right = static_cast<std::size_t>(randomBelow(kAnswers));
    call.lord.set("exam", right);
    Value buttons = Value::list();
    for (std::size_t i = 0; i < kAnswers; ++i) {
        Value answer = request(kAnswer, Value{{"answer", i}});
        answer.set("title", question["answers"].at((i + kAnswers - right) % kAnswers));
        buttons.push(answer);
    }
    const auto examiner = static_cast<std::size_t>(asked) % examiners.size();
    return Value{
        {"face", heroFace(heroKind(examiners.at(examiner).integer()))},
        {"title", question["title"]},
        {"info", "今日还有" + std::to_string(questionsLeft(call)) + "题，答对一题奖励" + exam()["award"].at(1).text() +
                     moneyName(exam()["award"].at(0).text())},
        {"button", buttons}};
}

Value ask(Call& call) {
    visited(call.lord, "exam");
    const Value question = nextQuestion(call);
    if (!question.present()) tell(call, "今天的考题已经答完，明日再来");
    return reply({{"msg", question}});
}

Value check(Call& call) {
    const Value right = call.lord["exam"];
    if (!right.present()) return refuse("请重新开始答题");
    did(call, "exam");
    if (right.sameText(call.parm["answer"])) {
        addMoney(call.lord, exam()["award"].at(0).text(), exam()["award"].at(1).num());
        gainExperience(call, 5);
    }
    call.lord.erase("exam");
    return reply({{"result", right}, {"msg", nextQuestion(call)}});
}

}  // namespace

void exams(Server& server) {
    server.afterRequest([](Call& call) { remind(call.lord, gameSys::kREDDOT_EXAM, std::max(0, questionsLeft(call))); });
    server.on(serverApi::act_exam, ask);
    server.on(kAnswer, check);
}

}  // namespace qv
