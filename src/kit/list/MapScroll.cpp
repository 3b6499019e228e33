#include "kit/list/MapScroll.h"

#include "engine/Store.h"

namespace qv {

MapScroll::MapScroll(Size view, MapScrollOptions options)
    : ScrollView(view, options.way), place_(std::move(options.place)) {
    setBounces(false);
    setInnerSize(options.contents);
    const Store* store = place_.empty() ? nullptr : Store::find();
    const Value kept = store ? store->read(place_) : Value();
    if (kept.present())
        setOffset({static_cast<float>(kept.at(0).num()), static_cast<float>(kept.at(1).num())});
    else
        jumpToPercent({50, 50});
}

void MapScroll::centreOn(Vec2 point) { setOffset(Vec2{size().w / 2, size().h / 2} - point * zoom()); }

void MapScroll::onExit() {
    ScrollView::onExit();
    if (Store* store = place_.empty() ? nullptr : Store::find())
        store->set(place_, Value::list({static_cast<double>(offset().x), static_cast<double>(offset().y)}));
}

}  // namespace qv
