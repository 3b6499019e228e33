#include "app/navigation/OnTop.h"

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"

namespace qv {

bool isOnTop(const Node& asking) {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    return top && asking.isPartOf(*top);
}

void askToShow(Node& asking, std::string_view path, const Value& parm, Use show) {
    const unsigned wish = ++gqvLayerManager().wishes;
    ask(asking, path, parm, [&asking, wish, show = std::move(show)](const Value& data) {
        if (data.present() && isOnTop(asking) && wish == gqvLayerManager().wishes) show(data);
    });
}

}  // namespace qv
