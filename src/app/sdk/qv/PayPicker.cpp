#include "app/sdk/qv/PayPicker.h"

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"

namespace qv {
namespace {

constexpr float kRowHeight = 104;
constexpr Colour kLine{54, 32, 7, 180};

void addLabel(Node& parent, std::string_view text, float size, Vec2 left, Colour colour = kBlack) {
    auto* label = parent.add<Label>(text, TextStyle{.size = size, .colour = colour});
    label->setAnchor({0, 0.5f});
    label->setPosition(left);
}

class PayPicker : public Node {
public:
    using Chosen = std::function<void(const Value&)>;

    PayPicker(Size view, const Value& methods, const std::string& price, Chosen chosen) : chosen_(std::move(chosen)) {
        setSize(view);
        setZ(gameSys::kUI_ZORDER_LOADING_88888 + 2);  // a payment's cover lies over the scene
        add<qvButton>(
            Vec2{view.w / 2, view.h / 2},
            ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = [this] { choose({}); }});
        add<ColourBox>(Colour{0, 0, 0, 100}, view);

        const Size size{view.w - 20, kRowHeight * static_cast<float>(methods.size()) + 240};
        auto* panel = add<Scale9>("sdk/white_bg.png", Rect{}, Rect{15, 15, 10, 10}, size);
        panel->setAnchor({0.5f, 0.5f});
        panel->setPosition({view.w / 2, view.h / 2});
        addLabel(*panel, I18N("选择支付方式"), 35, {40, size.h - 70});
        panel->add<qvButton>(
            Vec2{size.w - 74, size.h - 68},
            ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = [this] { choose({}); }});
        addLabel(*panel, I18N("充值金额"), 35, {size.w - 350, 60});
        addLabel(*panel, price, 35, {size.w - 170, 60}, gameSys::redColor);
        for (std::size_t i = 0; i < methods.size(); ++i)
            addRow(*panel, methods.at(i), size.h - 160 - kRowHeight * static_cast<float>(i), i + 1 == methods.size());
    }

    void choose(const Value& method) {
        remove();
        if (const auto chosen = std::exchange(chosen_, {})) chosen(method);
    }

private:
    void addRow(Node& panel, const Value& method, float middle, bool isLast) {
        const Size size{panel.size().w - 60, kRowHeight};
        auto* row = panel.add<qvButton>(
            Vec2{panel.size().w / 2, middle},
            ButtonOptions{.size = size, .isScale = false, .clickCallback = [this, method] { choose(method); }});
        row->add<ColourBox>(kLine, Size{size.w, 1})->setPosition({0, size.h - 1});
        if (isLast) row->add<ColourBox>(kLine, Size{size.w, 1});
        auto* icon = row->add<Sprite>(method["icon"].text());
        icon->setPosition({36 + icon->size().w / 2, size.h / 2});
        addLabel(*row, method["name"].text(), 30, {36 + icon->size().w + 47, size.h / 2});
        row->add<Sprite>("sdk/goon.png")->setPosition({size.w - 44, size.h / 2});
    }

    Chosen chosen_;
};

}  // namespace

void createPayUI(const Value& methods, const std::string& price, std::function<void(const Value&)> chosen) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return chosen({});
    if (auto* old = static_cast<PayPicker*>(scene->child("pay_picker"))) old->choose({});  // its payment ends
    scene->add<PayPicker>(scene->size(), methods, price, std::move(chosen))->setName("pay_picker");
}

}  // namespace qv
