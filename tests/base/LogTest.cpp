#include <doctest/doctest.h>

#include "TempFolder.h"
#include "base/Log.h"
#include "base/WholeFile.h"

using namespace qv;

TEST_CASE("secrets are masked in every form in which they are written") {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"uid":7,"token":"5f\"1c","_ak":12,"name":"x"})", R"({"uid":7,"token":"***","_ak":***,"name":"x"})"},
        {R"(body {\"Token\":\"5f1c\",\"uid\":7})", R"(body {\"Token\":\"***\",\"uid\":7})"},
        {"uid=7&token=5f1c&sc=ab_1_2&password=my own&x=1", "uid=7&token=***&sc=***&password=***&x=1"},
        {"old_pass = \"a\"\nnew_pass = \"b\"", "old_pass = \"***\"\nnew_pass = \"***\""},
        {"state: 5f1c, next", "state: ***, next"},
        {"tokens=3 mytoken=4 the token is gone", "tokens=3 mytoken=4 the token is gone"},
        {R"({"token":"cut)", R"({"token":"***")"},
        {"token=", "token="},
        {R"({"token":null,"score":5})", R"({"token":***,"score":5})"},
    };
    for (const auto& [text, masked] : cases) CHECK(maskSecrets(text) == masked);
}

TEST_CASE("log entries are added to their file, masked") {
    const TempFolder folder;
    openLogs(folder.path());
    warDebug("HomeMapCtrl");
    warDebug("token=5f1c");
    openLogs({});
    const std::string log = readWholeFile(folder.path() / kDebugLogFile).value();
    CHECK(log.starts_with("time:  2"));
    CHECK(log.find("\nlog:  HomeMapCtrl\n\ntime:  ") == 26);
    CHECK(log.ends_with("\nlog:  token=***\n\n"));
    CHECK_FALSE(readWholeFile(folder.path() / kErrorLogFile));
}
