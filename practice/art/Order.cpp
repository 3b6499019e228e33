#include "Order.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

namespace art {

namespace {

Value tables;
std::map<std::string, Order> byPath;

std::optional<Value> readJson(const std::string& file, std::string& trouble) {
    std::ifstream in(file, std::ios::binary);
    if (!in) {
        trouble = "cannot read " + file;
        return std::nullopt;
    }
    std::ostringstream all;
    all << in.rdbuf();
    std::string error;
    auto value = Value::parse(all.str(), &error);
    if (!value) trouble = file + ": " + error;
    return value;
}

std::vector<std::string> choices(const std::string& inside, const std::vector<std::string>& ids) {
    if (const std::size_t dots = inside.find(".."); dots != std::string::npos) {
        const std::string first = inside.substr(0, dots);
        std::vector<std::string> out;
        for (int i = std::atoi(first.c_str()); i <= std::atoi(inside.c_str() + dots + 2); ++i) {
            std::string number = std::to_string(i);
            if (first.size() > number.size()) number.insert(0, first.size() - number.size(), '0');
            out.push_back(number);
        }
        return out;
    }
    if (inside == "id") return ids;
    std::vector<std::string> out;
    std::istringstream in(inside);
    for (std::string one; std::getline(in, one, ',');) out.push_back(one);
    return out;
}

Value parameters(const Value& entry, const std::vector<std::string>& parts) {
    Value how = Value::record();
    how.merge(entry);
    const Value by = entry["by"];
    if (!by.present()) return how;
    how.erase("by");
    Value own;
    for (const std::string& part : parts)
        if (!own.present()) own = by[part];
    if (!own.present()) own = by["*"];
    if (own.isRecord())
        how.merge(own);
    else
        how.set("value", own);
    return how;
}

}  // namespace

Colour Order::colour(std::string_view key, Colour otherwise) const {
    const std::string hex = how[key].text();
    return hex.empty() ? otherwise : colourOf(hex);
}

std::string Order::path() const { return text("folder", "res/public") + "/" + name; }

Value table(std::string_view name) { return tables[name]; }

std::vector<Expansion> expand(const std::string& pattern, const std::vector<std::string>& ids) {
    const std::size_t open = pattern.find('{');
    if (open == std::string::npos) return {{pattern, {}}};
    const std::size_t close = pattern.find('}', open);
    std::vector<Expansion> out;
    for (const std::string& value : choices(pattern.substr(open + 1, close - open - 1), ids))
        for (Expansion rest : expand(pattern.substr(close + 1), ids)) {
            rest.name = pattern.substr(0, open) + value + rest.name;
            rest.parts.insert(rest.parts.begin(), value);
            out.push_back(std::move(rest));
        }
    return out;
}

const Order* orderFor(const std::string& path) {
    const auto found = byPath.find(path);
    return found == byPath.end() ? nullptr : &found->second;
}

std::vector<const Order*> onSheet(const Value& how) {
    constexpr int kSmall = 132;
    std::vector<const Order*> all;
    const Value pictures = how["pictures"], recipes = how["recipes"];
    for (std::size_t i = 0; i < pictures.size(); ++i)
        for (const Expansion& expansion : expand(pictures.at(i).text()))
            if (const Order* one = orderFor("res/public/" + expansion.name);
                one && std::ranges::find(all, one) == all.end())
                all.push_back(one);
    std::set<std::string> wanted;
    for (std::size_t i = 0; i < recipes.size(); ++i) wanted.insert(recipes.at(i).text());
    for (const auto& [path, order] : byPath)
        if (order.family == how["family"].text() && wanted.contains(order.recipe) &&
            std::max(order.w, order.h) <= kSmall && std::ranges::find(all, &order) == all.end())
            all.push_back(&order);
    return all;
}

std::vector<Order> readOrders(const std::string& folder, std::string& trouble) {
    const auto shared = readJson(folder + "/tables.json", trouble);
    if (!shared) return {};
    tables = *shared;
    std::vector<Order> orders;
    for (std::size_t number = 0; number < tables["families"].size(); ++number) {
        const std::string family = tables["families"].at(number).text();
        const auto book = readJson(folder + "/" + family + ".json", trouble);
        if (!book) return {};
        for (std::size_t i = 0; i < book->size(); ++i) {
            const Value entry = book->at(i);
            const std::string ids = entry["ids"].text();
            for (Expansion& expansion :
                 expand(entry["name"].text(), (ids.empty() ? entry["by"] : tables[ids]).keys())) {
                Order order{
                    .family = family,
                    .name = expansion.name,
                    .parts = expansion.parts,
                    .how = parameters(entry, expansion.parts)};
                order.recipe = order.how["recipe"].text();
                order.w = static_cast<int>(order.how["size"].at(0).num());
                order.h = static_cast<int>(order.how["size"].at(1).num());
                orders.push_back(order);
                if (!entry["both"].present()) continue;
                order.how = order.how.copy();
                order.how.merge(Value{{"folder", "res/2"}, {"undead", 1}});
                orders.push_back(std::move(order));
            }
        }
    }
    byPath.clear();
    for (const Order& o : orders) byPath.emplace(o.path(), o);
    for (Order& o : orders) {
        // What is made from a table changes with it …
        std::string rows;
        for (const char* key : {"ids", "table", "list"})
            if (const std::string name = o.text(key); !name.empty()) rows += tables[name].json();
        if (o.text("rule") == "goods") rows += tables["goods"].json();
        if (o.name.starts_with("skill/")) rows += tables["skill_colours"].json();
        if (o.recipe == "soldier") rows += tables["soldiers"].json();
        if (o.recipe == "skeleton") rows += tables["heroes"].json();
        if (!rows.empty()) o.how.set("rows", std::to_string(std::hash<std::string>{}(rows)));
        // … and a sheet with the pictures on it.
        if (o.recipe != "pack") continue;
        std::string parts;
        for (const Order* one : onSheet(o.how)) parts += one->name + one->how.json();
        o.how.set("parts", std::to_string(std::hash<std::string>{}(parts)));
    }
    return orders;
}

}  // namespace art
