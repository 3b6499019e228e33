#include "engine/Texture.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstring>
#include <mutex>
#include <utility>

#include "base/Log.h"
#include "base/Loop.h"
#include "engine/Files.h"
#include "engine/Workers.h"

namespace qv {

namespace {

// What lies within a picture's rim: no pixel there is clear or mixed with a clear one.
Rect opaqueShare(const Picture& picture) {
    const int right = picture.width - 1, low = picture.height - 1;
    const auto clear = [&](int x, int y) { return picture.at(x, y)[3] != 255; };
    for (int ring = std::min(right, low) / 2; ring >= 0; --ring) {  // the middle first: of most pictures that is all
        bool shines = false;
        for (int x = ring; x <= right - ring && !shines; ++x) shines = clear(x, ring) || clear(x, low - ring);
        for (int y = ring; y <= low - ring && !shines; ++y) shines = clear(ring, y) || clear(right - ring, y);
        if (!shines) continue;
        const float rim = static_cast<float>(ring + 2);
        const float x = rim / static_cast<float>(picture.width), y = rim / static_cast<float>(picture.height);
        return x < 0.5f && y < 0.5f ? Rect{x, y, 1 - 2 * x, 1 - 2 * y} : Rect{};
    }
    return {0, 0, 1, 1};
}

}  // namespace

// Whoever comes first decodes: a worker, or the painter that cannot wait for one. The other waits for it.
struct Texture::Decoding {
    explicit Decoding(std::string name) : file(std::move(name)) {}
    Picture& wait() {
        std::call_once(once, [this] {
            begun = true;
            if (auto read = readPicture(file)) picture = std::move(*read);
            opaque = opaqueShare(picture);
            const std::lock_guard hold(lock);
            done = true;
            ready.notify_all();
        });
        return picture;
    }

