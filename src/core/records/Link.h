#pragma once

#include <concepts>
#include <cstddef>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/Game.h"

namespace game {

struct TypeInfo;

// The records of one document, which live and die together. Kept by the links that lead into it from
// outside; those within it do not count, so records may refer to one another in circles.
class LinkedDocument {
public:
    // Links that are made while a document is open belong to it.
    class Opened {
    public:
        explicit Opened(LinkedDocument& document) : _before(std::exchange(_open, &document)) {}
        ~Opened() { _open = _before; }
        Opened(const Opened&) = delete;

    private:
        LinkedDocument* _before;
    };

    LinkedDocument() = default;
    ~LinkedDocument();
    LinkedDocument(const LinkedDocument&) = delete;

    void* Make(const TypeInfo& type);
    template <class T>
    T* Make() {
        return static_cast<T*>(
            Keep(::new (Allocate(sizeof(T))) T(), [](void* record) { static_cast<T*>(record)->~T(); }));
    }

    static LinkedDocument* Open() { return _open; }
    void Use() { ++_users; }
    void Release() {
        if (--_users == 0) delete this;
    }

private:
    void* Allocate(size_t size);
    void* Keep(void* record, void (*destroy)(void*));

    static inline LinkedDocument* _open = nullptr;

    struct Record {
        void* At;
        void (*Destroy)(void*);
    };
    int _users = 0;
    std::vector<Record> _records;
    std::vector<std::unique_ptr<std::byte[]>> _chunks;
    size_t _free = 0;  // bytes left in the last chunk
};

// Refers to a record of the configuration or of another document that is read as a whole and not changed
// afterwards. Whoever copies a link keeps the whole document alive, also when a newer one has taken its
// place. For the main thread.
template <class T>
class Link {
public:
    Link() = default;
    Link(std::nullptr_t) {}
    Link(const T* record, LinkedDocument* document)
        : _record(record),
          _document(record ? document : nullptr),
          _counts(_document && _document != LinkedDocument::Open()) {
        if (_counts) _document->Use();
    }
    Link(const Link& other) : Link(other._record, other._document) {}
    template <class Derived>
    requires std::convertible_to<const Derived*, const T*> Link(const Link<Derived>& other)
        : Link(other.get(), other.Document()) {}
    Link(Link&& other) noexcept
        : _record(std::exchange(other._record, nullptr)),
          _document(std::exchange(other._document, nullptr)),
          _counts(std::exchange(other._counts, false)) {}
    ~Link() {
        if (_counts) _document->Release();
    }
    Link& operator=(Link other) noexcept {
        std::swap(_record, other._record);
        std::swap(_document, other._document);
        std::swap(_counts, other._counts);
        return *this;
    }

    const T* get() const { return _record; }
    // An empty link reads as a record with nothing in it, since documents may leave records out.
    const T* operator->() const { return _record ? _record : &Empty(); }
    const T& operator*() const { return *operator->(); }
    explicit operator bool() const { return _record != nullptr; }
    LinkedDocument* Document() const { return _document; }

    // The same record, not an equal one.
    friend bool operator==(const Link& a, const Link& b) { return a._record == b._record; }

private:
    static const T& Empty() {
        static const T none;
        return none;
    }

    const T* _record = nullptr;
    LinkedDocument* _document = nullptr;
    bool _counts = false;
};

// Makes a document in code. The function fills its main record, and makes the others that it wants to
// refer to:
//
//     Link<Resource> wood = MakeLinked<Resource>([](Resource& wood, LinkedDocument& document) { ... });
template <class T, class Fill>
Link<T> MakeLinked(Fill&& fill) {
    auto document = std::make_unique<LinkedDocument>();
    T* record = document->Make<T>();
    {
        const LinkedDocument::Opened open(*document);
        fill(*record, *document);
    }
    return Link<T>(record, document.release());
}

}  // namespace game
