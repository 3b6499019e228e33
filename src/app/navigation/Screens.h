// Screens and scenes by name. Each feature registers its own, so that jumps, tasks and scene changes can name what
// others build. A name that nobody registered shows "暂未开放".
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace qv {

class BaseCtrl;
class QVScene;

using ScreenMaker = std::function<std::unique_ptr<BaseCtrl>(const Value& arguments)>;
using SceneMaker = std::function<std::unique_ptr<QVScene>(const Value& argument)>;  // null: the player stays

void addScreen(std::string name, ScreenMaker);
void addScene(std::string name, SceneMaker);
// A scene that shows an answer: it gets the whole reply, which is asked for whenever nobody brings one along.
void addScene(std::string name, std::string_view endpoint, SceneMaker);

bool hasScreen(std::string_view name);
bool hasScene(std::string_view name);
std::vector<std::string> screenNames();
std::vector<std::string> sceneNames();
std::string_view endpointOf(std::string_view scene);                                       // empty: it needs none
std::unique_ptr<BaseCtrl> makeScreen(std::string_view name, const Value& arguments = {});  // null: not open yet
std::unique_ptr<QVScene> makeScene(std::string_view name, const Value& argument = {});

// Makes the screen and puts it on top; null when it is not open yet or was refused.
BaseCtrl* pushScreen(std::string_view name, const Value& arguments = {});

// What happens for a name that nobody registered; the alert manager shows a toast.
void onMissingScreen(std::function<void(std::string_view name)>);

}  // namespace qv
