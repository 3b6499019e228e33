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
    auto made = std::make_unique<QVRichText>(
        RichTextOptions{
            .fontSize = options.size,
            .textColor = options.color,
            .font = std::move(options.font),
            .outline = options.outline,
            .underLine = options.underline,
            .doOutline = options.doOutLine},
        richTextAction);
    made->setSize(size);
    made->setVerticalSpace(options.verticalSpace);
    made->setString(text);
    return made;
}

}  // namespace qv::qvdisplay
