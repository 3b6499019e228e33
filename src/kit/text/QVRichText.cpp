#include "kit/text/QVRichText.h"

#include <algorithm>
#include <cctype>
#include <limits>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr float kPressedLink = 0.98f;

// A number or a Latin word would go on behind the break.
bool cutsWord(std::string_view text, std::size_t at) {
    const auto inWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) != 0; };
    return at > 0 && at < text.size() && inWord(text[at - 1]) && inWord(text[at]);
}

}  // namespace

QVRichText::QVRichText(RichTextOptions options, LinkCallback linkCallback)
    : options_(std::move(options)),
      linkCallback_(std::move(linkCallback)),
      reader_(
          {.size = options_.fontSize,
           .colour = options_.textColor,
           .font = options_.font,
           .outline = options_.outline}),
      contentNode_(add<Node>()) {
    passOpacity(true);
    contentNode_->passOpacity(true);
}

void QVRichText::setString(const Value& text) {
    if (!text.present()) return;
    text_ = text.text();
    if (wrapSize_)
        setSize(*wrapSize_);
    else
        wrapSize_ = size();
    contentNode_->removeChildren();
    rows_.clear();
    if (wrapSize_->w <= 0) widest_ = 0;  // a row of its own length: a title stays in the middle
    addNewLine();
    for (const RichText::Piece& piece : reader_.read(text_)) {
        if (full()) break;
        switch (piece.kind) {
            case RichText::Piece::Kind::Text:
                addRichLabel(piece);
                break;
            case RichText::Piece::Kind::Picture:
                addImg(piece);
                break;
            case RichText::Piece::Kind::Face:
                addFace(piece);
                break;
            case RichText::Piece::Kind::LineEnd:
                addNewLine();
                break;
            case RichText::Piece::Kind::OwnTag:
                break;
        }
    }
    format();
}

void QVRichText::setVerticalAlignment(AlignY alignment) {
    alignment_ = alignment;
    if (wrapSize_) format();
}

void QVRichText::setAdditionalKerning(float kerning) {
    kerning_ = kerning;
    if (wrapSize_) setString(text_);
}

TextStyle QVRichText::labelStyle(const RichText::Style& style, float outline) const {
    return {.size = style.size, .colour = style.colour, .font = style.font, .outline = outline, .kerning = kerning_};
}

// Fills the rest of the row, then as many rows as the run needs.
void QVRichText::addRichLabel(const RichText::Piece& piece) {
    const TextStyle style = labelStyle(piece.style, piece.style.outline);
    std::string_view rest = piece.text;
    while (!rest.empty() && !full()) {
        const float room = wrapSize_->w > 0 ? wrapSize_->w - pen_ : std::numeric_limits<float>::max();
        const auto [bytes, width] = fitText(rest, style, room);
        if (pen_ > 0 && (width > room || cutsWord(rest, bytes))) {  // the next row has more room
            if (const std::size_t sign = boundToLineBefore(rest); sign > 0) {
                addLine(std::string(rest.substr(0, sign)), piece);
                rest.remove_prefix(sign);
                if (rest.empty()) break;
            }
            addNewLine();
            continue;
        }
        std::string_view line = rest.substr(0, bytes);
        rest.remove_prefix(bytes);
        if (!rest.empty())
            while (line.ends_with(' ')) line.remove_suffix(1);
        if (!line.empty()) addLine(std::string(line), piece);
        if (!rest.empty()) addNewLine();
    }
}

void QVRichText::addLine(std::string text, const RichText::Piece& piece) {
    const RichText::Style& style = piece.style;
    if (!style.link) {
        auto label = std::make_unique<Label>(text, labelStyle(style, style.outline));
        setBaseProperty(std::move(label), false, -style.outline);
        return;
    }
    const float outline = style.outline > 0 ? style.outline : options_.doOutline;
    auto label = std::make_unique<Label>(text, labelStyle(style, outline));
    label->setAnchor({0, 0});
    const Size size = label->size();
    auto link = createLink(size, *style.link, false);
    link->adopt(std::move(label));
    if (options_.underLine) {
        constexpr float kHeight = 2, kAboveBottom = 4;
        link->add<ColourBox>(style.colour, Size{size.w, kHeight})->setPosition({0, kAboveBottom});
    }
    setBaseProperty(std::move(link), true, -style.outline);
}

