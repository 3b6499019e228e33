#include "app/guide/Errand.h"

#include <string>

#include "app/player/PlayerTables.h"

namespace qv {

namespace {

// What the list of all tasks says of it, as the bar may show another one for a while; advice stands only in the bar.
std::string wordsOn(const Value& tid) {
    const auto words = [](const Value& task) {
        return task["title"].text() + task["status"].text() + task["btn"]["url"].text();
    };
    for (const Value& line : TASK_LIST.rows())
        for (const Value& task : line["content"].rows())
            if (task["tid"].sameText(tid)) return words(task);
    return TASK_DATA["tid"].sameText(tid) ? words(TASK_DATA) : "";
}

}  // namespace

Errand::Errand(const Value& tid) : isDone_([tid, before = wordsOn(tid)] { return wordsOn(tid) != before; }) {}

Errand::Errand(GuideKind lesson) : isDone_([lesson] { return !qvGuideManager::checkGuide(lesson); }) {}

}  // namespace qv
