// The bracket mark-up as a flow of elements, for texts whose own tags somebody else turns into nodes. Screens show
// their texts with newRichText(); this is the simpler relative without links and faces. Words can move by themselves:
//     text.setText("[blink 敌袭]！[scale 速速回城]");
#pragma once

#include <functional>
#include <memory>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/text/Markup.h"

namespace qv {

class RichTextEx : public Node {
public:
    // Makes what stands for "blink …", "rotate …" and "scale …" or a closing tag such as "/color"; null for nothing.
    using TagCallback = std::function<std::unique_ptr<Node>(std::string_view tag, RichTextEx&)>;

    explicit RichTextEx(RichText::Style normal = {});

    RichTextEx& setText(const Value& text, TagCallback = {});  // an absent text changes nothing
    RichTextEx& setMultiLineMode(bool on);  // on: breaks at the node's width; off: the node fits its content
    void setDefaultFont(std::string font) { reader_.setNormalFont(std::move(font)); }

    void addRichLabel(std::string_view text, const RichText::Style&);
    void addCustomNode(std::unique_ptr<Node>);
    void addNewLine();

private:
    static std::unique_ptr<Node> defaultCb(std::string_view tag, const RichText::Style&);
    void layOut();

    RichText::Reader reader_;
    std::vector<Node*> elements_;  // null: a new line
    bool multiLine_ = false;
};

}  // namespace qv
