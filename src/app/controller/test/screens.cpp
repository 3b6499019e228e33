#include "app/controller/test/screens.h"

#include "app/controller/test/BookCtrl.h"
#include "app/controller/test/SpinCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerTestScreens() {
    addScreen("BookCtrl", [](const Value&) { return std::make_unique<BookCtrl>(); });
    addScreen("SpinCtrl", [](const Value& hero) { return std::make_unique<SpinCtrl>(hero.integer(1001)); });
}

}  // namespace qv
