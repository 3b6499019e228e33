// The device's own side: addresses, remembered passwords, the bridge.
#include <doctest/doctest.h>
#include <sys/stat.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "TempFolder.h"
#include "base/Loop.h"
#include "base/WholeFile.h"
#include "native/Base64.h"
#include "native/Device.h"
#include "native/DownloadFolder.h"
#include "native/NativeBridge.h"
#include "native/OpenAddress.h"
#include "native/SecretStore.h"

using namespace qv;

namespace {

// Sets a variable of the environment for one test.
class Variable {
public:
    Variable(const char* name, const std::string& value) : name_(name) {
        if (const char* const old = std::getenv(name)) old_ = old;
        ::setenv(name, value.c_str(), 1);
    }
    ~Variable() { old_ ? ::setenv(name_, old_->c_str(), 1) : ::unsetenv(name_); }

private:
    const char* name_;
    std::optional<std::string> old_;
};

}  // namespace

TEST_CASE("bytes travel as Base64") {
    const std::string bytes("\xFF\xFE\0z", 4);
    CHECK(encodeBase64(bytes) == "//4Aeg==");
    CHECK(decodeBase64("//4Aeg==") == bytes);
    CHECK(decodeBase64("YQA=") == "a");  // one zero byte at the end goes
    CHECK(decodeBase64("") == "");
    CHECK_FALSE(decodeBase64("YQ"));
    CHECK_FALSE(decodeBase64("Y-=="));
}

TEST_CASE("only web and store addresses may be opened") {
    for (const char* good : {"http://a.cn/x?a=1&b=%20#c", "HTTPS://a.cn", "market://details?id=x", "https://征战.cn/"})
        CHECK_MESSAGE(mayOpen(good), good);
    for (const char* bad :
         {"", "http://", "file:///etc/passwd", "javascript:alert(1)", "a.cn", "-h", "--help http://a", "http://a.cn/ x",
          "http://a.cn/\n", "http://a.cn/`id`", "x http://a.cn"})
        CHECK_MESSAGE(!mayOpen(bad), bad);
}

TEST_CASE("an address reaches the system's opener as one argument") {
    const TempFolder folder;
    const auto opener = folder.path() / "xdg-open", seen = folder.path() / "seen";
    writeWholeFile(opener, "#!/bin/sh\nprintf '%s,%s' \"$#\" \"$1\" > '" + seen.string() + "'\n");
    ::chmod(opener.c_str(), 0700);
    const Variable path("PATH", folder.path().string());

    const std::string address = "http://a.cn/$(id);x?a=1&b='2'";
    CHECK_FALSE(openURL("file:///etc/passwd"));
    REQUIRE(openURL(address));
    for (int i = 0; i < 500 && readWholeFile(seen).value_or("").size() < address.size(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    CHECK(readWholeFile(seen) == "1," + address);
}

TEST_CASE("remembered passwords outlive the program, unreadable to others") {
    const TempFolder folder;
    const auto open = [&] { return SecretStore(folder.path(), SecretStore::Keyring::None); };
    CHECK_FALSE(open().read("lord").has_value());
    CHECK(open().save("lord", "p&s=w 征"));
    CHECK(open().save("other", ""));
    CHECK(open().read("lord") == "p&s=w 征");
    CHECK(open().read("other") == "");
    open().remove("lord");
    CHECK_FALSE(open().read("lord").has_value());
    CHECK(open().read("other") == "");

    for (const auto& entry : std::filesystem::directory_iterator(folder.path()))
        CHECK((entry.status().permissions() & std::filesystem::perms(0777)) == std::filesystem::perms(0600));
    writeWholeFile(folder.path() / "secrets", "broken");
    CHECK_FALSE(open().read("other").has_value());
    CHECK(open().save("other", "new"));
    CHECK(open().read("other") == "new");
}

TEST_CASE("the bridge says what a desktop lacks and answers in a later frame") {
    const ManualClock clock;
    Loop loop(clock);
    NativeBridge bridge;
    CHECK_FALSE(bridge.call("sdk/SDKManager", "openForum").has_value());
    CHECK(bridge.call("sdk/SDKManager", "getChannelPfid")->text() == "zoruz");

    std::string status;
    const auto pay = [&] {
        bridge.call("sdk/SDKManager", "payProduct", {}, [&](const Value& v) { status = v.text(); });
    };
    pay();
    CHECK(status.empty());
    loop.runPosted();
    CHECK(status == "0");

    std::thread shop;
    bridge.offer("sdk/SDKManager", "payProduct", [&](const Value&, NativeBridge::Callback done) {
        shop = std::thread([done] { done("1"); });
        return Value();
    });
    pay();
    shop.join();
    CHECK(status == "0");
    loop.runPosted();
    CHECK(status == "1");
}

TEST_CASE("a device tells its language and where its downloads lie") {
    const Variable all("LC_ALL", "de_AT.UTF-8");
    CHECK(device::language() == "gr");
    const Variable other("LC_ALL", "nl_NL");
    CHECK(device::language() == "en");

    const TempFolder folder;
    CHECK(getDownloadDir(folder.path()).empty());
    CHECK(createDownloadDir(folder.path()) == (folder.path() / "download").string());
    CHECK(getDownloadDir(folder.path()) == (folder.path() / "download").string());
    CHECK(createDownloadDir("").empty());
}
