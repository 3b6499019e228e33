// A handle of the transfer library that ends itself, with the settings that everything on the network shares.
// Only the engine's network sources include this.
#pragma once

#include <curl/curl.h>

#include <memory>
#include <string>

namespace qv {

struct CurlEnd {
    void operator()(CURL* easy) const { curl_easy_cleanup(easy); }
};
using CurlEasy = std::unique_ptr<CURL, CurlEnd>;

// http and https only, certificates checked. The system's proxy is used, but not for this machine.
CurlEasy newCurl(const std::string& url, long connectSeconds);

}  // namespace qv
