// Frames by name: cut from sheets (NAME.plist, many pictures in one texture) or whole pictures from files.
// All loaded sheets share one space of names; a later sheet replaces equal names.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Single.h"
#include "engine/Texture.h"

namespace qv {

// What a sprite shows. `part` is the trimmed picture in the texture, from the texture's upper left corner; it lies at
// `offset` from the upper left corner of the full frame.
struct Frame {
    TextureRef texture;
    Rect part;
    Vec2 offset;
    Size full;
    bool whole = false;  // a texture of its own
};
using FrameRef = std::shared_ptr<const Frame>;

// A part of a frame that is drawn somewhere: `own` in the node's points, `spot` the share of the texture.
struct Piece {
    Rect own, spot;
};
// `source` counts from the upper left corner of the full frame. What was trimmed away is left out of both.
Piece cutPiece(const Frame&, Rect source, Rect own);

struct Sheet {
    std::string file;
    std::vector<std::string> names;  // in byte order
    std::vector<FrameRef> frames;    // in the same order
};
using SheetRef = std::shared_ptr<const Sheet>;

class Sheets : public Single<Sheets> {
public:
    // The sheet of that name, loaded when needed; never null: a missing or broken one has no frames. Its frames can be
    // asked for by name as long as somebody holds the sheet or nobody purges.
    SheetRef load(std::string_view name);
    SheetRef load(std::string_view name, std::string_view texture);  // with another texture than the sheet's own

    // Its frames stay out of the common names, as figures call theirs alike.
    SheetRef loadApart(std::string_view name) const;

    FrameRef frame(std::string_view name) const;  // of a loaded sheet; null when there is none
    FrameRef picture(std::string_view name);      // the frame of that name, else the file; null when there is neither
    FrameRef file(std::string_view name);         // the file only

    void purge();   // what nobody holds, the textures too
    void forget();  // after files came or went: all, the textures too; who holds something keeps it

private:
    SheetRef read(const std::string& path, std::string_view texture) const;

    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    std::unordered_map<std::string, SheetRef> sheets_;  // by full path
    std::unordered_map<std::string, FrameRef, Hash, std::equal_to<>> frames_;
    std::unordered_map<const Texture*, FrameRef> files_;
};

// For nodes: Sheets::picture, or null where no sheets exist, as in tests that only need the tree.
FrameRef findPicture(std::string_view name);

}  // namespace qv
