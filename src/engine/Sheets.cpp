#include "engine/Sheets.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Value.h"
#include "base/WholeFile.h"
#include "engine/Files.h"

namespace qv {

namespace {

std::string besides(const std::string& path, std::string_view name) {
    return path.substr(0, path.rfind('/') + 1) + std::string(name);
}

// [x, y, w, h, offset x, offset y, full w, full h]; null when it reaches out of the texture.
FrameRef readFrame(const Value& numbers, const TextureRef& texture) {
    float n[8];
    for (std::size_t i = 0; i < 8; ++i) n[i] = static_cast<float>(numbers.at(i).num(-1));
    const bool good = numbers.size() == 8 && n[0] >= 0 && n[1] >= 0 && n[2] > 0 && n[3] > 0 && n[6] > 0 && n[7] > 0 &&
                      n[0] + n[2] <= texture->size().w && n[1] + n[3] <= texture->size().h;
    if (!good) return nullptr;
    return std::make_shared<Frame>(
        Frame{.texture = texture, .part = {n[0], n[1], n[2], n[3]}, .offset = {n[4], n[5]}, .full = {n[6], n[7]}});
}

}  // namespace

Piece cutPiece(const Frame& frame, Rect source, Rect own) {
    const Rect& part = frame.part;
    const float left = std::max(source.x, frame.offset.x),
                right = std::min(source.x + source.w, frame.offset.x + part.w);
    const float top = std::max(source.y, frame.offset.y), low = std::min(source.y + source.h, frame.offset.y + part.h);
    if (source.w <= 0 || source.h <= 0 || right < left || low < top) return {};
    const float x = own.w / source.w, y = own.h / source.h;
    const Size texture = frame.texture->size();
    return {
        {own.x + (left - source.x) * x, own.y + (source.y + source.h - low) * y, (right - left) * x, (low - top) * y},
        {(part.x + left - frame.offset.x) / texture.w, (part.y + top - frame.offset.y) / texture.h,
         (right - left) / texture.w, (low - top) / texture.h}};
}

SheetRef Sheets::read(const std::string& path, std::string_view texture) const {
    auto sheet = std::make_shared<Sheet>(Sheet{.file = path});
    const auto text = readWholeFile(path);
    std::string error;
    const Value data = text ? Value::parse(*text, &error).value_or(Value()) : Value();
    const std::string own = data["texture"].text();
    const TextureRef picture = !texture.empty()   ? Textures::get().load(texture)
                               : isInnerName(own) ? Textures::get().loadFile(besides(path, own))
                                                  : nullptr;
    const Value frames = data["frames"];
    if (!picture || !frames.isRecord()) {
        warDebug_errorlog("broken sheet: " + path + " " + error);
        return sheet;
    }
    sheet->names = frames.keys();
    std::sort(sheet->names.begin(), sheet->names.end());
    for (std::string& name : sheet->names) {
        if (FrameRef frame = readFrame(frames[name], picture))
            sheet->frames.push_back(std::move(frame));
        else {
            warDebug_errorlog("broken frame: " + name + " in " + path);
            name.clear();
        }
    }
    std::erase(sheet->names, "");
    return sheet;
}

SheetRef Sheets::load(std::string_view name) { return load(name, {}); }

SheetRef Sheets::load(std::string_view name, std::string_view texture) {
    const auto path = Files::get().pathOf(name);
    if (!path) {
        Textures::get().miss(name);
        return std::make_shared<Sheet>();
    }
    SheetRef& sheet = sheets_[*path];
    if (sheet) return sheet;
    sheet = read(*path, texture);
    for (std::size_t i = 0; i < sheet->names.size(); ++i) frames_[sheet->names[i]] = sheet->frames[i];
    return sheet;
}

SheetRef Sheets::loadApart(std::string_view name) const {
    if (const auto path = Files::get().pathOf(name)) return read(*path, {});
    Textures::get().miss(name);
    return std::make_shared<Sheet>();
}

FrameRef Sheets::frame(std::string_view name) const {
    const auto found = frames_.find(name);
    return found == frames_.end() ? nullptr : found->second;
}

FrameRef Sheets::picture(std::string_view name) {
    FrameRef cut = frame(name);
    return cut ? cut : file(name);
}

FrameRef Sheets::file(std::string_view name) {
    const TextureRef texture = name.empty() ? nullptr : Textures::get().load(name);
    if (!texture) return nullptr;
    FrameRef& whole = files_[texture.get()];
    if (!whole) {
        const Size size = texture->size();
        whole = std::make_shared<Frame>(
            Frame{.texture = texture, .part = {0, 0, size.w, size.h}, .full = size, .whole = true});
    }
    return whole;
}

FrameRef findPicture(std::string_view name) {
    Sheets* const sheets = Sheets::find();
    return sheets ? sheets->picture(name) : nullptr;
}

void Sheets::forget() {
    files_.clear();
    frames_.clear();
    sheets_.clear();
    Textures::get().forget();
}

void Sheets::purge() {
    std::erase_if(files_, [](const auto& entry) { return entry.second.use_count() <= 1; });
    std::erase_if(sheets_, [this](const auto& entry) {
        const Sheet& sheet = *entry.second;
        // A frame is held by its sheet and by the table of names; anybody else keeps the sheet loaded.
        const bool held = entry.second.use_count() > 1 ||
                          std::any_of(sheet.frames.begin(), sheet.frames.end(), [](const FrameRef& frame) {
                              return frame.use_count() > 2;
                          });
        if (held) return false;
        for (std::size_t i = 0; i < sheet.names.size(); ++i) {
            const auto named = frames_.find(sheet.names[i]);
            if (named != frames_.end() && named->second == sheet.frames[i]) frames_.erase(named);
        }
        return true;
    });
    Textures::get().purge();
}

}  // namespace qv
