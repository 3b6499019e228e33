#include <doctest/doctest.h>

#include "native/Cipher.h"
#include "native/Digest.h"

using namespace qv;

TEST_CASE("digests are those that every other program computes") {
    const std::pair<std::string, const char*> cases[] = {
        {"", "d41d8cd98f00b204e9800998ecf8427e"},
        {"abc", "900150983cd24fb0d6963f7d28e17f72"},
        {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
         "57edf4a22be3c955ac49da2e2107b67a"},
        {std::string(55, 'a'), "ef1772b6dff9a122358552954ad0df65"},  // the longest text whose length fits its block
        {std::string(56, 'a'), "3b0c8ac703f828b04c6c197006d17218"},
        {std::string(64, 'a'), "014842d480b571495a4a0363793f7367"},
        {"征战", "f6d675cacb78b11418c1f8164cf9367f"},
    };
    for (const auto& [text, digest] : cases) CHECK(getMd5Value(text) == digest);
    CHECK(getSha256Value("abc") == "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST_CASE("enciphered text stands in a form and comes back only whole and with its key") {
    const std::string text = "{\"info\":\"征战&=%+\"}" + std::string(1, '\0') + std::string(200000, 'x');
    const std::string sealed = encryptData(text, "key");
    CHECK(
        sealed.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_") ==
        std::string::npos);
    CHECK(decryptData(sealed, "key") == text);
    CHECK(decryptData(encryptData("", "key"), "key") == "");
    CHECK(encryptData("same", "key") != encryptData("same", "key"));

    std::string changed = sealed;
    changed[100] = changed[100] == 'A' ? 'B' : 'A';
    for (const std::string& broken :
         {changed, sealed.substr(0, 4000), sealed.substr(0, 20), std::string("征战"), std::string()})
        CHECK_FALSE(decryptData(broken, "key"));
    CHECK_FALSE(decryptData(sealed, "other"));
}
