#include "engine/Curl.h"

#include <cstdlib>
#include <new>

namespace qv {

CurlEasy newCurl(const std::string& url, long connectSeconds) {
    CurlEasy curl(curl_easy_init());
    if (!curl) throw std::bad_alloc();
    const char* direct = std::getenv("no_proxy");
    const std::string noProxy = std::string(direct ? direct : "") + ",localhost,127.0.0.1,::1";
    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, noProxy.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_CONNECTTIMEOUT, connectSeconds);
    curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_QUICK_EXIT, 1L);  // else its end waits for a name that is still looked up
    return curl;
}

}  // namespace qv
