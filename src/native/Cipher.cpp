#include "native/Cipher.h"

#include <array>
#include <vector>

#include "native/Sodium.h"

namespace qv {

namespace {

using Key = std::array<unsigned char, crypto_secretbox_KEYBYTES>;

// The settings hold a readable key of any length.
Key boxKey(std::string_view key) {
    Key made;
    crypto_generichash(made.data(), made.size(), sodium::bytes(key), key.size(), nullptr, 0);
    return made;
}

}  // namespace

std::string encryptData(std::string_view text, std::string_view key) {
    sodium::start();
    std::vector<unsigned char> sealed(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + text.size());
    unsigned char* const nonce = sealed.data();
    randombytes_buf(nonce, crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(
        nonce + crypto_secretbox_NONCEBYTES, sodium::bytes(text), text.size(), nonce, boxKey(key).data());

    std::string written(sodium_base64_ENCODED_LEN(sealed.size(), sodium::kBase64), '\0');
    sodium_bin2base64(written.data(), written.size(), sealed.data(), sealed.size(), sodium::kBase64);
    written.pop_back();  // the closing zero byte
    return written;
}

std::optional<std::string> decryptData(std::string_view enciphered, std::string_view key) {
    if (enciphered.empty()) return std::nullopt;
    sodium::start();
    std::vector<unsigned char> sealed(enciphered.size());
    std::size_t size = 0;
    if (sodium_base642bin(
            sealed.data(), sealed.size(), enciphered.data(), enciphered.size(), nullptr, &size, nullptr,
            sodium::kBase64) != 0 ||
        size < crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES)
        return std::nullopt;

    const unsigned char* const nonce = sealed.data();
    const std::size_t boxed = size - crypto_secretbox_NONCEBYTES;
    std::string text(boxed - crypto_secretbox_MACBYTES, '\0');
    if (crypto_secretbox_open_easy(
            reinterpret_cast<unsigned char*>(text.data()), nonce + crypto_secretbox_NONCEBYTES, boxed, nonce,
            boxKey(key).data()) != 0)
        return std::nullopt;
    return text;
}

}  // namespace qv
