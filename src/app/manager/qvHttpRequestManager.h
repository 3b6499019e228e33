// Requests to the game server: signed, counted for the loading overlay, never sent twice at once by one owner.
// Answers are merged into the data tables and announced before the caller's callback runs.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Single.h"
#include "base/Value.h"

namespace qv {

// After a failure without a usable answer the reply is absent.
using Reply = std::function<void(const Value& reply)>;

struct RequestOptions {
    int isOverride = 0;     // an identical open request of the owner: 0 stays and this one is dropped, 1 is replaced
    bool isLoading = true;  // counts for the loading overlay
    bool silent = false;    // failures show nothing
    bool noCommonParm = false;  // without token, versions and signature
};

class qvHttpRequestManager : public Single<qvHttpRequestManager> {
public:
    // `owner`: number of the asking scope; 0 means the current scene. False when it was dropped as a duplicate.
    bool send(unsigned owner, std::string_view path, const Value& parm, Reply ok = {}, Reply fail = {},
              RequestOptions = {});
    void forget(unsigned owner);  // its requests no longer count; their answers are still merged
};

qvHttpRequestManager& gqvHttpRequestManager();

}  // namespace qv
