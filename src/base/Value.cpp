#include "base/Value.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <limits>

#include "base/TextTools.h"
#include "base/ValueShared.h"

namespace qv {

namespace {

std::optional<double> readNumber(std::string_view text) {
    text = trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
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
    if (fields.size() <= kIndexed) {
        std::size_t place = 0;
        while (place < fields.size() && fields[place].key != key) ++place;
        return place;
    }
    if (index_.empty()) buildIndex();
    const std::uint32_t entry = index_[slotOf(key)];
    return entry == 0 ? fields.size() : entry - 1;
}

std::size_t Value::Shared::slotOf(std::string_view key) const {
    std::size_t slot = std::hash<std::string_view>{}(key);
    while (true) {
        slot &= index_.size() - 1;
        if (index_[slot] == 0 || fields[index_[slot] - 1].key == key) return slot;
        ++slot;
    }
}

void Value::Shared::buildIndex() const {
    index_.assign(std::bit_ceil(fields.size() * 4), 0);  // room to grow to twice the fields
    for (std::size_t place = 0; place < fields.size(); ++place)
        index_[slotOf(fields[place].key)] = static_cast<std::uint32_t>(place + 1);
}

void Value::Shared::put(std::string_view key, Value value) {
    const std::size_t place = find(key);
    if (place < fields.size()) {
        fields[place].value = std::move(value);
        return;
    }
    fields.push_back({std::string(key), std::move(value)});
    if (fields.size() * 2 > index_.size())
        index_.clear();
    else
        index_[slotOf(fields.back().key)] = static_cast<std::uint32_t>(fields.size());
}

void Value::Shared::erase(std::size_t place) {
    fields.erase(fields.begin() + static_cast<std::ptrdiff_t>(place));
    index_.clear();
}

// Written here, not in the header: thousands of places copy Values, and none of them should compile a variant.
Value::Value() noexcept = default;
Value::Value(const Value&) = default;
Value::Value(Value&& other) noexcept : data_(std::exchange(other.data_, {})) {}  // leaves an absent one
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&& other) noexcept {
    data_ = std::exchange(other.data_, {});
    return *this;
}
Value::~Value() = default;

Value::Value(bool yes) : data_(yes) {}
Value::Value(int number) : data_(std::int64_t{number}) {}
Value::Value(std::int64_t number) : data_(number) {}
Value::Value(std::size_t number) : Value(static_cast<std::int64_t>(number)) {}
Value::Value(double number) : data_(std::isfinite(number) ? number : 0.0) {}
Value::Value(const char* text) : data_(std::string(text)) {}
Value::Value(std::string text) : data_(std::move(text)) {}
Value::Value(std::string_view text) : data_(std::string(text)) {}
Value::Value(std::initializer_list<std::pair<const char*, Value>> fields) : Value(record(fields)) {}

Value Value::record(std::initializer_list<std::pair<const char*, Value>> fields) {
    Value made(std::make_shared<Shared>());
    made.shared()->isRecord = true;
    for (const auto& [key, value] : fields) made.set(key, value);
    return made;
}

Value Value::list(std::vector<Value> rows) {
    Value made(std::make_shared<Shared>());
    made.shared()->rows = std::move(rows);
    return made;
}

Value::Shared* Value::shared() const {
    const auto* const shared = std::get_if<std::shared_ptr<Shared>>(&data_);
    return shared ? shared->get() : nullptr;
}

bool Value::same(const Value& other) const { return data_ == other.data_; }
bool Value::sameText(const Value& other) const { return present() && other.present() && text() == other.text(); }
bool Value::is(double number) const { return isNumber() && num() == number; }
bool Value::isFalse() const { return data_ == decltype(data_)(false); }
bool Value::isNumber() const {
    return std::holds_alternative<std::int64_t>(data_) || std::holds_alternative<double>(data_);
}
bool Value::isText() const { return std::holds_alternative<std::string>(data_); }
bool Value::isRecord() const { return shared() && (shared()->isRecord || shared()->rows.empty()); }
bool Value::isList() const { return shared() && (!shared()->isRecord || shared()->fields.empty()); }

double Value::num(double otherwise) const {
    if (const auto* const whole = std::get_if<std::int64_t>(&data_)) return static_cast<double>(*whole);
    if (const auto* const real = std::get_if<double>(&data_)) return *real;
    if (const auto* const yes = std::get_if<bool>(&data_)) return *yes ? 1 : 0;
    if (const auto* const text = std::get_if<std::string>(&data_)) return readNumber(*text).value_or(otherwise);
    return otherwise;
}

std::int64_t Value::whole(std::int64_t otherwise) const {
    if (const auto* const whole = std::get_if<std::int64_t>(&data_)) return *whole;
    const double number = std::floor(num(static_cast<double>(otherwise)));
    constexpr double kLimit = 9.2e18;
    return std::abs(number) < kLimit ? static_cast<std::int64_t>(number) : otherwise;
}

int Value::integer(int otherwise) const {
    constexpr double kMost = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(num(otherwise), -kMost, kMost));
}

