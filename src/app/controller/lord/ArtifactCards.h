// Cards that tell what artifacts do, over everything else on the lord's page: one alone, or the worn one beside the one
// that could take its place. A touch beside their buttons ends them and still reaches what it fell on.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;

struct ArtifactCard {
    struct Button {
        std::string text;
        std::function<void()> press;  // after the cards have gone
        bool dotted = false;
    };
    Value artifact{};
    bool worn = false;
    std::vector<Button> buttons{};
};

class ArtifactCards : public Node {
public:
    // `page` asks the server to lock and unlock; `closed` runs once, however the cards end.
    ArtifactCards(BaseCtrl& page, const std::vector<ArtifactCard>&, float middle, std::function<void()> closed);

private:
    std::unique_ptr<Node> createCard(const ArtifactCard&);
    std::unique_ptr<Node> createHead(const ArtifactCard&);
    std::unique_ptr<Node> createButtons(const std::vector<ArtifactCard::Button>&);
    void addLock(Node& head, Value artifact);
    void close();

    BaseCtrl& page_;
    std::function<void()> closed_;
};

}  // namespace qv