void QVRichText::addImg(const RichText::Piece& piece) {
    if (piece.size.w <= 0 || piece.size.h <= 0) return;
    auto picture = std::make_unique<Sprite>(piece.text);
    if (picture->empty()) return;
    picture->setSize(piece.size);
    makeRoom(piece.size.w);
    if (!piece.style.link) return setBaseProperty(std::move(picture), true);
    auto link = createLink(piece.size, *piece.style.link, true);
    picture->setAnchor({0, 0});
    link->adopt(std::move(picture));
    setBaseProperty(std::move(link), true);
}

void QVRichText::addFace(const RichText::Piece& piece) {
    const Value record = Value::parse(piece.text).value_or(Value());
    if (!record.isRecord()) return;
    FaceOptions options{.noTips = true};
    if (const auto& link = piece.style.link)
        options.callback = [this, link = *link](FaceButton& face) { linkCallback_(*face.touchBtn, link); };
    auto face = std::make_unique<FaceButton>(record, std::move(options));
    if (piece.style.link && face->touchBtn) face->touchBtn->setData(*piece.style.link);
    face->setScale(static_cast<float>(record["scale"].num(1)));
    makeRoom(face->size().w * face->scaleX());
    setBaseProperty(std::move(face), true);
}

std::unique_ptr<qvButton> QVRichText::createLink(Size size, const std::string& link, bool swallows) {
    auto button = std::make_unique<qvButton>(
        Vec2{},
        ButtonOptions{.size = size, .swallowTouches = swallows, .clickCallback = [this, link](qvButton& pressed) {
                          linkCallback_(pressed, link);
                      }});
    button->setActionScale(kPressedLink);
    button->setData(link);
    return button;
}

void QVRichText::makeRoom(float width) {
    if (wrapSize_->w > 0 && pen_ > 0 && pen_ + width > wrapSize_->w) addNewLine();
}

// Puts a piece at the pen. Outlines of neighbours overlap: the adjustment takes them out of the way that the pen goes.
void QVRichText::setBaseProperty(std::unique_ptr<Node> piece, bool custom, float adjustment) {
    if (wrapSize_->w > 0 && pen_ > wrapSize_->w) addNewLine();
    if (full()) return;
    const float width = (piece->size().w + adjustment) * piece->scaleX(), height = piece->size().h * piece->scaleY();
    piece->setAnchor({custom ? 0.5f : 0.0f, 0});
    piece->setPosition({custom ? pen_ + width / 2 : pen_, 0});
    Row& row = rows_.back();
    row.height = std::max(row.height, height);
    row.pieces.push_back(piece.get());
    widest_ = std::max(widest_, piece->box().x + piece->box().w);
    contentNode_->adopt(std::move(piece));
    pen_ += width + adjustment;
}

void QVRichText::addNewLine() {
    rows_.emplace_back();
    pen_ = 0;
}

void QVRichText::format() {
    const bool middle = alignment_ == AlignY::Middle;
    float above = 0;
    for (const Row& row : rows_) {
        if (row.pieces.empty()) continue;  // empty rows take no room
        if (above > 0) above += verticalSpace_;
        for (Node* piece : row.pieces) {
            piece->setAnchor({piece->anchor().x, middle ? 0.5f : 0});
            piece->setPosition({piece->position().x, -(above + (middle ? row.height / 2 : row.height))});
        }
        above += row.height;
    }
    if (autoFixSize) setSize({widest_, above});
    contentNode_->setPosition({0, size().h});
}

}  // namespace qv
