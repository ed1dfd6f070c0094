/*
 * Helpers that reading, writing and comparing share to treat a value through its TypeInfo instead
 * of its C++ type. Each switches on the kind or size, or goes through the access tables, and then
 * casts the bare address, so the TypeInfo passed must be that of the value there. Integers and
 * enumerations travel as int64_t through LoadInteger and StoreInteger, which table keys and the
 * zero test build on too.
 */
#include "core/records/TypeInfo.h"

#include <algorithm>
#include <charconv>
#include <cstring>
#include <limits>
#include <stdexcept>

#include "core/records/Record.h"
#include "engine/base/TypeName.h"

namespace game {

// Tries each member at most once, wrapping round at the end. With three members, `next` at 2 and
// the name at 0, it checks 2, wraps, finds 0 and leaves `next` at 1.
const MemberInfo* RecordInfo::Find(std::string_view name, size_t& next) const {
    for (size_t i = 0; i < Members.size(); ++i, ++next) {
        if (next >= Members.size()) next = 0;
        if (Members[next].Name == name) return &Members[next++];
    }
    return nullptr;
}

const KindInfo* KindList::Find(std::string_view name) const {
    const auto kind = std::ranges::find_if(Items, [&](const KindInfo& item) {
        // The namespace may be left out.
        return item.Name == name ||
               (item.Name.ends_with(name) && item.Name[item.Name.size() - name.size() - 1] == '.');
    });
    return kind == Items.end() ? nullptr : &*kind;
}

const KindInfo* KindList::Find(const std::type_info& type) const {
    const auto kind =
        std::ranges::find_if(Items, [&](const KindInfo& item) { return *item.Type->Class == type; });
    return kind == Items.end() ? nullptr : &*kind;
}

const KindInfo* KindList::Find(const TypeInfo& type) const {
    // Compares addresses, which works because a type has one TypeInfo in the whole program.
    const auto kind = std::ranges::find(Items, &type, &KindInfo::Type);
    return kind == Items.end() ? nullptr : &*kind;
}

const KindInfo* KindList::Find(int tag) const {
    const auto kind = std::ranges::find(Items, tag, &KindInfo::Tag);
    return kind == Items.end() ? nullptr : &*kind;
}

Pointed Follow(const TypeInfo& pointer, const void* at) {
    Pointed result{pointer.Pointer->Get(at), pointer.Element};
    // An empty pointer, or an element without kinds, keeps the pointer's own element type and a
    // null Kind.
    if (!result.Record || !pointer.Element->Kinds) return result;
    const std::type_info& type = pointer.Pointer->Type(at);
    if (type == *pointer.Element->Class) return result;
    result.Kind = pointer.Element->Kinds->Find(type);
    if (!result.Kind) {
        throw std::logic_error(TypeName(type) + " is not among the kinds of " +
                               std::string(pointer.Element->Name));
    }
    result.Type = result.Kind->Type;
    return result;
}

std::shared_ptr<void> MakeShared(const TypeInfo& type) {
    // Holds the raw bytes so that they are freed if the constructor throws. The type needs a
    // Construct, which an abstract class lacks.
    std::unique_ptr<std::byte[]> place(new std::byte[type.Size]);
    type.Construct(place.get());
    // The bytes were allocated apart from the construction, so the deleter runs the destructor
    // first and then frees them as an array.
    return {place.release(), [destroy = type.Destroy](void* record) {
                destroy(record);
                delete[] static_cast<std::byte*>(record);
            }};
}

bool IsZero(const TypeInfo& type, const void* value) {
    switch (type.Kind) {
        case TypeKind::Bool:
            return !*static_cast<const bool*>(value);
        case TypeKind::Integer:
        case TypeKind::Enumeration:
            return LoadInteger(type, value) == 0;
        case TypeKind::Float:
            return *static_cast<const float*>(value) == 0;
        case TypeKind::Double:
            return *static_cast<const double*>(value) == 0;
        case TypeKind::Guid:
            return static_cast<const Guid*>(value)->IsEmpty();
        case TypeKind::Date:
            return static_cast<const DateTime*>(value)->Ticks == 0;
        case TypeKind::Duration:
            return static_cast<const Duration*>(value)->Ticks == 0;
        case TypeKind::Decimal:
            return static_cast<const Decimal*>(value)->Units == 0;
        case TypeKind::Text:
            return static_cast<const std::string*>(value)->empty();
        case TypeKind::Optional:
            // Only an empty optional counts as zero; one that holds 0 does not.
            return !type.Optional->Get(value);
        case TypeKind::Shared:
        case TypeKind::Link:
            return !type.Pointer->Get(value);
        case TypeKind::Record: {
            const RecordInfo& record = type.Record();
            // A plain object is never zero, whatever it holds. The other shapes are zero when all
            // their members are, nested ones included.
            return record.Form != RecordInfo::Shape::Object &&
                   std::ranges::all_of(record.Members, [&](const MemberInfo& member) {
                       return IsZero(*member.Type, member.At(value));
                   });
        }
        case TypeKind::List:
        case TypeKind::Table:
            // Not zero even when empty.
            return false;
    }
    return false;
}

int64_t LoadInteger(const TypeInfo& type, const void* at) {
    // The argument only picks the type, and with it the sign: the byte 0xFF loads as -1 through
    // int8_t and as 255 through uint8_t.
    const auto load = [&]<class T>(T value) {
        std::memcpy(&value, at, sizeof value);
        return int64_t(value);
    };
    switch (type.Size) {
        case 1:
            return type.IsSigned ? load(int8_t()) : load(uint8_t());
        case 2:
            return type.IsSigned ? load(int16_t()) : load(uint16_t());
        case 4:
            return type.IsSigned ? load(int32_t()) : load(uint32_t());
        default:
            return load(int64_t());
    }
}

bool StoreInteger(const TypeInfo& type, void* at, int64_t value) {
    const auto store = [&]<class T>(T) {
        // Checked before anything is written, so a failure leaves the target as it was: 300 for a
        // uint8_t gives false.
        if (!std::in_range<T>(value)) return false;
        const T narrow = T(value);
        std::memcpy(at, &narrow, sizeof narrow);
        return true;
    };
    switch (type.Size) {
        case 1:
            return type.IsSigned ? store(int8_t()) : store(uint8_t());
        case 2:
            return type.IsSigned ? store(int16_t()) : store(uint16_t());
        case 4:
            return type.IsSigned ? store(int32_t()) : store(uint32_t());
        default:
            return type.IsSigned ? store(int64_t()) : store(uint64_t());
    }
}

void AppendKey(std::string& text, const TypeInfo& type, const void* key) {
    if (type.Kind == TypeKind::Text) {
        text += *static_cast<const std::string*>(key);
    } else if (type.Kind == TypeKind::Guid) {
        text += static_cast<const Guid*>(key)->ToString();
    } else {
        const int64_t value = LoadInteger(type, key);
        const std::string_view name = type.Names ? type.Names().Find(value) : std::string_view();
        // An enumeration value without a name is written as its number, which Parse accepts as
        // well.
        text += name.empty() ? std::to_string(value) : name;
    }
}

// Get is meaningful only after this returned true. The buffer can be reused, since each call
// points `_at` afresh.
bool KeyBuffer::Parse(const TypeInfo& type, std::string_view text) {
    _at = Plain;
    if (type.Kind == TypeKind::Text) {
        Text = text;
        _at = &Text;
        return true;
    }
    if (type.Kind == TypeKind::Guid) {
        const auto guid = Guid::Parse(text);
        if (guid) std::memcpy(Plain, &*guid, sizeof *guid);
        return guid.has_value();
    }
    if (type.Names) {
        const auto value = type.Names().Find(text);
        if (value) return StoreInteger(type, Plain, *value);
    }
    int64_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be the number: "12a" and empty text fail, as does a number too large for
    // the key's type.
    return error == std::errc() && end == text.data() + text.size() && StoreInteger(type, Plain, value);
}

}  // namespace game
