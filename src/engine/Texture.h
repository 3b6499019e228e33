// Pictures on the graphics card. A texture knows its size at once; its pixels are decoded by workers while the screen
// is still being built and reach the card when it is first drawn. Without a painter nothing is ever decoded.
#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Single.h"
#include "engine/Geometry.h"
#include "engine/Picture.h"

namespace qv {

class Texture {
public:
    Texture(std::string file, PictureSize);  // see Textures::load
    explicit Texture(Picture);               // made by the program
    Texture(int width, int height);          // clear; to be drawn into or filled by put()
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }
    Size size() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }
    const std::string& file() const { return file_; }

    void put(int x, int y, Picture);  // replaces a part, from the upper left corner; seen from this frame on
    void setOpaque() { opaque_ = {0, 0, 1, 1}; }    // of one that is drawn into: nothing will shine through
    void prepare() const;                           // lets a worker decode it now
    void whenDecoded(std::function<void()>) const;  // calls in a later frame, also for a broken file

    // Whether the pixel (from the upper left corner) is fully transparent. Decodes the file the first time.
    bool clearAt(int x, int y) const;

    // For painters
    bool isOnCard() const { return name_ != 0; }
    bool decodedBy(std::chrono::steady_clock::time_point) const;  // waits until then at the longest
    unsigned onCard() const;                                      // its OpenGL name, with all that was put into it
    bool waitsForCard() const;                                    // decoded, never drawn yet
    // The share through which nothing shines, known once it is on the card. Smaller copies mix more of the rim into it.
    Rect opaque() const { return shrinks_ && opaque_.w < 1 ? Rect{} : opaque_; }
    // Drawn much smaller than it is: the card keeps smaller copies as well. Not of what is drawn into again and again.
    void shrinks() const { shrinks_ = !file_.empty(); }

private:
    struct Decoding;
    struct Part {
        int x, y;
        Picture picture;
    };

    void upload() const;

    std::string file_;
    int width_, height_;
    mutable Rect opaque_;
    mutable bool shrinks_ = false, hasCopies_ = false;
    mutable unsigned name_ = 0;
    mutable std::shared_ptr<Decoding> decoding_;
    mutable std::vector<Part> parts_;  // not yet on the card
    mutable std::vector<bool> clear_;  // a bit a pixel, once asked for
};

using TextureRef = std::shared_ptr<Texture>;

// One texture for each file. Those that nobody holds go at the next purge().
class Textures : public Single<Textures> {
public:
    explicit Textures(bool drawn);  // false: sizes only, for journeys without pictures

    TextureRef load(std::string_view name);        // through the search paths; null and a line in the log when missing
    TextureRef loadFile(const std::string& path);  // by full path
    void purge();                                  // what nobody holds
    void forget() { textures_.clear(); }           // after files came or went; who holds one keeps it
    void sendAhead() const;  // one decoded picture to the card, so that none has to go there when it comes into view
    bool drawn() const { return drawn_; }
    const Texture& white() const { return white_; }                                 // a single white pixel
    void miss(std::string_view name);                                               // notes a name asked for in vain
    const std::set<std::string, std::less<>>& missing() const { return missing_; }  // pictures, sheets and figures

    // Decodes in the background. `progress` runs once for each name, failures included, on the game's thread.
    void loadLater(
        const std::vector<std::string>& names, std::function<void(std::size_t done, std::size_t all)> progress);

private:
    bool drawn_;
    std::unordered_map<std::string, TextureRef> textures_;  // by full path; null: broken
    std::set<std::string, std::less<>> missing_;
    Texture white_;
};

}  // namespace qv
