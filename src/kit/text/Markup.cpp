#include "kit/text/Markup.h"

#include <algorithm>
#include <cmath>

#include "base/TextTools.h"
#include "base/Utf8.h"
#include "base/Value.h"
#include "kit/text/Colours.h"

namespace qv::RichText {

namespace {

constexpr std::string_view kBracket = "\uF05B";  // stands for a "[" that opens no tag
constexpr std::string_view kNames[] = {"color", "size", "font", "outline", "img", "do", "face"};
constexpr std::string_view kMoving[] = {"blink ", "rotate ", "scale "};

float number(std::string_view text, float otherwise, float most) {
    const double read = Value(std::string(text)).num(otherwise);
    return std::isfinite(read) && read >= 0 ? static_cast<float>(std::min<double>(read, most)) : otherwise;
}

Colour colour(std::string_view value, bool bare) {
    if (value.size() == 7 && value[0] == '#') return qvdisplay::hexToRGB(value);
    if (value.size() == 6 && bare) return qvdisplay::hexToRGB(value);
    if (value.size() == 4 && value[0] == '#')
        return qvdisplay::hexToRGB(std::string{value[1], value[1], value[2], value[2], value[3], value[3]});
    return kBlack;
}

Size pictureSize(std::string_view value) {
    constexpr float kLargest = 2000;
    const std::size_t star = value.find('*');
    if (star == value.npos) return {};
    return {number(value.substr(0, star), 0, kLargest), number(value.substr(star + 1), 0, kLargest)};
}

}  // namespace

std::string plain(std::string_view typed) {
    return replaceAll(replaceAll(repairUtf8(std::string(typed)), kBracket, ""), "[", kBracket);
}

bool Reader::moves(std::string_view tag) const {
    return dialect_.ownTags && std::ranges::any_of(kMoving, [&](auto name) { return tag.starts_with(name); });
}

bool Reader::opensTag(std::string_view text) const {
    if (moves(text)) return true;
    if (text.starts_with('/')) text.remove_prefix(1);
    return std::ranges::any_of(
        kNames, [&](std::string_view name) { return text.starts_with(name) && (dialect_.faces || name != "face"); });
}

std::vector<Piece> Reader::read(std::string_view raw) {
    const std::string text = repairUtf8(std::string(raw));
    now_.colour = normal_.colour;
    now_.size = normal_.size;
    now_.link.reset();
    pieces_.clear();

    const std::string_view all = text;
    std::size_t run = 0, at = 0;
    while (at < all.size()) {
        if (all[at] == '\n') {
            add(Piece::Kind::Text, all.substr(run, at - run));
            pieces_.push_back({.kind = Piece::Kind::LineEnd, .style = now_});
            run = ++at;
        } else if (all[at] == '[' && opensTag(all.substr(at + 1))) {
            addRun(all.substr(run, at - run));
            const std::size_t end = all.find(']', at);
            const std::string_view tag = all.substr(at + 1, end - at - 1);
            const bool isWord = end < all.size() && moves(tag);
            if (end >= all.size() - 1 && !isWord) return std::move(pieces_);  // a tag that ends the text does nothing
            readTag(tag);
            run = at = end + 1;
        } else {
            ++at;
        }
    }
    add(Piece::Kind::Text, all.substr(run));
    return std::move(pieces_);
}

void Reader::add(Piece::Kind kind, std::string_view text, Size size) {
    if (!text.empty()) pieces_.push_back({kind, replaceAll(std::string(text), kBracket, "["), now_, size});
}

// A run that a tag ends may be the name of a picture or the record of a face.
void Reader::addRun(std::string_view run) {
    if (run.empty()) return;
    if (picture_) {
        add(Piece::Kind::Picture, trim(run), *picture_);
        picture_.reset();
    } else if (face_) {
        add(Piece::Kind::Face, run);
        face_ = false;
    } else {
        add(Piece::Kind::Text, run);
    }
}

void Reader::readTag(std::string_view tag) {
    if (tag.ends_with("/color")) now_.colour = normal_.colour;
    if (tag.ends_with("/size")) now_.size = normal_.size;
    if (tag.ends_with("/font")) now_.font = normal_.font;
    if (tag.ends_with("/outline")) now_.outline = normal_.outline;
    if (tag.ends_with("/do")) now_.link.reset();
    if (tag.ends_with("/face")) face_ = false;

    tag = trim(tag);
    const auto name = std::ranges::find_if(kNames, [&](std::string_view n) { return tag.starts_with(n); });
    if (name == std::end(kNames)) {
        if (dialect_.ownTags) add(Piece::Kind::OwnTag, tag);
        return;
    }
    const std::string_view value = trim(tag.substr(std::min(name->size() + 1, tag.size())));
    if (*name == "color") now_.colour = colour(value, dialect_.bareColours);
    if (*name == "size") now_.size = number(value, normal_.size, 200);
    if (*name == "font") now_.font = value;
    if (*name == "outline") now_.outline = number(value, normal_.outline, 10);
    if (*name == "img") picture_ = pictureSize(value);
    if (*name == "do") now_.link = replaceAll(std::string(value), kBracket, "[");
    if (*name == "face") face_ = true;
}

}  // namespace qv::RichText
