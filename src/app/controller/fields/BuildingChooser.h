// What can be built on a free plot. A touch beside the choice puts it away.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

class BuildingChooser : public Node {
public:
    BuildingChooser(const Value& kinds, std::function<void(const Value& kind)> chosen);
    qvButton* entry(const Value& buildId) const;

private:
    void addEntry(Node& panel, float middle, const Value& kind);

    std::function<void(const Value&)> chosen_;
    std::map<std::string, qvButton*> entries_;
};

}  // namespace qv
