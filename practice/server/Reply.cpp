#include "practice/server/Reply.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "constant/wishSys.h"

namespace qv {

Value wishOf(const Value& parm) {
    Value wish = Value::record();
    for (const std::string& field : parm.keys())
        if (!field.starts_with('_') && field != "token") wish.set(field, parm[field]);
    return wish;
}

Value reply(const Value& data) { return Value{{"data", data}}; }

Value reply(std::initializer_list<std::pair<const char*, Value>> data) { return reply(Value::record(data)); }

Value askFirst(const Call& call, std::string_view path, const std::string& question, const char* yes) {
    if (call.parm[wishSys::kSure].present()) return {};
    Value sure = wishOf(call.parm);
    sure.set(wishSys::kSure, 1);
    const Value buttons = Value::list({button(yes, request(path, sure)), button("取 消", Value::record())});
    return Value{{"ok", 0}, {"msg", {{"type", 0}, {"content", question}, {"button", buttons}}}};
}

Value refuse(const std::string& text) { return Value{{"ok", 0}, {"msg", {{"type", 1}, {"content", text}}}}; }

void also(Call& call, const char* field, const Value& value) {
    Value present = call.more[field];
    if (!present.present()) {
        call.more.set(field, value.copy());
    } else if (value.isList()) {
        for (const Value& row : value.rows()) present.push(row);
    } else {
        present.merge(value);
    }
}

Value banner(const Value& face, const std::string& title) {
    constexpr int kBanner = 8;
    return Value{{"type", kBanner}, {"face", face}, {"title", title}};
}

void show(Call& call, const Value& message) { also(call, "msgs", Value::list({message})); }
void tell(Call& call, const std::string& text) { show(call, Value{{"type", 1}, {"content", text}}); }
void tellAbove(Call& call, const std::string& text) { show(call, Value{{"type", 11}, {"content", text}}); }

// What comes twice is shown once, with its sum; heroes and treasures stand for themselves.
void addTo(Value shown, const Value& face) {
    const bool counts = face["num"].num() > 0 && !face["bid"].present();
    for (Value other : shown.rows())
        if (counts && face["type"].same(other["type"]) && face["name"].sameText(other["name"]))
            return other.set("num", other["num"].num() + face["num"].num());
    shown.push(face.copy());
}

void showAward(Call& call, const Value& faces) {
    if (!call.more["award"].present()) call.more.set("award", Value{{"list", Value::list()}});
    for (const Value& row : faces.rows()) addTo(call.more["award"]["list"], row);
}

Value paged(const std::vector<Value>& rows, const Value& page, std::size_t length) {
    const std::size_t pages = std::max<std::size_t>(1, (rows.size() + length - 1) / length);
    const auto shown = static_cast<std::size_t>(std::clamp(page.num(1), 1.0, static_cast<double>(pages)));
    Value list = Value::list();
    for (std::size_t i = (shown - 1) * length; i < std::min(rows.size(), shown * length); ++i) list.push(rows[i]);
    return Value{{"list", list}, {"page", shown}, {"page_num", pages}};
}

Value face(int type, int ico, const std::string& name, int sort) {
    return Value{{"type", type}, {"ico", ico}, {"name", name}, {"sort", sort}};
}

Value titled(const std::string& title, const Value& content) { return Value{{"title", title}, {"content", content}}; }

Value jump(int code, const Value& parm) {
    return Value{{"action", 2}, {"url", code}, {"parm", parm.present() ? parm : Value::record()}};
}

Value wayTo(const Value& way) {
    Value parm = way.copy();
    parm.erase("code");
    if (way["target"].present()) parm.set("force", 0);  // he may change his mind
    return jump(way["code"].integer(gameSys::kJump_Action_500), parm);
}

Value request(std::string_view path, const Value& parm) {
    return Value::record(
        {{"action", 1}, {"url", std::string(path)}, {"parm", parm.present() ? parm : Value::record()}});
}

Value button(const std::string& name, const Value& action, int look) {
    Value made = Value{{"type", look}, {"name", name}};
    made.merge(action);
    return made;
}

}  // namespace qv
