#include "constant/chatSys.h"

namespace qv::chatSys {

std::size_t digitsOfPictures(std::string_view text) {
    constexpr std::size_t kMostDigits = 2;
    std::size_t digits = 0;
    for (std::size_t i = 0; i < text.size(); ++i)
        for (std::size_t d = 1; text[i] == '#' && d <= kMostDigits && i + d < text.size(); ++d) {
            if (text[i + d] < '0' || text[i + d] > '9') break;
            ++digits;
        }
    return digits;
}

}  // namespace qv::chatSys
