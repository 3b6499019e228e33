// What the tower's pages have in common: background, title, and the queue of research.
#pragma once

#include <string>
#include <string_view>

namespace qv {

class Node;
class QueueButton;

void addResearchFrame(Node& page, std::string_view background, const std::string& title);
QueueButton* addResearchQueue(Node& page);

}  // namespace qv
