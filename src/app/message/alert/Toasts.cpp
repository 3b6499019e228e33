#include "app/message/alert/Toasts.h"

#include <algorithm>

#include "app/message/alert/AlertParts.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

namespace {

constexpr std::size_t kMost = 3;  // at a time

class Toast : public Node {
public:
    Toast(Node& layer, std::unique_ptr<Node> words, Size size) : layer_(&layer) {
        setSize(size);
        setAnchor(kByMiddle);
        setPosition(middle() - Vec2{0, kWay});
        passOpacity(true);
        const Vec2 centre{size.w / 2, size.h / 2};
        place(
            *this, qvdisplay::scale9BgCustom("home/pa_btframe_1.png", {0, 0, 236, 44}, {0, 11, 236, 22}, size), centre);
        place(*this, std::move(words), centre);
        run(seq(call([this] { moveOthers(); }), moveBy({0, kWay}, 0.1)));
    }

    void stay(double seconds) {
        stop(stays_);
        stays_ = run(seq(wait(0.1 + seconds), call([this] { leave(); })));
    }

private:
    static constexpr float kWay = 50;

    void moveOthers() {
        constexpr float kBetween = 6;
        for (const auto& older : layer_->children()) {
            if (older.get() == this) break;
            older->run(moveBy({0, size().h + kBetween}, 0.1));
        }
    }

    void leave() {
        setName("");  // what is said now is news again
        const auto next = [this] {
            Node& layer = *layer_;
            remove();
            showFirst(layer, kMost);
        };
        run(seq(together(moveBy({0, kWay}, 0.5), fadeOut(0.5)), call(next)));
    }

    Node* layer_;
    int stays_ = 0;
};

}  // namespace

void showToast(const Value& content, double seconds) {
    Node* layer = standingLayer("toasts");
    if (!layer) return;
    const std::string words = content.isList() ? content.json() : content.text();
    if (auto* same = dynamic_cast<Toast*>(words.empty() ? nullptr : layer->child(words))) return same->stay(seconds);
    const float width = Stage::get().view().w - 280, height = 50;
    std::unique_ptr<Node> made;
    if (content.isList() && content.size() > 0)
        made = createRow(content.at(0), height, 0.6f);
    else
        made = qvdisplay::newRichText({width - 40, 0}, content.text());
    const Size size{width, std::max(height, made->size().h + 16)};
    auto toast = std::make_unique<Toast>(*layer, std::move(made), size);
    toast->setName(words);
    toast->stay(seconds);
    toast->setAsleep(true);
    layer->adopt(std::move(toast));
    showFirst(*layer, kMost);
}

}  // namespace qv::alert
