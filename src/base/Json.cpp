// Reading and writing Values as JSON.
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/ValueShared.h"

namespace qv {

// Receives the parser's events and builds the Value bottom up.
class JsonBuilder {
public:
    using Kind = Value::Shared::Kind;

    bool Null() { return add({}); }
    bool Bool(bool yes) { return add(Value(yes)); }
    bool Int(int number) { return add(Value(number)); }
    bool Uint(unsigned number) { return add(Value(static_cast<std::int64_t>(number))); }
    bool Int64(std::int64_t number) { return add(Value(number)); }
    bool Uint64(std::uint64_t number) {
        return add(number > INT64_MAX ? Value(static_cast<double>(number)) : Value(static_cast<std::int64_t>(number)));
    }
    bool Double(double number) { return add(Value(number)); }
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
    bool String(const char* text, rapidjson::SizeType length, bool) { return add(Value(std::string(text, length))); }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        open_.back().key.assign(text, length);
        return true;
    }
    bool StartObject() { return start(Kind::Record); }
    bool EndObject(rapidjson::SizeType) { return end(); }
    bool StartArray() { return start(Kind::List); }
    bool EndArray(rapidjson::SizeType) { return end(); }

    Value result;

private:
    struct Open {
        Value value;
        std::string key;
    };

    bool start(Kind kind) {
        constexpr std::size_t kDeepest = 200;  // data this deep is an attack, not a reply
        if (open_.size() >= kDeepest) return false;
        open_.push_back({Value(std::make_shared<Value::Shared>(kind)), {}});
        return true;
    }

    bool end() {
        Value done = std::move(open_.back().value);
        open_.pop_back();
        return add(std::move(done));
    }

    bool add(Value value) {
        if (open_.empty()) {
            result = std::move(value);
            return true;
        }
        auto& parent = *open_.back().value.shared_;
        if (parent.kind == Kind::List)
            parent.rows.push_back(std::move(value));
        else if (value.present())
            parent.put(open_.back().key, std::move(value));
        return true;
    }

    std::vector<Open> open_;
};

class JsonWriter {
public:
    using Kind = Value::Shared::Kind;

    void write(const Value& value) {
        if (!value.present()) {
            out_.Null();
            return;
        }
        const auto& data = *value.shared_;
        switch (data.kind) {
            case Kind::Bool:
                out_.Bool(data.yes);
                break;
            case Kind::Whole:
                out_.Int64(data.whole);
                break;
            case Kind::Real:
                writeRaw(numberText(data.real));
                break;
            case Kind::Text:
                writeText(data.text, false);
                break;
            case Kind::Record:
                out_.StartObject();
                for (const auto& field : data.fields) {
                    writeText(field.key, true);
                    write(field.value);
                }
                out_.EndObject();
                break;
            case Kind::List:
                out_.StartArray();
                for (const auto& row : data.rows) write(row);
                out_.EndArray();
                break;
        }
    }

    std::string text() const { return {bytes_.GetString(), bytes_.GetSize()}; }

private:
    void writeRaw(const std::string& text) { out_.RawValue(text.data(), text.size(), rapidjson::kNumberType); }
    void writeText(const std::string& text, bool isKey) {
        const auto length = static_cast<rapidjson::SizeType>(text.size());
        isKey ? out_.Key(text.data(), length) : out_.String(text.data(), length);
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
    rapidjson::MemoryStream bytes(json.data(), json.size());
    const auto outcome = reader.Parse(bytes, builder);
    if (!outcome.IsError()) return builder.result;
    if (error)
        *error =
            std::string(rapidjson::GetParseError_En(outcome.Code())) + " at byte " + std::to_string(outcome.Offset());
    return std::nullopt;
}

}  // namespace qv
