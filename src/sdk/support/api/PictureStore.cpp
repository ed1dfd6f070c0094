#include "sdk/support/api/PictureStore.h"

namespace KelvorinSDK {

Promise<ServerResponse<Picture>> PictureStore::Load(const std::string& url) {
    const auto found = _pictures.find(url);
    return found != _pictures.end() ? found->second : Reload(url);
}

Promise<ServerResponse<Picture>> PictureStore::Reload(const std::string& url) {
    const auto promise = Server().LoadImage(url).Send();
    _pictures.insert_or_assign(url, promise);
    return promise;
}

}  // namespace KelvorinSDK
