#include "app/manager/qvHttpRequestManager.h"

namespace qv {

qvHttpRequestManager& gqvHttpRequestManager() { return qvHttpRequestManager::get(); }

bool qvHttpRequestManager::send(unsigned, std::string_view, const Value&, Reply, Reply, RequestOptions) {
    return false;
}

void qvHttpRequestManager::forget(unsigned) {}

}  // namespace qv
