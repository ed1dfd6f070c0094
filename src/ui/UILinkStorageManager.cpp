/*
 * Files components under their keys and announces them; a callback that comes too early waits
 * under its key until Link serves it.
 */
#include "ui/UILinkStorageManager.h"

namespace game {

void UILinkStorageManager::Link(UILinkKey key, const Ref<Component>& component) {
    if (key == UILinkKey::None || !component) return;
    _linksMap[key] = component;
    _linkAddedListener.Invoke(key, *component);
    const auto waiter = _waiters.find(key);
    if (waiter != _waiters.end() && component) waiter->second.InvokeOnce(*component);
}

void UILinkStorageManager::Get(UILinkKey key, Callback callback) {
    if (Component* component = Get(key)) {
        callback(*component);
    } else {
        // The first request for a key creates its waiter list.
        _waiters[key].Add(callback);
    }
}

}  // namespace game
