#include "native/Digest.h"

#include <array>
#include <bit>
#include <cstdint>
#include <span>

#include "native/Sodium.h"

namespace qv {

namespace {

std::string hexText(std::span<const unsigned char> bytes) {
    std::string text(bytes.size() * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), bytes.data(), bytes.size());
    text.pop_back();  // the closing zero byte
    return text;
}

// MD5 as RFC 1321 gives it. Digest and message words are little-endian.
class Md5 {
public:
    void add(std::span<const unsigned char, 64> block) {
        std::array<std::uint32_t, 16> words;
        for (std::size_t i = 0; i < 16; ++i)
            words[i] = block[4 * i] | block[4 * i + 1] << 8 | block[4 * i + 2] << 16 |
                       static_cast<std::uint32_t>(block[4 * i + 3]) << 24;

        auto [a, b, c, d] = state_;
        for (std::uint32_t i = 0; i < 64; ++i) {
            const std::uint32_t round = i / 16;
            std::uint32_t mixed = 0, word = 0;
            switch (round) {
                case 0:
                    mixed = (b & c) | (~b & d), word = i;
                    break;
                case 1:
                    mixed = (d & b) | (~d & c), word = 5 * i + 1;
                    break;
                case 2:
                    mixed = b ^ c ^ d, word = 3 * i + 5;
                    break;
                default:
                    mixed = c ^ (b | ~d), word = 7 * i;
            }
            const std::uint32_t turned = std::rotl(a + mixed + kSines[i] + words[word % 16], kTurns[round][i % 4]);
            a = d, d = c, c = b, b += turned;
        }
        state_ = {state_[0] + a, state_[1] + b, state_[2] + c, state_[3] + d};
    }

    std::string text() const {
        std::array<unsigned char, 16> bytes;
        for (std::size_t i = 0; i < 16; ++i) bytes[i] = static_cast<unsigned char>(state_[i / 4] >> (i % 4 * 8));
        return hexText(bytes);
    }

private:
    static constexpr int kTurns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    static constexpr std::uint32_t kSines[64] = {  // the whole part of 2^32 × |sin(i + 1)|
        0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
        0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
        0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
        0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
        0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
        0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
        0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
        0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391};

    std::array<std::uint32_t, 4> state_ = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
};

}  // namespace

std::string getMd5Value(std::string_view text) {
    Md5 digest;
    const auto add = [&digest](std::string_view blocks) {
        for (std::size_t at = 0; at < blocks.size(); at += 64)
            digest.add(std::span<const unsigned char, 64>(sodium::bytes(blocks) + at, 64));
    };
    const std::size_t whole = text.size() / 64 * 64;
    add(text.substr(0, whole));

    // The message is closed by a one bit, zeros up to a full block, and its length in bits.
    std::string end(text.substr(whole));
    end += '\x80';
    end.resize((end.size() + 8 + 63) / 64 * 64 - 8, '\0');
    for (int shift = 0; shift < 64; shift += 8)
        end += static_cast<char>(static_cast<std::uint64_t>(text.size()) * 8 >> shift);
    add(end);
    return digest.text();
}

std::string getSha256Value(std::string_view text) {
    std::array<unsigned char, crypto_hash_sha256_BYTES> digest;
    crypto_hash_sha256(digest.data(), sodium::bytes(text), text.size());
    return hexText(digest);
}

}  // namespace qv
