#include "engine/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

#include "base/Log.h"
#include "base/Utf8.h"
#include "engine/Files.h"

namespace qv {

namespace {

constexpr float kLineHeight = 1.16f;                             // of the size
constexpr float kAboveBaseline = 0.88f, kBelowBaseline = 0.12f;  // the box that Chinese characters fill

// Thin fonts are drawn with thicker strokes: the game's texts are read on pictures, and its brush looks like a full
// one.
constexpr int kThin = 400;
constexpr float kThicker = 1 / 25.0f;  // of the size

constexpr const char* kSystemFonts[] = {
    "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",  "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
    "/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc",    "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
    "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
};

FT_Library library() {
    static const FT_Library one = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return one;
}

template <class T, void (*end)(T*)>
struct Ends {
    void operator()(T* object) const { end(object); }
};

void endGlyph(FT_GlyphRec_* glyph) { FT_Done_Glyph(glyph); }
using GlyphOwner = std::unique_ptr<FT_GlyphRec_, Ends<FT_GlyphRec_, endGlyph>>;

// The pixels of a glyph, drawn into a picture of the box's size.
std::vector<std::uint8_t> pixels(FT_Glyph glyph, const Font::Picture& box) {
    std::vector<std::uint8_t> out(static_cast<std::size_t>(box.w * box.h));
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, false) != 0) return out;
    const GlyphOwner made(glyph);
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& from = drawn->bitmap;
    const int right = drawn->left - box.left, down = box.top - drawn->top;
    for (int y = 0; y < static_cast<int>(from.rows); ++y)
        for (int x = 0; x < static_cast<int>(from.width); ++x)
            if (x + right >= 0 && x + right < box.w && y + down >= 0 && y + down < box.h)
                out[static_cast<std::size_t>((y + down) * box.w + x + right)] = from.buffer[y * from.pitch + x];
    return out;
}

}  // namespace

struct Font::Face {
    FT_Face drawn = nullptr;
    bool thin = false;
    hb_font_t* measured = nullptr;  // in the font's own units: one for all sizes
    hb_buffer_t* buffer = hb_buffer_create();

    ~Face() {
        hb_buffer_destroy(buffer);
        hb_font_destroy(measured);
        FT_Done_Face(drawn);
    }
};

const Font& Font::named(std::string_view name) {
    static std::map<std::string, std::unique_ptr<Font>, std::less<>> fonts;  // by path: file contents, no state
    if (const Files* files = name.empty() ? nullptr : Files::find()) {
        if (const auto path = files->pathOf(name)) {
            auto& font = fonts[*path];
            if (!font) font.reset(new Font(*path));
            if (font->face_) return *font;
        }
    }
    return system();
}

const Font& Font::system() {
    static const Font font([]() -> std::string {
        for (const char* path : kSystemFonts)
            if (std::filesystem::exists(path)) return path;
        return {};
    }());
    return font;
}

Font::Font(const std::string& path) {
    FT_Face drawn = nullptr;
    if (FT_New_Face(library(), path.c_str(), 0, &drawn) != 0) {
        warDebug_errorlog("no font can be read from \"" + path + "\"");
        return;
    }
    face_ = std::make_unique<Face>();
    face_->drawn = drawn;
    const auto* weight = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(drawn, FT_SFNT_OS2));
    face_->thin = weight && weight->usWeightClass <= kThin;
    hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
    hb_face_t* face = hb_face_create(blob, 0);
    face_->measured = hb_font_create(face);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
}

Font::~Font() = default;

float Font::lineHeight(float size) { return std::ceil(size * kLineHeight); }

float Font::baseline(float size) {
    const float chinese = size * (kAboveBaseline + kBelowBaseline);
    return std::round((lineHeight(size) - chinese) / 2 + size * kAboveBaseline);
}

bool Font::draws(char32_t code) const {
    if (face_ && FT_Get_Char_Index(face_->drawn, code) != 0) return true;
    return this != &system() && system().draws(code);
}

std::vector<Font::Glyph> Font::shape(std::string_view text, float size) const {
    std::vector<Glyph> glyphs;
    if (!face_ || text.empty()) return glyphs;

    hb_buffer_t* buffer = face_->buffer;
    hb_buffer_reset(buffer);
    const int length = static_cast<int>(text.size());
    hb_buffer_add_utf8(buffer, text.data(), length, 0, length);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, HB_SCRIPT_HAN);
    hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
    const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(face_->measured, buffer, &apart, 1);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    const float scale = size / static_cast<float>(hb_face_get_upem(hb_font_get_face(face_->measured)));
    glyphs.reserve(count);
    for (unsigned i = 0; i < count; ++i) {
        const std::uint32_t at = infos[i].cluster;
        if (infos[i].codepoint == 0) {
            if (this == &system()) continue;  // nobody can draw it
            const std::string_view missing = Characters(text.substr(at)).begin()->bytes;
            for (Glyph glyph : system().shape(missing, size)) {
                glyph.at = at;
                glyphs.push_back(glyph);
            }
            continue;
        }
        glyphs.push_back({this, infos[i].codepoint, std::round(static_cast<float>(places[i].x_advance) * scale), at});
    }
    return glyphs;
}

Font::Picture Font::draw(std::uint32_t index, float size, float outline) const {
    Picture picture;
    if (!face_) return picture;
    FT_Face face = face_->drawn;
    FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(std::lround(size * 64)), 72, 72);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return picture;
    if (face_->thin && face->glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        const FT_Pos more = std::lround(size * kThicker * 64);
        FT_Outline_Embolden(&face->glyph->outline, more);
        FT_Outline_Translate(&face->glyph->outline, -more / 2, -more / 2);
    }
    FT_Glyph loaded = nullptr;
    if (FT_Get_Glyph(face->glyph, &loaded) != 0) return picture;
    const GlyphOwner plain(loaded);

    GlyphOwner outlined;
    if (outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(library(), &stroker);
        FT_Stroker_Set(stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph wide = loaded;
        if (FT_Glyph_StrokeBorder(&wide, stroker, false, false) == 0) outlined.reset(wide);
        FT_Stroker_Done(stroker);
    }

    FT_BBox box;
    FT_Glyph_Get_CBox(outlined ? outlined.get() : plain.get(), FT_GLYPH_BBOX_PIXELS, &box);
    picture.left = static_cast<int>(box.xMin);
    picture.top = static_cast<int>(box.yMax);
    picture.w = static_cast<int>(box.xMax - box.xMin);
    picture.h = static_cast<int>(box.yMax - box.yMin);
    picture.face = pixels(plain.get(), picture);
    if (outlined) picture.whole = pixels(outlined.get(), picture);
    return picture;
}

}  // namespace qv
