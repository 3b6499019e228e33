#include "app/parts/InputView.h"

#include "app/message/qvAlertManager.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "base/TextTools.h"
#include "base/Utf8.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/EditBox.h"
#include "engine/Font.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {
namespace {

constexpr float kBarHeight = 120;
constexpr std::string_view kSpecialSpace = "\u2006";

// Input methods put a narrow space between syllables; it does not count and is taken out, as is what nobody could read.
std::string readableText(std::string_view text) {
    const Font& font = Font::named(gameSys::fontName_Hei);
    std::string kept;
    for (const auto& [code, bytes] : Characters(text))
        if (bytes != kSpecialSpace && !takesNoRoom(code) && (code < U' ' || font.draws(code))) kept += bytes;
    return kept;
}

// Whether a touch would reach this button without the bar. It may let what holds it have the touch, too, as in a list.
bool isOpen(const Node& button, const InputView& bar, Vec2 at) {
    if (!button.screenBox().contains(at)) return false;
    for (const Node* taker : Stage::get().takers(at))
        if (taker != &bar && taker->screenBox().contains(at)) return button.isPartOf(*taker);
    return false;
}

}  // namespace

InputView* InputView::show(Node& asks, Done done, InputOptions options) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return nullptr;
    auto* view = scene->add<InputView>(asks.scope().wrap(std::move(done)), std::move(options));
    view->openKeyboard();  // a desktop's keyboard covers nothing
    view->run(forever(call([view, asker = Weak<Node>(&asks)] {
        if (!asker) view->closePage();
    })));
    return view;
}

InputView::InputView(Done done, InputOptions options)
    : done_(std::move(done)), maxLength_(options.maxlength), severalLines_(options.severalLines) {
    const Size view = Stage::get().view();
    setSize(view);
    setZ(gameSys::kUI_ZORDER_INPUT_99990);
    const auto isBeside = [this](const Touch& touch) { return touch.at.y < size().h - kBarHeight; };
    const auto leave = [this, before = options.text] { box_->text() == before ? closePage() : finish(false); };
    onTouch(
        {.began =
             [this, isBeside, leave, sender = Weak(options.sender)](const Touch& touch) {
                 const bool sends = sender && touch.seen && isBeside(touch) && isOpen(*sender.get(), *this, touch.at);
                 if (sends) leave();
                 return !sends;  // the button itself takes it
             },
         .ended =
             [isBeside, leave](const Touch& touch) {
                 if (isBeside(touch)) leave();
             },
         .cancelled = [](const Touch&) {}});  // the second tap on the field that has opened it

    const float middle = view.h - kBarHeight / 2, width = view.w - 170;
    add<ColourBox>(Colour{6, 9, 14, 210}, Size{view.w, kBarHeight})->setPosition({0, view.h - kBarHeight});
    place<Scale9>(*this, {15, middle}, kByLeft, "home/input_bg.png", Rect{}, Rect{15, 15, 1, 1}, Size{width, 74});

    box_ = add<EditBox>(
        Size{width - 30, 70}, EditBoxOptions{
                                  .fontSize = 32,
                                  .colour = options.textColor,
                                  .hint = options.placeholder,
                                  .changed = [this] { changed(); },
                                  .returned = [this] { finish(false); }});
    box_->setPosition({15 + width / 2, middle});
    box_->setText(options.text);

    add<qvButton>(
        Vec2{view.w - 15 - 52, middle}, ButtonOptions{
                                            .size = Size{104, 74},
                                            .normalPath = "home/input_btn.png",
                                            .text = I18N("确定"),
                                            .fontsize = gameSys::fontSize36,
                                            .fontcolor = kBlack,
                                            .outline = 0,
                                            .clickCallback = [this] { finish(false); }});
}

std::string InputView::typed() const {
    std::string text = readableText(box_->text());
    return severalLines_ ? text : oneLine(std::move(text));
}

void InputView::changed() {
    std::string text = box_->text();
    if (text.ends_with('\n')) {
        text.pop_back();
        box_->setText(text);
        return finish(false);
    }
    if (utf8Charlen(typed()) > maxLength_) finish(true);
}

void InputView::finish(bool tooLong) {
    if (finished_) return;
    finished_ = true;
    const std::string whole = typed(), text = getSubUtf8Str(whole, maxLength_);
    box_->setText(text);
    if (tooLong || text != whole)
        gqvAlertManager().createAlertView0(
            {.title = I18N("提示"),
             .content = I18N("最大输入字数%d个", utf8Charlen(text)),
             .buttons = {{.name = I18N("确定")}}});
    closePage();
    done_(text);
}

void InputView::openKeyboard() { box_->open(); }
void InputView::closeKeyboard() { box_->close(); }

void InputView::closePage() {
    finished_ = true;
    closeKeyboard();
    stopActions();
    run(seq(wait(0.01), removeSelf()));
}

}  // namespace qv
