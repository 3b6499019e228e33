// Fonts, sounds and the plans of the city: files that are copied or written, not drawn.
#include "Files.h"

#include <cstring>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "Recipes.h"
#include "practice/fight/SkillNames.h"

namespace art {

namespace {

std::string packages;

std::string readAll(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream all;
    all << in.rdbuf();
    return std::move(all).str();
}

std::uint32_t big(const std::string& bytes, std::size_t at) {
    if (at + 4 > bytes.size()) throw std::runtime_error("font file is cut off");
    std::uint32_t v = 0;
    for (int i = 0; i < 4; ++i) v = v << 8 | static_cast<std::uint8_t>(bytes[at + i]);
    return v;
}

void putBig(std::string& bytes, std::size_t at, std::uint32_t v) {
    for (int i = 0; i < 4; ++i) bytes[at + i] = static_cast<char>(v >> (24 - 8 * i));
}

// Takes one face out of a collection, so that readers need not know collections.
std::string singleFace(const std::string& all, int face) {
    if (!all.starts_with("ttcf")) return all;
    const std::size_t start = big(all, 12 + static_cast<std::size_t>(face) * 4);
    const std::size_t tables = big(all, start + 4) >> 16, header = 12 + tables * 16;
    std::string out = all.substr(start, header);
    for (std::size_t i = 0; i < tables; ++i) {
        const std::size_t entry = 12 + i * 16, from = big(out, entry + 8), length = big(out, entry + 12);
        if (from + length > all.size()) throw std::runtime_error("font file is cut off");
        putBig(out, entry + 8, static_cast<std::uint32_t>(out.size()));
        out.append(all, from, length);
        out.resize((out.size() + 3) & ~static_cast<std::size_t>(3));
    }
    return out;
}

void font(const Order& order, Output& out) {
    const FontSource source =
        fontSource(order.text("package"), order.text("file"), static_cast<int>(order.num("face")));
    const std::string all = readAll(source.file);
    if (all.empty())
        throw std::runtime_error("no font: neither " + order.text("package") + " nor fonts-wqy-microhei is there");
    out.file(order.path() + order.text("ending"), singleFace(all, source.face));
}

std::string silence() {  // a tenth of a second, 16 bits, one channel
    constexpr std::uint32_t kRate = 22050, kBytes = kRate / 10 * 2;
    std::string wav = "RIFF";
    auto little = [&](std::uint32_t v, int bytes) {
        for (int i = 0; i < bytes; ++i) wav += static_cast<char>(v >> (8 * i));
    };
    little(36 + kBytes, 4);
    wav += "WAVEfmt ";
    little(16, 4), little(1, 2), little(1, 2), little(kRate, 4), little(kRate * 2, 4), little(2, 2), little(16, 2);
    wav += "data";
    little(kBytes, 4);
    return wav + std::string(kBytes, '\0');
}

// config/home/map<layer>.json: what stands where on one layer of the city. The layers slide past each other when it is
// dragged, so each thing stands on the ground of its own layer; on the nearer ones that is a hill.
void cityPlan(const Order& order, Output& out) {
    const Value rows = table(order.text("table"))[order.part(0)];
    Value list = Value::list();
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const Value row = rows.at(i);
        Value element = Value::record();
        const char* fields[] = {"type", "id", "x", "y", "z", "nx", "ny"};
        for (std::size_t field = 0; field < row.size(); ++field) element.set(fields[field], row.at(field));
        list.push(element);
    }
    out.file(order.path() + ".json", Value::record({{"list", list}}).json());
}

// A table as it stands, such as config/test/testHorn.json.
void tableFile(const Order& order, Output& out) { out.file(order.path() + ".json", table(order.text("table")).json()); }

// config/test/fight_skill_config.json: the great attacks, as [number, name].
void skillList(const Order& order, Output& out) {
    Value list = Value::list();
    for (const std::string& id : table("skill_colours").keys())
        if (const int number = std::atoi(id.c_str()); number > 0)
            list.push(Value::list({number, qv::skillName(number)}));
    out.file(order.path() + ".json", Value::record({{"skill", list}}).json());
}

// config/stageMap.json: chapters on the campaign's map; config/stageList.json: stages on each chapter's picture;
// config/test/tessFightMap.json: the same with names and stars, for the page that tries them out.
void stagePlan(const Order& order, Output& out) {
    constexpr int kChapters = 10, kMapWidth = 2275;  // its right half is the left one's mirror image
    const Value places = table("chapters"), roads = table("stage_roads");
    Value chapters = Value::list(), stages = Value::record(), trial = Value::list();
    for (int i = 0; i < kChapters; ++i) {
        const int half = static_cast<int>(places.size());
        const Value place = places.at(static_cast<std::size_t>(i < half ? i : kChapters - 1 - i));
        const double x = i < half ? place.at(0).num() : kMapWidth - place.at(0).num();
        chapters.push(Value::record({{"stage_x", x}, {"stage_y", place.at(1).num()}, {"name_x", 110}, {"name_y", 20}}));
        Value row = Value::list(), named = Value::list();
        const Value road = roads.at(static_cast<std::size_t>(i) % roads.size());
        for (std::size_t stage = 0; stage < road.size(); ++stage) {
            row.push(Value::record({{"stage_x", road.at(stage).at(0)}, {"stage_y", road.at(stage).at(1)}}));
            named.push(Value::record(
                {{"stage_name", "关卡" + std::to_string(stage + 1)},
                 {"stage_x", road.at(stage).at(0)},
                 {"stage_y", road.at(stage).at(1)},
                 {"star", static_cast<int>(stage % 4)},
                 {"t_star", 3}}));
        }
        stages.set(std::to_string(i + 1), row);
        trial.push(named);
    }
    const std::string file = order.part(0);
    out.file(
        order.path() + ".json", (file == "stageMap"    ? Value::record({{"map_data", chapters}})
                                 : file == "stageList" ? stages
                                                       : Value::record({{"map", trial}}))
                                    .json());
}

// Who made what the pictures are made from; the packages' own words follow.
void credits(const Order& order, Output& out) {
    std::string text;
    const Value lines = order.how["lines"], names = order.how["copyright"];
    for (std::size_t i = 0; i < lines.size(); ++i) text += lines.at(i).text() + "\n";
    for (std::size_t i = 0; i < names.size(); ++i) {
        const std::string name = names.at(i).text(),
                          own = readAll(packages + "/" + name + "/usr/share/doc/" + name + "/copyright");
        if (!own.empty()) text += "---- " + name + " ----\n\n" + own;
    }
    out.file("CREDITS", text);
}

// A sound as it is in the package; silence while there is none, so that nothing waits for a missing file.
void sound(const Order& order, Output& out) {
    const std::string data = readAll(packages + "/" + order.text("value", order.text("source")));
    out.file(order.path() + order.text("ending", ".mp3"), data.empty() ? silence() : data);
}

}  // namespace

void usePackages(const std::string& folder) { packages = folder; }

FontSource fontSource(const std::string& package, const std::string& file, int face) {
    const std::string wanted = packages + "/" + package + "/" + file;
    if (std::ifstream(wanted)) return {wanted, face};
    return {"/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", 0};
}

Chapter fileRecipes() {
    return {
        {"Files.cpp"},
        {},
        {},
        {{"font", font},
         {"city_plan", cityPlan},
         {"table_file", tableFile},
         {"skill_list", skillList},
         {"stage_plan", stagePlan},
         {"credits", credits},
         {"sound", sound}}};
}

}  // namespace art
