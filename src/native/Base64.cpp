#include "native/Base64.h"

#include "native/Sodium.h"

namespace qv {

constexpr int kForm = sodium_base64_VARIANT_ORIGINAL;

std::string encodeBase64(std::string_view text) {
    std::string written(sodium_base64_ENCODED_LEN(text.size(), kForm), '\0');
    sodium_bin2base64(written.data(), written.size(), sodium::bytes(text), text.size(), kForm);
    written.pop_back();  // the closing zero byte
    return written;
}

std::optional<std::string> decodeBase64(std::string_view text) {
    std::string read(text.size(), '\0');
    std::size_t size = 0;
    auto* const bytes = reinterpret_cast<unsigned char*>(read.data());
    if (sodium_base642bin(bytes, read.size(), text.data(), text.size(), nullptr, &size, nullptr, kForm) != 0) return {};
    read.resize(size);
    if (read.ends_with('\0')) read.pop_back();
    return read;
}

}  // namespace qv