std::string Value::text(std::string_view otherwise) const {
    if (const auto* const text = std::get_if<std::string>(&data_)) return *text;
    if (const auto* const whole = std::get_if<std::int64_t>(&data_)) return std::to_string(*whole);
    if (const auto* const real = std::get_if<double>(&data_)) return numberText(*real);
    if (const auto* const yes = std::get_if<bool>(&data_)) return *yes ? "true" : "false";
    return std::string(otherwise);
}

const Value Value::operator[](std::string_view key) const {
    const Shared* const record = shared();
    if (!record) return {};
    const std::size_t place = record->find(key);
    return place < record->fields.size() ? record->fields[place].value : Value();
}

const Value Value::at(std::int64_t row) const { return has(row) ? shared()->rows[row] : Value(); }

Value Value::operator[](std::string_view key) { return std::as_const(*this)[key]; }
Value Value::at(std::int64_t row) { return std::as_const(*this).at(row); }

bool Value::has(std::int64_t row) const { return shared() && static_cast<std::size_t>(row) < shared()->rows.size(); }

std::size_t Value::size() const { return shared() ? shared()->rows.size() + shared()->fields.size() : 0; }

std::vector<std::string> Value::keys() const {
    std::vector<std::string> names;
    if (!shared()) return names;
    names.reserve(shared()->fields.size());
    for (const auto& field : shared()->fields) names.push_back(field.key);
    return names;
}

void Value::set(std::string_view key, Value value) {
    if (!value.present()) return erase(key);
    if (!present()) *this = record();
    if (!isRecord()) return;
    shared()->isRecord = true;
    shared()->put(key, std::move(value));
}

void Value::erase(std::string_view key) {
    if (!shared()) return;
    const std::size_t place = shared()->find(key);
    if (place < shared()->fields.size()) shared()->erase(place);
}

void Value::push(Value value) {
    if (!present()) *this = list();
    if (!isList()) return;
    shared()->isRecord = false;
    shared()->rows.push_back(std::move(value));
}

void Value::setAt(std::int64_t row, Value value) {
    if (has(row)) shared()->rows[row] = std::move(value);
}

void Value::eraseAt(std::int64_t row) {
    if (has(row)) shared()->rows.erase(shared()->rows.begin() + row);
}

void Value::merge(const Value& fields) {
    const Value source = fields;  // merging may free what `fields` lies in
    if (!source.shared() || source.same(*this)) return;
    for (const auto& field : source.shared()->fields) set(field.key, field.value);
}

Value Value::copy() const {
    if (!shared()) return *this;
    Value made(std::make_shared<Shared>(*shared()));
    for (auto& field : made.shared()->fields) field.value = field.value.copy();
    for (auto& row : made.shared()->rows) row = row.copy();
    return made;
}

}  // namespace qv
