#include "app/navigation/Screens.h"

#include <map>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "base/Log.h"

namespace qv {

namespace {

std::map<std::string, ScreenMaker, std::less<>> screens;
std::map<std::string, SceneMaker, std::less<>> scenes;
std::map<std::string, std::string, std::less<>> endpoints;  // of scenes that show an answer
std::function<void(std::string_view)> missing;

template <class Makers>
auto make(const Makers& makers, std::string_view name, const Value& arguments)
    -> decltype(makers.begin()->second(arguments)) {
    const auto maker = makers.find(name);
    if (maker != makers.end()) return maker->second(arguments);
    printLine("no screen or scene is registered as " + std::string(name));
    if (missing) missing(name);
    return nullptr;
}

std::vector<std::string> namesOf(const auto& makers) {
    std::vector<std::string> names;
    for (const auto& [name, maker] : makers) names.push_back(name);
    return names;
}

}  // namespace

void addScreen(std::string name, ScreenMaker maker) { screens[std::move(name)] = std::move(maker); }
void addScene(std::string name, SceneMaker maker) { scenes[std::move(name)] = std::move(maker); }

void addScene(std::string name, std::string_view endpoint, SceneMaker maker) {
    endpoints[name] = endpoint;
    addScene(std::move(name), std::move(maker));
}

std::string_view endpointOf(std::string_view scene) {
    const auto endpoint = endpoints.find(scene);
    return endpoint == endpoints.end() ? std::string_view() : endpoint->second;
}

bool hasScreen(std::string_view name) { return screens.contains(name); }
bool hasScene(std::string_view name) { return scenes.contains(name); }
std::vector<std::string> screenNames() { return namesOf(screens); }
std::vector<std::string> sceneNames() { return namesOf(scenes); }
void onMissingScreen(std::function<void(std::string_view)> told) { missing = std::move(told); }

std::unique_ptr<BaseCtrl> makeScreen(std::string_view name, const Value& arguments) {
    return make(screens, name, arguments);
}

std::unique_ptr<QVScene> makeScene(std::string_view name, const Value& argument) {
    return make(scenes, name, argument);
}

BaseCtrl* pushScreen(std::string_view name, const Value& arguments) {
    auto screen = makeScreen(name, arguments);
    // A record may tell how something was; a number or a name only says what to show.
    if (screen && !arguments.isRecord() && !arguments.isList())
        screen->again = [name = std::string(name), arguments] { return makeScreen(name, arguments); };
    return screen ? gqvLayerManager().push(std::move(screen)) : nullptr;
}

}  // namespace qv
