#include "kit/text/RichTexts.h"

#include "kit/qvButton.h"

namespace qv::qvdisplay {

namespace {

void richTextAction(qvButton& piece, const std::string& link) {
    const Value action = Value::parse(link).value_or(Value());
    if (LinkActions* actions = LinkActions::find(); actions && action.present()) actions->executeAction(action, piece);
}

}  // namespace

std::unique_ptr<QVRichText> newRichText(Size size, const Value& text, NewRichTextOptions options) {
    constexpr float kLeast = 10;
    auto made = std::make_unique<QVRichText>(
        RichTextOptions{
            .fontSize = options.size,
            .textColor = options.color,
            .font = options.font,
            .outline = options.outline,
            .underLine = options.underline,
            .doOutline = options.doOutLine},
        richTextAction);
    made->setSize(size);
    made->setVerticalSpace(options.verticalSpace);
    made->setString(text);
    const bool fits = size.h <= 0 || made->size().h <= size.h || options.size <= kLeast;
    if (fits) return made;
    --options.size;
    return newRichText(size, text, std::move(options));
}

}  // namespace qv::qvdisplay
