#include "base/Form.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "base/TextTools.h"

namespace qv {

namespace {

std::string escaped(std::string_view text, const auto& isSpecial) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string written;
    written.reserve(text.size());
    for (const char byte : text) {
        if (!isSpecial(byte)) {
            written += byte;
            continue;
        }
        const auto code = static_cast<unsigned char>(byte);
        written += {'%', kDigits[code / 16], kDigits[code % 16]};
    }
    return written;
}

std::string plain(std::string_view text) {
    std::string read;
    read.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char code = 0;
        const char* const digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            read += static_cast<char>(code);
            i += 2;
        } else {
            read += text[i] == '+' ? ' ' : text[i];
        }
    }
    return read;
}

}  // namespace

std::string formBody(const Value& fields) {
    constexpr std::string_view kSpecial("%&+\r\n\0", 6);
    const auto inValue = [=](char byte) { return kSpecial.find(byte) != std::string_view::npos; };
    const auto inName = [=](char byte) { return byte == '=' || inValue(byte); };
    std::string body;
    for (const std::string& name : fields.keys()) {
        const Value value = fields[name];
        if (value.isRecord() || value.isList()) continue;
        if (!body.empty()) body += '&';
        body += escaped(name, inName) + '=';
        if (!value.isFalse()) body += escaped(value.text(), inValue);
    }
    return body;
}

Value readForm(std::string_view body) {
    Value fields = Value::record();
    while (!body.empty()) {
        const std::string_view field = body.substr(0, body.find('&'));
        body.remove_prefix(std::min(field.size() + 1, body.size()));
        const std::size_t equals = std::min(field.find('='), field.size());
        if (equals > 0)
            fields.set(plain(field.substr(0, equals)), plain(field.substr(std::min(equals + 1, field.size()))));
    }
    return fields;
}

std::string urlencode(const Value& value) {
    const auto isSpecial = [](char byte) {
        const auto code = static_cast<unsigned char>(byte);
        return code >= 128 || !(std::isalnum(code) || byte == '.' || byte == '-' || byte == ' ');
    };
    return replaceAll(escaped(replaceAll(value.text(), "\n", "\r\n"), isSpecial), " ", "+");
}

std::string urldecode(std::string_view text) { return replaceAll(plain(text), "\r\n", "\n"); }

}  // namespace qv
