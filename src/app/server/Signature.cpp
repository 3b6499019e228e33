#include "app/server/Signature.h"

#include "base/Loop.h"
#include "base/Settings.h"
#include "native/Device.h"
#include "native/Digest.h"

namespace qv::qvfunction {

std::string getAKWithPuid(std::string_view path, std::string_view token) {
    const std::string time = std::to_string(getSecondTime());
    const std::string digest = getMd5Value(std::string(token) + settings().signSalt + std::string(path) + time);
    return digest.substr(7, 8) + "_" + time;
}

std::string getScWithPuid(std::string_view puid) {
    const std::string time = std::to_string(getSecondTime());
    const std::string digest = getMd5Value(device::getOpenUDID() + std::string(puid) + time + settings().deviceSalt);
    return digest.substr(11, 10) + "_" + time + "_2";
}

}  // namespace qv::qvfunction
