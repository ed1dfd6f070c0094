/*
 * Compares and copies values whose type is known only at run time, by walking their TypeInfo down
 * to plain values. Comparison and Copying each switch on the kind and call themselves for members,
 * items and entries. Both remember the shared records they have met, so that records pointing to
 * one another in a circle don't recurse forever. That memory belongs to one call of the functions
 * at the end, which create a new walker each time.
 */
#include "core/records/Compare.h"

#include <cstring>
#include <set>
#include <unordered_map>

#include "core/records/Record.h"

namespace game {
namespace {

class Comparison {
public:
    bool Equal(const TypeInfo& type, const void* a, const void* b) {
        switch (type.Kind) {
            // Floating-point numbers are compared by value, not by bytes: 0.0 equals -0.0, and a
            // NaN differs even from itself.
            case TypeKind::Float:
                return *static_cast<const float*>(a) == *static_cast<const float*>(b);
            case TypeKind::Double:
                return *static_cast<const double*>(a) == *static_cast<const double*>(b);
            case TypeKind::Date:
                return *static_cast<const DateTime*>(a) == *static_cast<const DateTime*>(b);
            case TypeKind::Decimal:
                return *static_cast<const Decimal*>(a) == *static_cast<const Decimal*>(b);
            case TypeKind::Text:
                return *static_cast<const std::string*>(a) == *static_cast<const std::string*>(b);
            case TypeKind::Record:
                return EqualMembers(type.Record(), a, b);
            case TypeKind::Optional: {
                const void* first = type.Optional->Get(a);
                const void* second = type.Optional->Get(b);
                // Two empty optionals are equal; an empty and a filled one are not.
                return first && second ? Equal(*type.Element, first, second) : first == second;
            }
            case TypeKind::Shared:
            case TypeKind::Link: {
                const Pointed first = Follow(type, a);
                const Pointed second = Follow(type, b);
                if (first.Record == second.Record) return true;
                // The records' own types must match, since the walk below reads both through the
                // first one's description.
                if (!first.Record || !second.Record || first.Type != second.Type) return false;
                // A pair that is being compared further up counts as equal here.
                if (!_compared.emplace(first.Record, second.Record).second) return true;
                return Equal(*first.Type, first.Record, second.Record);
            }
            case TypeKind::List:
                return EqualItems(type, a, b);
            case TypeKind::Table:
                return EqualEntries(type, a, b);
            default:
                // Only right for kinds whose bytes are their whole value; one with padding or
                // owned memory needs a case above.
                return std::memcmp(a, b, type.Size) == 0;
        }
    }

private:
    bool EqualMembers(const RecordInfo& record, const void* a, const void* b) {
        for (const MemberInfo& member : record.Members) {
            bool equal = true;
            if (member.Access) {
                // The value is handed to a callback, so the second Get is nested in the first to
                // have both at hand.
                member.Access->Get(member.At(a), [&](const void* first) {
                    member.Access->Get(member.At(b), [&](const void* second) {
                        equal = Equal(*member.Type, first, second);
                    });
                });
            } else {
                equal = Equal(*member.Type, member.At(a), member.At(b));
            }
            if (!equal) return false;
        }
        return true;
    }

    bool EqualItems(const TypeInfo& type, const void* a, const void* b) {
        const size_t size = type.List->Size(a);
        if (size != type.List->Size(b)) return false;
        const auto* first = static_cast<const std::byte*>(type.List->Data(a));
        const auto* second = static_cast<const std::byte*>(type.List->Data(b));
        // Here i counts bytes: three items of 8 bytes are read at 0, 8 and 16.
        for (size_t i = 0; i < size * type.Element->Size; i += type.Element->Size) {
            if (!Equal(*type.Element, first + i, second + i)) return false;
        }
        return true;
    }

    bool EqualEntries(const TypeInfo& type, const void* a, const void* b) {
        // Once the sizes match, finding each key of a in b is enough, and no second pass over b is
        // needed. The callback can't end the visit, so after a difference it skips the remaining
        // lookups.
        bool equal = type.Table->Size(a) == type.Table->Size(b);
        if (!equal) return false;
        type.Table->Visit(a, [&](const void* key, const void* value) {
            const void* other = equal ? type.Table->Find(b, key) : nullptr;
            equal = other && Equal(*type.Element, value, other);
        });
        return equal;
    }

