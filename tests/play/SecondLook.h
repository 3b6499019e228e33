// Whether pages tell the truth. A player presses whatever there is. When that changed his lord on the server, he reads
// the pages on his way back, comes again as he came, and reads them anew: what differs was not true.
#pragma once

#include <string>
#include <vector>

namespace qv {

struct Lie {
    std::string page, act;      // what was pressed last
    std::string stood, stands;  // only before he came again, and only afterwards
};

struct SecondLook {
    int acts = 0;  // that changed something
    std::vector<Lie> lies{};
};

// What becomes of the answers to his acts: they come, or are lost, and he has them sent again, or presses again later
// if the page does not show it, or leaves it at that.
enum class Answers { Come, LostAndAgreed, LostAndPressed, LostAndLeft };

// Goes to a screen (its name in Shots.h) and presses there, and on what opens, so many things one after another.
SecondLook lookTwice(const std::string& way, int depth, Answers = Answers::Come);

// The same for the last of these buttons. `owned` is what the lord has then, money and goods.
struct OneAct : SecondLook {
    std::string owned{};
};
OneAct actOnce(const std::string& way, const std::vector<std::string>& buttons, Answers);

}  // namespace qv
