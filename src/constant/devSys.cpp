#include "constant/devSys.h"

#include <ctime>

namespace qv::devSys {
namespace {

std::deque<std::string> packets;

std::string localTime(std::int64_t wallMs) {
    const auto seconds = static_cast<std::time_t>(wallMs / 1000);
    char text[32] = "";
    if (const std::tm* local = std::localtime(&seconds)) std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", local);
    return text;
}

}  // namespace

void addSocketData(std::string_view text, int direction, std::int64_t wallMs) {
    const char* word = direction == 1 ? "发送" : direction == 2 ? "接收" : "";
    packets.push_back(localTime(wallMs) + "  " + word + ":\n" + std::string(text) + "\n\n");
    while (packets.size() > socketDataArrayMaxNum) packets.pop_front();
}

const std::deque<std::string>& getSocketDataArray() { return packets; }
void clearSocketData() { packets.clear(); }

}  // namespace qv::devSys
