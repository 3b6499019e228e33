// The lord's artifacts: those he wears, those in his bag, and what he can do with them. A dot marks what is better than
// the worn one of its kind.
#pragma once

#include <functional>
#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class ArtifactBag;
class ArtifactCards;
class ArtifactPanel;
class BaseCtrl;
struct ArtifactCard;

class LordArtifacts : public Node {
public:
    LordArtifacts(BaseCtrl& page, std::function<void()> changeHead);

    std::unique_ptr<Node> createBag(Size);  // its own tab of the page
    void requestWorn();
    void cameBack();  // the page is on top again

private:
    void changed(const Value& data);
    void showWorn(const Value& data);
    bool better(const Value& artifact) const;
    void tapPlace(const Value& place);
    void compare(const Value& artifact);
    void showCards(const std::vector<ArtifactCard>&, float middle);
    void refine(const Value& worn, const Value& material);
    void wear(const Value& artifact);
    void sell(const Value& artifact);

    BaseCtrl& page_;
    std::function<void()> changeHead_;
    Value places_, worst_;  // by kind: what is worn, and the quality that a better one must exceed
    bool refined_ = false;  // by a screen above, which may not have told what came of it
    ArtifactPanel* panel_ = nullptr;
    Weak<ArtifactBag> bag_;
    Weak<ArtifactCards> cards_;
};

}  // namespace qv
