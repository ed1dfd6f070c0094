#pragma once

#include <unordered_map>

#include "core/managers/BaseManager.h"
#include "engine/scene/Component.h"
#include "ui/UILinkKey.h"

namespace game {

// Finds buttons and icons on the screen by their keys, for tutorials, hints and rewards that fly to them.
// Windows and tooltips register theirs when they show, HUD items when they are made; whoever asks before that
// can wait.
class UILinkStorageManager : public BaseManager {
public:
    using Callback = Delegate<void(Component&)>;

    // The component takes the key from the one that had it before. Whoever waits for the key is called back.
    void Link(UILinkKey key, const Ref<Component>& component);
    void Unlink(UILinkKey key) { _linksMap.erase(key); }

    bool HasKey(UILinkKey key) const { return Get(key) != nullptr; }
    // Null when nothing has the key.
    template <class T = Component>
    T* Get(UILinkKey key) const {
        const auto found = _linksMap.find(key);
        return found != _linksMap.end() ? dynamic_cast<T*>(found->second.Get()) : nullptr;
    }
    // Calls back once, now or as soon as something has the key.
    void Get(UILinkKey key, Callback callback);

    Listeners<UILinkKey, Component&>& LINK_ADDED() { return _linkAddedListener; }

    void OnDispose() override { _linksMap.clear(); }

private:
    std::unordered_map<UILinkKey, Ref<Component>> _linksMap;
    std::unordered_map<UILinkKey, OneListener<Component&>> _waiters;
    OneListener<UILinkKey, Component&> _linkAddedListener;
};

}  // namespace game
