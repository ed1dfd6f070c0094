#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>

namespace engine {

// Names a Tracked object without owning it: a slot of one table and the slot's generation.
// A handle outlives its object safely; it then leads nowhere.
struct Handle {
    uint32_t Slot = 0;
    uint32_t Generation = 0;

    friend bool operator==(Handle, Handle) = default;
};

// The base of everything that others refer to or that listens to events. All of them live on the
// main thread.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { Expire(); }

    // The object's handle, made when it is first asked for.
    Handle GetHandle() const;

    static Tracked* Find(Handle handle);

protected:
    // Cuts every reference to this object at once, before its memory goes.
    void Expire();

private:
    mutable uint32_t _slot = 0;
};

// A checked reference: tests false, and gives null, once its object is gone.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(const T* object) : _handle(object ? object->GetHandle() : Handle()) {}
    template <class D>
    requires std::derived_from<D, T> Ref(const Ref<D>& other) : _handle(other.GetHandle()) {}

    T* Get() const { return static_cast<T*>(Tracked::Find(_handle)); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Tracked::Find(_handle) != nullptr; }

    // Equal when they name the same object, also after it is gone.
    friend bool operator==(const Ref&, const Ref&) = default;

    Handle GetHandle() const { return _handle; }

private:
    Handle _handle;
};

}  // namespace engine

template <>
struct std::hash<engine::Handle> {
    size_t operator()(engine::Handle handle) const noexcept {
        return std::hash<uint64_t>()((uint64_t(handle.Generation) << 32) | handle.Slot);
    }
};

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const noexcept {
        return std::hash<engine::Handle>()(ref.GetHandle());
    }
};
