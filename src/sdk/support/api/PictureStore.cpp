/*
 * Keeps the promise of each request by its address, so that callers who ask while one is pending
 * share it.
 */
#include "sdk/support/api/PictureStore.h"

namespace KelvorinSDK {

Promise<ServerResponse<Picture>> PictureStore::Load(const std::string& url) {
    const auto found = _pictures.find(url);
    if (found == _pictures.end()) return Reload(url);
    bool hasFailed = false;
    // A resolved answer without data is the failure looked for; a pending promise is handed out as
    // it is.
    if (found->second.State() == PromiseState::Resolved) {
        found->second.Done(
            [&](const ServerResponse<Picture>& response) { hasFailed = !response.data.has_value(); });
    }
    return hasFailed ? Reload(url) : found->second;
}

Promise<ServerResponse<Picture>> PictureStore::Reload(const std::string& url) {
    const auto promise = Server().LoadImage(url).Send();
    _pictures.insert_or_assign(url, promise);
    return promise;
}

}  // namespace KelvorinSDK
