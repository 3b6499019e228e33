#include "app/navigation/PageCtrl.h"

#include <algorithm>
#include <array>

#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "base/Settings.h"
#include "constant/I18N.h"

namespace qv {

namespace {

constexpr std::array kWithTaskBar = {"ResearchMapCtrl", "StageMapCtrl",  "HomeMapCtrl",
                                     "ResearchCtrl",    "StageListCtrl", "ResBuildCtrl"};
constexpr std::array kWithoutChat = {"WelcomeCtrl", "RegisterCtrl"};  // nobody has a lord there yet

template <class Names>
bool isOneOf(const Names& names, const std::string& name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

// Parts of a page that other features build; a page lives without them.
void addPart(PageCtrl& page, const char* screen, const char* name, float z, const Value& arguments = {}) {
    if (page.child(name) || !hasScreen(screen)) return;
    auto part = makeScreen(screen, arguments);
    part->setName(name);
    part->setZ(z);
    page.adopt(std::move(part));
}

}  // namespace

PageCtrl::PageCtrl(std::string name) : BaseCtrl(std::move(name)) {}

void PageCtrl::onEnter() {
    BaseCtrl::onEnter();
    if (isOneOf(kWithTaskBar, name())) addPart(*this, "TaskView", "taskView", 100);
    if (!isOneOf(kWithoutChat, name())) addPart(*this, "ChatCtrl", "chatctrl", kOverChat - 1, getDanmuData());
}

Value PageCtrl::getDanmuData() const {
    Value channels = Value::list();
    const auto channel = [&](const char* title, int type) {
        channels.push({{"title", I18N(title)}, {"chat_type", type}});
    };
    channel("世界", 1);
    if (USER_DATA["gid"].num() > 0) channel("公会", 7);
    if (settings().debug) channel("长连接", 99);
    return Value{{"param", channels}, {"paopaoStyle", 1}, {"chatStyle", 1}};
}

}  // namespace qv
