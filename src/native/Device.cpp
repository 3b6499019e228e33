#include "native/Device.h"

#include <cstdlib>
#include <utility>

#include "base/Utf8.h"

namespace qv::device {

std::string language() {
    constexpr std::pair<std::string_view, const char*> kNames[] = {
        {"zh", "cn"}, {"fr", "fr"}, {"it", "it"}, {"de", "gr"}, {"es", "sp"}, {"ru", "ru"},
        {"ko", "kr"}, {"ja", "jp"}, {"hu", "hu"}, {"pt", "pt"}, {"ar", "ar"},
    };
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const locale = std::getenv(variable);
        if (!locale || !*locale) continue;
        const std::string_view code = std::string_view(locale).substr(0, 2);
        for (const auto& [known, name] : kNames)
            if (code == known) return name;
        break;
    }
    return "en";
}

std::string getSubOpenUDID(int first, int last) { return utf8Sub(getOpenUDID(), first, last); }

Value getDeviceInfo() {
    constexpr int kWindows = 0;
    return {{"DEVICE", kWindows}};
}

std::string deviceName() { return getDeviceInfo()["DEVICE"].text(); }
std::string deviceVersion() { return getDeviceInfo()["VER_RELEASE"].text(); }

}  // namespace qv::device
