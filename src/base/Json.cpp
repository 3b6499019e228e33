// Reading and writing Values as JSON.
#ifdef __SSE2__
#define RAPIDJSON_SSE2
#endif
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <iterator>

#include "base/ValueShared.h"

namespace qv {

constexpr std::size_t kReadAhead = 16;

// Receives the parser's events. Finished values and the keys before them wait until the record or list around them
// is complete and takes them all at once. Keys stay where they stand in the parsed text.
class JsonBuilder {
public:
    bool Null() { return add(Value()); }
    bool Bool(bool yes) { return add(yes); }
    bool Int(int number) { return add(number); }
    bool Uint(unsigned number) { return add(std::int64_t{number}); }
    bool Int64(std::int64_t number) { return add(number); }
    bool Uint64(std::uint64_t number) {
        return number > INT64_MAX ? add(static_cast<double>(number)) : add(static_cast<std::int64_t>(number));
    }
    bool Double(double number) { return add(number); }
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
    bool String(const char* text, rapidjson::SizeType length, bool) { return add(std::string(text, length)); }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        keys_.emplace_back(text, length);
        return true;
    }
    bool StartObject() { return open(); }
    bool StartArray() { return open(); }

    bool EndObject(rapidjson::SizeType count) {
        Value record = Value::record();
        record.shared()->fields.reserve(count);
        const std::size_t key = keys_.size() - count, value = waiting_.size() - count;
        for (std::size_t i = 0; i < count; ++i)
            if (waiting_[value + i].present()) record.shared()->put(keys_[key + i], std::move(waiting_[value + i]));
        keys_.resize(key);
        return close(count, std::move(record));
    }

    bool EndArray(rapidjson::SizeType count) {
        const auto first = std::make_move_iterator(waiting_.end() - count);
        return close(count, Value::list({first, std::make_move_iterator(waiting_.end())}));
    }

    Value result() { return std::move(waiting_.back()); }

private:
    template <class T>
    bool add(T&& value) {
        waiting_.emplace_back(std::forward<T>(value));
        return true;
    }

    bool open() {
        constexpr int kDeepest = 200;  // data this deep is an attack, not a reply
        return ++depth_ < kDeepest;
    }

    bool close(std::size_t taken, Value made) {
        --depth_;
        waiting_.resize(waiting_.size() - taken);
        return add(std::move(made));
    }

    std::vector<Value> waiting_;
    std::vector<std::string_view> keys_;
    int depth_ = 0;
};

class JsonWriter {
public:
    void write(const Value& value) {
        std::visit([this](const auto& data) { write(data); }, value.data_);
    }

    std::string text() const { return {bytes_.GetString(), bytes_.GetSize()}; }

private:
    void write(std::monostate) { out_.Null(); }
    void write(bool yes) { out_.Bool(yes); }
    void write(std::int64_t number) { out_.Int64(number); }
    void write(double number) {
        const std::string text = numberText(number);
        out_.RawValue(text.data(), text.size(), rapidjson::kNumberType);
    }
    void write(const std::string& text) { out_.String(text.data(), static_cast<rapidjson::SizeType>(text.size())); }
    void write(const std::shared_ptr<Value::Shared>& shared) {
        if (shared->isRecord) {
            out_.StartObject();
            for (const auto& field : shared->fields) {
                out_.Key(field.key.data(), static_cast<rapidjson::SizeType>(field.key.size()));
                write(field.value);
            }
            out_.EndObject();
        } else {
            out_.StartArray();
            for (const auto& row : shared->rows) write(row);
            out_.EndArray();
        }
    }

    rapidjson::StringBuffer bytes_;
    rapidjson::Writer<rapidjson::StringBuffer> out_{bytes_};
};

std::string Value::json() const {
    JsonWriter writer;
    writer.write(*this);
    return writer.text();
}

std::optional<Value> Value::parse(std::string_view json, std::string* error) {
    JsonBuilder builder;
    rapidjson::Reader reader;
    std::string copy(json);  // texts are unescaped where they stand, several bytes at a time
    copy.append(kReadAhead, '\0');
    rapidjson::InsituStringStream bytes(copy.data());
    const auto outcome = reader.Parse<rapidjson::kParseInsituFlag>(bytes, builder);
    if (!outcome.IsError()) return builder.result();
    if (error) {
        const bool sound = outcome.Code() == rapidjson::kParseErrorDocumentRootNotSingular;
        *error = sound ? kTextAfterValue : rapidjson::GetParseError_En(outcome.Code());
        *error += " at byte " + std::to_string(outcome.Offset());
    }
    return std::nullopt;
}

}  // namespace qv