    // Pairs are never removed, not even when their comparison is done. That is sound because the
    // first difference makes the whole result false, so a pair met again was either found equal or
    // is still being compared.
    std::set<std::pair<const void*, const void*>> _compared;
};

class Copying {
public:
    explicit Copying(bool deep) : _deep(deep) {}

    // The target must already be a constructed value of this type, as text is assigned to it. It
    // must not be the source, since lists and tables empty the target before they read the source.
    void Copy(const TypeInfo& type, const void* from, void* to) {
        switch (type.Kind) {
            case TypeKind::Text:
                *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
                break;
            case TypeKind::Record:
                for (const MemberInfo& member : type.Record().Members)
                    CopyMember(member, from, to);
                break;
            case TypeKind::Optional:
                if (const void* value = type.Optional->Get(from)) {
                    Copy(*type.Element, value, type.Optional->Fill(to));
                } else {
                    type.Optional->Clear(to);
                }
                break;
            case TypeKind::Shared:
                // A shallow copy shares the record with the source, as a link does in both modes.
                if (_deep) {
                    CopyShared(type, from, to);
                    break;
                }
                [[fallthrough]];
            case TypeKind::Link:
                type.Pointer->Copy(to, from);
                break;
            case TypeKind::List: {
                type.List->Clear(to);
                const size_t size = type.List->Size(from);
                // Grown to the full size at once, so that the start address holds for the whole
                // loop.
                auto* copies = static_cast<std::byte*>(type.List->Grow(to, size));
                const auto* items = static_cast<const std::byte*>(type.List->Data(from));
                for (size_t i = 0; i < size * type.Element->Size; i += type.Element->Size)
                    Copy(*type.Element, items + i, copies + i);
                break;
            }
            case TypeKind::Table:
                type.Table->Clear(to);
                type.Table->Visit(from, [&](const void* key, const void* value) {
                    Copy(*type.Element, value, type.Table->Put(to, key));
                });
                break;
            default:
                std::memcpy(to, from, type.Size);
        }
    }

private:
    void CopyMember(const MemberInfo& member, const void* from, void* to) {
        if (!member.Access) return Copy(*member.Type, member.At(from), member.At(to));
        member.Access->Get(member.At(from), [&](const void* value) {
            member.Access->Set(member.At(to), [&](void* place) {
                Copy(*member.Type, value, place);
                return true;
            });
        });
    }

    void CopyShared(const TypeInfo& type, const void* from, void* to) {
        const Pointed pointed = Follow(type, from);
        // A null pointer has no record to duplicate and is copied as it is.
        if (!pointed.Record) return type.Pointer->Copy(to, from);
        const auto [copy, isNew] = _copies.try_emplace(pointed.Record);
        if (isNew) copy->second = MakeShared(*pointed.Type);
        // Held by value, because copying the contents can add to _copies, and a rehash would
        // invalidate the iterator.
        const std::shared_ptr<void> made = copy->second;
        // The source may point to a part inside the record. With an Offset of 16, the new pointer
        // goes 16 bytes into the new record, while made keeps the whole of it alive.
        std::byte* target = static_cast<std::byte*>(made.get()) + (pointed.Kind ? pointed.Kind->Offset : 0);
        type.Pointer->Set(to, target, made, nullptr);
        // Contents come last, after the copy is registered. If A points to B and B back to A, the
        // inner visit finds A's copy in _copies, points to it and stops.
        if (isNew) Copy(*pointed.Type, pointed.Record, made.get());
    }

    bool _deep;
    std::unordered_map<const void*, std::shared_ptr<void>> _copies;
};

}  // namespace

bool EqualValues(const TypeInfo& type, const void* a, const void* b) {
    return Comparison().Equal(type, a, b);
}

void CopyValue(const TypeInfo& type, const void* from, void* to) {
    Copying(false).Copy(type, from, to);
}

// Sharing is kept within one call: two pointers to one record get one copy, but two calls make
// two.
void CopyDeeply(const TypeInfo& type, const void* from, void* to) {
    Copying(true).Copy(type, from, to);
}

}  // namespace game