    const std::string file;
    std::once_flag once;
    std::atomic<bool> begun = false;
    std::mutex lock;
    std::condition_variable ready;
    bool done = false;
    Picture picture;  // empty when the file is broken
    Rect opaque;
};

Texture::Texture(std::string file, PictureSize size)
    : file_(std::move(file)), width_(size.width), height_(size.height) {}

Texture::Texture(Picture picture) : width_(picture.width), height_(picture.height) { put(0, 0, std::move(picture)); }

Texture::Texture(int width, int height) : width_(std::max(width, 1)), height_(std::max(height, 1)) {}

Texture::~Texture() {
    if (name_ != 0) glDeleteTextures(1, &name_);
}

void Texture::put(int x, int y, Picture picture) {
    if (x < 0 || y < 0 || x + picture.width > width_ || y + picture.height > height_) return;
    parts_.push_back({x, y, std::move(picture)});
}

void Texture::prepare() const {
    if (name_ != 0 || decoding_ || file_.empty()) return;
    decoding_ = std::make_shared<Decoding>(file_);
    if (Workers* workers = Workers::find()) workers->run([decoding = decoding_] { decoding->wait(); });
}

bool Texture::decodedBy(std::chrono::steady_clock::time_point moment) const {
    prepare();
    if (!decoding_ || !Workers::find()) return true;
    if (!decoding_->begun)  // somebody wants to see it: before all that waits
        Workers::get().runFirst([decoding = decoding_] { decoding->wait(); });
    std::unique_lock hold(decoding_->lock);
    return decoding_->ready.wait_until(hold, moment, [this] { return decoding_->done; });
}

bool Texture::waitsForCard() const {
    if (name_ != 0 || !decoding_) return false;
    const std::lock_guard hold(decoding_->lock);
    return decoding_->done;
}

void Texture::whenDecoded(std::function<void()> call) const {
    prepare();
    if (!decoding_ || !Workers::find()) return Loop::get().post(std::move(call));
    // Moved on, never copied: what the call holds must not end on the worker's thread.
    Workers::get().run([decoding = decoding_, call = std::move(call)]() mutable {
        decoding->wait();
        Loop::get().post(std::move(call));
    });
}

bool Texture::clearAt(int x, int y) const {
    if (file_.empty() || x < 0 || y < 0 || x >= width_ || y >= height_) return false;
    if (clear_.empty()) {
        // Once it is on the card nobody keeps the pixels: then they are read again.
        const auto decoding = decoding_ ? decoding_ : std::make_shared<Decoding>(file_);
        const Picture& picture = decoding->wait();
        clear_.assign(static_cast<std::size_t>(width_) * height_, true);
        for (std::size_t i = 0; i < picture.pixels.size() / 4; ++i) clear_[i] = picture.pixels[i * 4 + 3] == 0;
    }
    return clear_[static_cast<std::size_t>(y) * width_ + x];
}

namespace {

// Whether the card keeps smaller copies of pictures whose sides are no powers of two.
bool keepsCopies() {
    const auto says = [](GLenum what, const char* word) {
        const auto* text = reinterpret_cast<const char*>(glGetString(what));
        return text && std::strstr(text, word);
    };
    return says(GL_VERSION, "OpenGL ES 3") || says(GL_EXTENSIONS, "GL_OES_texture_npot");
}

// Half as wide and high, but at least one pixel.
Picture halved(const Picture& whole) {
    Picture half(std::max(whole.width / 2, 1), std::max(whole.height / 2, 1));
    const int right = whole.width > 1 ? 4 : 0;  // bytes to the neighbour that is joined to each pixel
    for (int y = 0; y < half.height; ++y) {
        const std::uint8_t* upper = whole.at(0, y * 2);
        const std::uint8_t* lower = whole.at(0, std::min(y * 2 + 1, whole.height - 1));
        std::uint8_t* to = half.at(0, y);
        for (int x = 0; x < half.width; ++x, upper += 8, lower += 8)
            for (int i = 0; i < 4; ++i)
                *to++ = static_cast<std::uint8_t>((upper[i] + upper[i + right] + lower[i] + lower[i + right] + 2) / 4);
    }
    return half;
}

// Of the picture that is bound. A driver could make them itself, but some draw them, with programs compiled for that.
void sendCopies(const Picture& whole) {
    if (whole.width == 0) return;  // broken
    const Picture* last = &whole;
    Picture copy;
    for (int level = 1; last->width > 1 || last->height > 1; ++level) {
        copy = halved(*last);
        glTexImage2D(
            GL_TEXTURE_2D, level, GL_RGBA, copy.width, copy.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, copy.pixels.data());
        last = &copy;
    }
    // The nearest copy, so that the same picture stays sharp where it is hardly shrunk.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
}

}  // namespace

unsigned Texture::onCard() const {
    if (name_ == 0 || !parts_.empty() || shrinks_ != hasCopies_) upload();
    return name_;
}

void Texture::upload() const {
    const bool fresh = name_ == 0;
    if (fresh) glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    if (fresh) {
        prepare();
        Picture clear;
        if (!decoding_ && parts_.empty()) clear = Picture(width_, height_);
        const Picture& first = decoding_ ? decoding_->wait() : clear;
        const bool fits = first.width == width_ && first.height == height_;
        if (decoding_ && !fits) warDebug_errorlog("broken picture: " + file_);
        if (decoding_ && fits) opaque_ = decoding_->opaque;
        glTexImage2D(
            GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE,
            fits ? first.pixels.data() : nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    for (const Part& part : parts_)
        glTexSubImage2D(
            GL_TEXTURE_2D, 0, part.x, part.y, part.picture.width, part.picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
            part.picture.pixels.data());
    parts_.clear();
    if (shrinks_ && !std::exchange(hasCopies_, true) && keepsCopies()) {
        const auto decoding = decoding_ ? decoding_ : std::make_shared<Decoding>(file_);
        sendCopies(decoding->wait());
    }
    decoding_.reset();
}

namespace {

Picture whitePixel() {
    Picture picture(1, 1);
    std::fill(picture.pixels.begin(), picture.pixels.end(), std::uint8_t{255});
    return picture;
}

}  // namespace

Textures::Textures(bool drawn) : drawn_(drawn), white_(whitePixel()) {}

TextureRef Textures::load(std::string_view name) {
    const auto path = Files::get().pathOf(name);
    if (path) return loadFile(*path);
    miss(name);
    return nullptr;
}

void Textures::miss(std::string_view name) {
    if (missing_.contains(name)) return;
    missing_.emplace(name);
    warDebug("no picture: " + std::string(name));
}

TextureRef Textures::loadFile(const std::string& path) {
    const auto [entry, fresh] = textures_.try_emplace(path);
    if (fresh) {
        if (const auto size = pictureSize(path))
            entry->second = std::make_shared<Texture>(path, *size);
        else
            warDebug_errorlog("broken picture: " + path);
    }
    if (entry->second && drawn_) entry->second->prepare();
    return entry->second;
}

void Textures::purge() {
    std::erase_if(textures_, [](const auto& entry) { return entry.second.use_count() <= 1; });
}

void Textures::sendAhead() const {
    for (const auto& [path, texture] : textures_)
        if (texture && texture.use_count() > 1 && texture->waitsForCard()) {
            texture->onCard();
            return;
        }
}

void Textures::loadLater(
    const std::vector<std::string>& names, std::function<void(std::size_t, std::size_t)> progress) {
    struct Batch {
        std::function<void(std::size_t, std::size_t)> progress;
        std::size_t done = 0, all;
    };
    const auto batch = std::make_shared<Batch>(Batch{std::move(progress), 0, names.size()});
    for (const std::string& name : names) {
        const TextureRef texture = load(name);
        const auto finish = [batch, texture] {  // holds the texture until its turn
            if (batch->progress) batch->progress(++batch->done, batch->all);
        };
        if (texture && drawn_)
            texture->whenDecoded(finish);
        else
            Loop::get().post(finish);
    }
}

}  // namespace qv
