#include "base/Value.h"

#include <charconv>
#include <cmath>
#include <cstdio>

#include "base/ValueShared.h"

namespace qv {

using Kind = Value::Shared::Kind;

namespace {

std::optional<double> readNumber(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return std::nullopt;
    text = text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
    if (text.front() == '+') text.remove_prefix(1);
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return std::nullopt;
    return number;
}

}  // namespace

std::string numberText(double number) {
    char buffer[40];
    std::snprintf(buffer, sizeof buffer, "%.14g", number == 0 ? 0.0 : number);
    return buffer;
}

std::size_t Value::Shared::find(std::string_view key) const {
    if (fields.size() < kIndexed) {
        for (std::size_t i = 0; i < fields.size(); ++i)
            if (fields[i].key == key) return i;
        return fields.size();
    }
    if (index.empty())
        for (std::size_t i = 0; i < fields.size(); ++i) index.emplace(fields[i].key, i);
    const auto found = index.find(key);
    return found == index.end() ? fields.size() : found->second;
}

void Value::Shared::put(std::string_view key, Value value) {
    const std::size_t place = find(key);
    if (place < fields.size()) {
        fields[place].value = std::move(value);
        return;
    }
    fields.push_back({std::string(key), std::move(value)});
    if (!index.empty()) index.emplace(fields.back().key, place);
}

Value::Value(bool yes) : shared_(std::make_shared<Shared>(Kind::Bool)) { shared_->yes = yes; }
Value::Value(int number) : Value(static_cast<std::int64_t>(number)) {}
Value::Value(std::int64_t number) : shared_(std::make_shared<Shared>(Kind::Whole)) { shared_->whole = number; }
Value::Value(double number) : shared_(std::make_shared<Shared>(Kind::Real)) {
    shared_->real = std::isfinite(number) ? number : 0;
}
Value::Value(const char* text) : Value(std::string(text)) {}
Value::Value(std::string text) : shared_(std::make_shared<Shared>(Kind::Text)) { shared_->text = std::move(text); }

Value Value::record(std::initializer_list<std::pair<const char*, Value>> fields) {
    Value made(std::make_shared<Shared>(Kind::Record));
    for (const auto& [key, value] : fields) made.set(key, value);
    return made;
}

Value Value::list(std::vector<Value> rows) {
    Value made(std::make_shared<Shared>(Kind::List));
    made.shared_->rows = std::move(rows);
    return made;
}

bool Value::sameText(const Value& other) const { return present() && other.present() && text() == other.text(); }

bool Value::is(double number) const { return isNumber() && num() == number; }
bool Value::isFalse() const { return present() && shared_->kind == Kind::Bool && !shared_->yes; }
bool Value::isNumber() const { return present() && (shared_->kind == Kind::Whole || shared_->kind == Kind::Real); }
bool Value::isText() const { return present() && shared_->kind == Kind::Text; }

bool Value::isRecord() const {
    return present() && (shared_->kind == Kind::Record || (shared_->kind == Kind::List && shared_->rows.empty()));
}

bool Value::isList() const {
    return present() && (shared_->kind == Kind::List || (shared_->kind == Kind::Record && shared_->fields.empty()));
}

double Value::num(double otherwise) const {
    if (!present()) return otherwise;
    switch (shared_->kind) {
        case Kind::Whole:
            return static_cast<double>(shared_->whole);
        case Kind::Real:
            return shared_->real;
        case Kind::Bool:
            return shared_->yes ? 1 : 0;
        case Kind::Text:
            return readNumber(shared_->text).value_or(otherwise);
        default:
            return otherwise;
    }
}

std::int64_t Value::whole(std::int64_t otherwise) const {
    if (present() && shared_->kind == Kind::Whole) return shared_->whole;
    const double number = std::floor(num(static_cast<double>(otherwise)));
    constexpr double kLimit = 9.2e18;
    return std::abs(number) < kLimit ? static_cast<std::int64_t>(number) : otherwise;
}

std::string Value::text(std::string_view otherwise) const {
    if (!present()) return std::string(otherwise);
    switch (shared_->kind) {
        case Kind::Whole:
            return std::to_string(shared_->whole);
        case Kind::Real:
            return numberText(shared_->real);
        case Kind::Bool:
            return shared_->yes ? "true" : "false";
        case Kind::Text:
            return shared_->text;
        default:
            return std::string(otherwise);
    }
}

Value Value::operator[](std::string_view key) const {
    if (!present() || shared_->kind != Kind::Record) return {};
    const std::size_t place = shared_->find(key);
    return place < shared_->fields.size() ? shared_->fields[place].value : Value();
}

Value Value::at(std::size_t row) const {
    if (!present() || shared_->kind != Kind::List || row >= shared_->rows.size()) return {};
    return shared_->rows[row];
}

std::size_t Value::size() const {
    if (!present()) return 0;
    return shared_->kind == Kind::List ? shared_->rows.size() : shared_->fields.size();
}

std::vector<std::string> Value::keys() const {
    std::vector<std::string> names;
    if (!present()) return names;
    names.reserve(shared_->fields.size());
    for (const auto& field : shared_->fields) names.push_back(field.key);
    return names;
}

void Value::set(std::string_view key, Value value) {
    if (!value.present()) return erase(key);
    if (!present()) shared_ = std::make_shared<Shared>(Kind::Record);
    if (!isRecord()) return;
    shared_->kind = Kind::Record;
    shared_->put(key, std::move(value));
}

void Value::erase(std::string_view key) {
    if (!present() || shared_->kind != Kind::Record) return;
    const std::size_t place = shared_->find(key);
    if (place == shared_->fields.size()) return;
    shared_->fields.erase(shared_->fields.begin() + static_cast<std::ptrdiff_t>(place));
    shared_->index.clear();
}

void Value::push(Value value) {
    if (!present()) shared_ = std::make_shared<Shared>(Kind::List);
    if (!isList()) return;
    shared_->kind = Kind::List;
    shared_->rows.push_back(std::move(value));
}

void Value::setAt(std::size_t row, Value value) {
    if (present() && row < shared_->rows.size()) shared_->rows[row] = std::move(value);
}

void Value::eraseAt(std::size_t row) {
    if (present() && row < shared_->rows.size())
        shared_->rows.erase(shared_->rows.begin() + static_cast<std::ptrdiff_t>(row));
}

void Value::merge(const Value& fields) {
    if (!fields.present()) return;
    const Value source = fields;  // merging a record into itself changes nothing
    if (source.same(*this)) return;
    for (const auto& field : source.shared_->fields) set(field.key, field.value);
}

Value Value::copy() const {
    if (!present()) return {};
    Value made(std::make_shared<Shared>(*shared_));
    for (auto& field : made.shared_->fields) field.value = field.value.copy();
    for (auto& row : made.shared_->rows) row = row.copy();
    return made;
}

}  // namespace qv
