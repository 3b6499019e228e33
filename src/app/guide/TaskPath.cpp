#include "app/guide/TaskPath.h"

#include <algorithm>
#include <string>

#include "constant/taskSys.h"

namespace qv::taskSys {

namespace {

int pageOf(std::string_view screen) { return findId(std::string(screen) + "_ID"); }

// From the target's page back to `from`, which itself is not in the path.
bool findPagePath(int page, int from, std::vector<int>& path) {
    const Page* record = findPage(page);
    if (!record) return false;
    path.push_back(page);
    for (const std::string_view opener : record->forms) {
        const int next = pageOf(opener);
        if (next == from || (next != 0 && findPagePath(next, from, path))) return true;
    }
    path.pop_back();
    return false;
}

// The button that leads from one page to the next; 0: none has a name.
int transition(int from, int to) {
    const Page *here = findPage(from), *there = findPage(to);
    return here && there ? findId(std::string(here->name) + "_" + std::string(there->name) + "_ID") : 0;
}

void append(std::vector<int>& steps, int id) {
    if (id == 0) return;
    if (const Page* page = findPage(getPageIDWithTaskID(id))) {
        const auto event = std::ranges::find(page->events, id, &Page::Event::id);
        if (event != page->events.end()) steps.insert(steps.end(), event->steps.begin(), event->steps.end());
    }
    if (!isReplaced(id)) steps.push_back(id);
}

}  // namespace

std::vector<int> findSteps(int from, int target, bool elite) {
    int page = getPageIDWithTaskID(from);
    const int goal = getPageIDWithTaskID(target);
    std::vector<int> path;
    if (goal == page)
        path = {goal};
    else if (!findPagePath(goal, page, path))
        return {};
    constexpr int kElite[] = {StageDetailCtrl_SD_ID, StageDetailCtrl_TZ1_ID, StageDetailCtrl_TZ2_ID};
    if (elite || std::ranges::find(kElite, target) != std::end(kElite))  // their stages open from the map itself
        path.erase(std::remove(path.begin(), path.end(), StageListCtrl_ID), path.end());

    std::vector<int> steps;
    for (auto next = path.rbegin(); next != path.rend(); ++next) {
        append(steps, transition(page, *next));
        page = *next;
    }
    append(steps, target);
    return steps;
}

}  // namespace qv::taskSys
