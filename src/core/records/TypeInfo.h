#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "core/Game.h"

namespace game {

// What reading, writing and comparing know of a type at run time. It is made from the type's description
// (core/records/Record.h), once for the whole program, and all that works with records is ordinary code
// over it.

class EnumNames;
class LinkedDocument;
struct RecordInfo;
struct KindList;
struct TypeInfo;

enum class TypeKind : uint8_t {
    // Plain values, copied byte by byte.
    Bool,
    Integer,
    Enumeration,
    Float,
    Double,
    Guid,
    Date,
    Duration,
    Decimal,
    // The others.
    Text,
    Record,
    Optional,
    Shared,
    Link,
    List,
    Table,
};

// These four reach what an optional, pointer, list or table holds, whatever its type is.
struct OptionalAccess {
    const void* (*Get)(const void* optional);  // null when it is empty
    void* (*Fill)(void* optional);             // its value, made when there is none
    void (*Clear)(void* optional);
};

struct PointerAccess {
    const void* (*Get)(const void* pointer);  // the whole record, also when the pointer is to a base of it
    const std::type_info& (*Type)(const void* pointer);
    std::shared_ptr<void> (*Share)(const void* pointer);  // for shared pointers
    // `target` is the part of the record that the pointer's type stands for. Takes the owner of its kind.
    void (*Set)(void* pointer, void* target, const std::shared_ptr<void>& owner, LinkedDocument* document);
    void (*Copy)(void* to, const void* from);
};

struct ListAccess {
    size_t (*Size)(const void* list);
    const void* (*Data)(const void* list);
    void* (*Grow)(void* list, size_t more);  // adds `more` values at the end, and gives the first of them
    void (*Clear)(void* list);
};

using EntryVisitor = std::function<void(const void* key, const void* value)>;

struct TableAccess {
    size_t (*Size)(const void* table);
    const void* (*Find)(const void* table, const void* key);
    void* (*Put)(void* table, const void* key);  // a fresh value in the place of the old one
    void (*Visit)(const void* table, const EntryVisitor& visit);
    void (*Clear)(void* table);
};

struct TypeInfo {
    TypeKind Kind{};
    bool IsSigned = false;  // of an integer or enumeration
    uint32_t Size = 0;
    std::string_view Name;  // of a record or enumeration
    const std::type_info* Class = nullptr;

    void (*Construct)(void* at) = nullptr;  // null when the class is abstract
    void (*Destroy)(void* at) = nullptr;

    const TypeInfo* Key = nullptr;      // of a table
    const TypeInfo* Element = nullptr;  // what an optional, pointer, list or table holds
    const OptionalAccess* Optional = nullptr;
    const PointerAccess* Pointer = nullptr;
    const ListAccess* List = nullptr;
    const TableAccess* Table = nullptr;

    const EnumNames& (*Names)() = nullptr;
    const RecordInfo& (*Record)() = nullptr;
    const KindList* Kinds = nullptr;  // the classes that a pointer to this one may hold

    bool IsPlain() const { return Kind < TypeKind::Text; }
};

// A member that is reached through operations of the record.
class MemberAccess {
public:
    virtual ~MemberAccess() = default;
    virtual void Get(const void* record, const std::function<void(const void*)>& use) const = 0;
    // The function fills a new value, and tells whether it is to be set.
    virtual void Set(void* record, const std::function<bool(void*)>& fill) const = 0;
};

struct MemberInfo {
    enum class Use : uint8_t { Full, OnlyWritten, OnlyRead };

    std::string Name;
    const TypeInfo* Type = nullptr;
    size_t Offset = 0;  // of the member, or for `Access` of the base that has the operations
    Use Used = Use::Full;
    bool Always = false;  // written and assigned also when it is zero
    std::shared_ptr<const MemberAccess> Access;

    const void* At(const void* record) const { return static_cast<const std::byte*>(record) + Offset; }
    void* At(void* record) const { return static_cast<std::byte*>(record) + Offset; }
};

struct RecordInfo {
    enum class Shape : uint8_t {
        Object,
        Structure,    // a plain value: left out when all of it is zero
        Coordinates,  // the same, but of whole numbers that are always written
    };

    std::vector<MemberInfo> Members;
    Shape Form = Shape::Object;

    // Null when there is none. `next` is where the search begins; it moves behind the member that was
    // found, since documents mostly keep the order.
    const MemberInfo* Find(std::string_view name, size_t& next) const;
};

// The kinds of record that a pointer to a base class may hold.
struct KindInfo {
    std::string Name;  // with its namespace, as documents give it
    const TypeInfo* Type;
    int Tag;           // in the binary form
    ptrdiff_t Offset;  // of the base within the record
};

struct KindList {
    std::vector<KindInfo> Items;

    const KindInfo* Find(std::string_view name) const;
    const KindInfo* Find(const std::type_info& type) const;
    const KindInfo* Find(const TypeInfo& type) const;
    const KindInfo* Find(int tag) const;
};

// The record that a pointer leads to. Throws std::logic_error when its class was never registered.
struct Pointed {
    const void* Record = nullptr;
    const TypeInfo* Type = nullptr;
    const KindInfo* Kind = nullptr;  // null when it is of the pointer's own class
};
Pointed Follow(const TypeInfo& pointer, const void* at);

// A new record, as its constructor makes it.
std::shared_ptr<void> MakeShared(const TypeInfo& type);

bool IsZero(const TypeInfo& type, const void* value);

int64_t LoadInteger(const TypeInfo& type, const void* at);
// False when the number is out of the type's range.
bool StoreInteger(const TypeInfo& type, void* at, int64_t value);

// Adds a table's key as text; KeyBuffer reads it back.
void AppendKey(std::string& text, const TypeInfo& type, const void* key);

// Holds one key of any type while a table is being read.
class KeyBuffer {
public:
    // False when the text is no key of this type.
    bool Parse(const TypeInfo& type, std::string_view text);
    const void* Get() const { return _at; }

    std::string Text;
    alignas(8) std::byte Plain[16];

private:
    const void* _at = nullptr;
};

// The description of a type. Made in the source file that lists the type in `Records`
// (core/records/Define.h); a linker that misses it means that no file does.
template <class T>
const TypeInfo& typeInfo();

}  // namespace game
