// The bracket mark-up of displayed texts: "[color=#FF0000]缺[/color]10个", "[img=30*30]home/coin.png[/img]",
// "[face]{…}[/face]", "[do={…}]前往[/do]". Here it becomes pieces; who shows them decides where they stand.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

namespace qv::RichText {

// What a player typed, as mark-up that shows every character and does nothing else. All typed text goes through here
// before it is shown in a rich text or before anything is added to it.
std::string plain(std::string_view typed);

struct Style {
    float size = 26;
    Colour colour{11, 11, 11};
    std::string font{};
    float outline = 0;
    std::optional<std::string> link{};  // the piece can be pressed
};

struct Piece {
    enum class Kind { Text, Picture, Face, LineEnd, OwnTag } kind = Kind::Text;
    std::string text{};  // a picture's name, a face's record
    Style style{};
    Size size{};  // of a picture, as asked for
};

struct Dialect {
    bool faces = true;
    bool bareColours = true;  // six digits without "#"
    bool ownTags = false;     // closing ones, and words that move: pieces for whoever shows them
};

// Font, outline and an unfinished picture or face of one text carry over to the next.
class Reader {
public:
    explicit Reader(Style normal = {}, Dialect dialect = {})
        : normal_(std::move(normal)), now_(normal_), dialect_(dialect) {}

    std::vector<Piece> read(std::string_view text);
    void setNormalFont(std::string font) { normal_.font = std::move(font); }

private:
    bool moves(std::string_view tag) const;
    bool opensTag(std::string_view text) const;
    void readTag(std::string_view tag);
    void add(Piece::Kind, std::string_view text, Size = {});
    void addRun(std::string_view run);

    Style normal_, now_;
    Dialect dialect_;
    std::optional<Size> picture_;  // asked for, its name comes next
    bool face_ = false;
    std::vector<Piece> pieces_;
};

}  // namespace qv::RichText
