// What the tower's pages have in common: background, title, the way back, and the queue of research.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace qv {

class Node;
class QueueButton;
class qvButton;

qvButton* addResearchFrame(Node& page, std::string_view background, const std::string& title,
                           std::function<void()> back);
QueueButton* addResearchQueue(Node& page);

}  // namespace qv
