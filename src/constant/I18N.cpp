#include "constant/I18N.h"

#include <cstdio>
#include <fstream>
#include <sstream>

namespace qv {
namespace {

struct Texts {
    Value table = Value::record();   // key → text
    Value markup = Value::record();  // text → marked-up text, or {piece: [opening, closing]}
    std::filesystem::path collectIn{};
};
Texts texts;

Value readTable(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream content;
    content << in.rdbuf();
    return Value::parse(content.str()).value_or(Value::record());
}

// Written whole beside the old file and swapped in, so that no crash leaves half a table.
void addMissing(std::string_view key) {
    texts.table.set(key, "");
    if (texts.collectIn.empty()) return;
    std::string json = "{";
    for (const std::string& known : texts.table.keys())
        json += (json.size() > 1 ? ",\n" : "\n") + Value(known).json() + ": " + texts.table[known].json();
    const std::filesystem::path fresh = texts.collectIn.string() + ".new";
    std::ofstream out(fresh, std::ios::binary);
    out << json << "\n}\n";
    out.close();
    std::error_code failed;
    if (out) std::filesystem::rename(fresh, texts.collectIn, failed);
    if (!out || failed) texts.collectIn.clear();  // a packaged copy: nothing to collect for
}

std::string wrapped(std::string text, const Value& pieces) {
    for (const std::string& piece : pieces.keys()) {
        const std::string opening = pieces[piece].at(0).text(), closing = pieces[piece].at(1).text();
        if (piece.empty()) continue;
        for (std::size_t at = text.find(piece); at != std::string::npos; at = text.find(piece, at)) {
            text.insert(at + piece.size(), closing).insert(at, opening);
            at += opening.size() + piece.size() + closing.size();
        }
    }
    return text;
}

struct Placeholder {
    bool zeros = false;
    int width = 0, decimals = -1;
    char kind = 0;  // 0: no placeholder, the "%" is plain text
    std::size_t length = 1;
};

Placeholder readPlaceholder(std::string_view text) {
    Placeholder result;
    std::size_t at = 1;
    const auto digit = [&] { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    if (digit()) result.zeros = text[at] == '0';
    for (; digit() && result.width < 100; ++at) result.width = result.width * 10 + (text[at] - '0');
    if (at < text.size() && text[at] == '.')
        for (++at, result.decimals = 0; digit() && result.decimals < 10; ++at)
            result.decimals = result.decimals * 10 + (text[at] - '0');
    if (at < text.size() && std::string_view("dsf%").find(text[at]) != std::string_view::npos) {
        result.kind = text[at];
        result.length = at + 1;
    }
    return result;
}

std::string fill(const Placeholder& place, const Value& argument) {
    std::string text;
    if (place.kind == 'f') {
        char buffer[400];
        std::snprintf(buffer, sizeof buffer, "%.*f", place.decimals < 0 ? 6 : place.decimals, argument.num());
        text = buffer;
    } else if (place.kind == 'd' && argument.isNumber()) {
        text = std::to_string(argument.whole());
    } else {
        text = argument.text();
    }
    const auto width = static_cast<std::size_t>(place.width);
    if (text.size() >= width) return text;
    const std::size_t sign = place.zeros && text.starts_with('-') ? 1 : 0;
    return text.insert(sign, width - text.size(), place.zeros ? '0' : ' ');
}

}  // namespace

void loadTexts(const std::filesystem::path& document, const std::filesystem::path& markup, bool collect) {
    texts.table = readTable(document);
    texts.markup = readTable(markup);
    texts.collectIn = collect && texts.table.size() > 0 ? document : std::filesystem::path();
}

std::string translated(std::string_view key) {
    const Value entry = texts.table[key];
    if (!entry.present()) addMissing(key);
    std::string text = entry.text();
    if (text.empty()) text = key;
    const Value markup = texts.markup[text];
    if (!markup.present()) return text;
    return markup.isText() ? markup.text() : wrapped(std::move(text), markup);
}

std::string formatText(std::string_view text, std::initializer_list<Value> arguments) {
    std::string result;
    auto argument = arguments.begin();
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t percent = std::min(text.find('%', at), text.size());
        result += text.substr(at, percent - at);
        if (percent == text.size()) break;
        const Placeholder place = readPlaceholder(text.substr(percent));
        if (place.kind == '%')
            result += '%';
        else if (place.kind != 0 && argument != arguments.end())
            result += fill(place, *argument++);
        else
            result += text.substr(percent, place.length);
        at = percent + place.length;
    }
    return result;
}

}  // namespace qv
