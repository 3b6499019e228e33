// A text in the bracket mark-up (Markup.h), shown as rows of coloured labels, pictures, faces and links that break at
// the node's width. Screens make it with newRichText(). Its size is right as soon as the text is set.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"
#include "engine/TextLayout.h"
#include "kit/Callback.h"
#include "kit/text/Markup.h"

namespace qv {

class qvButton;

struct RichTextOptions {
    float fontSize = 26;
    Colour textColor{11, 11, 11};
    std::string font{};
    float outline = 0;
    bool underLine = false;  // under links
    float doOutline = 0;     // of links in a text without outline
};

class QVRichText : public Node {
public:
    using LinkCallback = Callback<qvButton&, const std::string&>;  // the piece that was pressed and its link

    explicit QVRichText(RichTextOptions = {}, LinkCallback = {});

    // The size that the node has at its first text is the room for all of them; a width of 0 never breaks a row.
    // An absent text changes nothing.
    void setString(const Value& text);
    void setVerticalAlignment(AlignY);              // of pieces in their row: Middle, else at its bottom
    void setMaxRows(int rows) { maxRows_ = rows; }  // 0: any number; from the next text on
    void setVerticalSpace(float space) { verticalSpace_ = space; }  // between rows
    void setAdditionalKerning(float);                               // between characters

    bool autoFixSize = true;  // off: the size stays and the rows hang from its top
    std::string_view content() const override { return text_; }

private:
    struct Row {
        float height = 0;
        std::vector<Node*> pieces{};
    };

    TextStyle labelStyle(const RichText::Style&, float outline) const;
    void addRichLabel(const RichText::Piece&);
    void addLine(std::string text, const RichText::Piece&);
    void addImg(const RichText::Piece&);
    void addFace(const RichText::Piece&);
    std::unique_ptr<qvButton> createLink(Size, const std::string& link, bool swallows);
    void setBaseProperty(std::unique_ptr<Node>, bool custom, float adjustment = 0);
    void addNewLine();
    void makeRoom(float width);
    bool full() const { return maxRows_ > 0 && rows_.size() > static_cast<std::size_t>(maxRows_); }
    void format();

    RichTextOptions options_;
    LinkCallback linkCallback_;
    RichText::Reader reader_;
    Node* contentNode_;
    std::string text_;
    std::vector<Row> rows_;
    std::optional<Size> wrapSize_;
    float pen_ = 0, widest_ = 0;
    int maxRows_ = 0;
    float verticalSpace_ = 0, kerning_ = 0;
    AlignY alignment_ = AlignY::Bottom;
};

}  // namespace qv
