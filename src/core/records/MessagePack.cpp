/*
 * Stores described values as MessagePack and reads them back. Packer and Unpacker each switch on
 * the type's kind and recurse, and a change to the form on one side needs its match on the other.
 * Records become arrays without names, so a member is known by its position alone. Reading first
 * parses the bytes into a tree of msgpack objects, then fills a record that the caller has already
 * constructed.
 */
#include "core/records/MessagePack.h"

#define MSGPACK_NO_BOOST
#include <cstring>
#include <msgpack.hpp>

#include "core/records/Record.h"

namespace game {
namespace {

// Bounds pointers within pointers when writing, and arrays and maps within one another when
// reading.
constexpr size_t MaxDepth = 500;

// The output that msgpack::packer writes to; it calls write by this name.
struct Bytes {
    std::string Text;
    void write(const char* data, size_t size) { Text.append(data, size); }
};

// Both directions ask this, so they skip the same members. Changing the answer for a member shifts
// the position of those after it.
bool IsStored(const MemberInfo& member) {
    return member.Used == MemberInfo::Use::Full;
}

// Whether a pointer to this class is stored with the number of the record's kind.
bool HasKinds(const TypeInfo& base) {
    // Asked of the type the pointer is declared with, not of the record it leads to, since a
    // reader knows only the former.
    return base.Kinds && !base.Kinds->Items.empty();
}

class Packer {
public:
    void Value(const TypeInfo& type, const void* at) {
        switch (type.Kind) {
            case TypeKind::Bool:
                _out.pack(*static_cast<const bool*>(at));
                break;
            case TypeKind::Integer:
            case TypeKind::Enumeration:
                // Enumerations go by number here, never by name, so renumbering one changes the
                // meaning of stored bytes.
                _out.pack(LoadInteger(type, at));
                break;
            case TypeKind::Float:
                _out.pack(*static_cast<const float*>(at));
                break;
            case TypeKind::Double:
                _out.pack(*static_cast<const double*>(at));
                break;
            case TypeKind::Duration:
                _out.pack(static_cast<const Duration*>(at)->Ticks);
                break;
            case TypeKind::Guid:
                _out.pack(static_cast<const Guid*>(at)->ToString());
                break;
            case TypeKind::Decimal:
                _out.pack(static_cast<const Decimal*>(at)->ToString());
                break;
            case TypeKind::Text:
                _out.pack(*static_cast<const std::string*>(at));
                break;
            case TypeKind::Date:
                // A logic_error, as the fault lies in the type's description and not in the data.
                throw std::logic_error("dates have no place in binary records");
            case TypeKind::Record:
                Record(type.Record(), at);
                break;
            case TypeKind::Optional:
                if (const void* value = type.Optional->Get(at)) {
                    Value(*type.Element, value);
                } else {
                    _out.pack_nil();
                }
                break;
            case TypeKind::Shared:
            case TypeKind::Link:
                Pointer(type, at);
                break;
            case TypeKind::List: {
                const size_t size = type.List->Size(at);
                const auto* items = static_cast<const std::byte*>(type.List->Data(at));
                _out.pack_array(uint32_t(size));
                for (size_t i = 0; i < size; ++i)
                    Value(*type.Element, items + i * type.Element->Size);
                break;
            }
            case TypeKind::Table:
                // The count stands ahead of the entries, so Visit has to yield exactly as many as
                // Size says.
                _out.pack_map(uint32_t(type.Table->Size(at)));
                type.Table->Visit(at, [&](const void* key, const void* value) {
                    Value(*type.Key, key);
                    Value(*type.Element, value);
                });
                break;
        }
    }

    Bytes Result;

private:
    void Record(const RecordInfo& record, const void* at) {
        // The count must equal the number of values packed below. Of three members with the middle
        // one OnlyRead, two are announced and two follow.
        _out.pack_array(uint32_t(std::ranges::count_if(record.Members, IsStored)));
        for (const MemberInfo& member : record.Members) {
            if (!IsStored(member)) continue;
            if (member.Access) {
                member.Access->Get(member.At(at), [&](const void* value) { Value(*member.Type, value); });
            } else {
                Value(*member.Type, member.At(at));
            }
        }
    }

    // Writes nil, the content, or a pair of kind number and content, as in [7, [...]]. Records
    // have no ids here: one that two pointers share is written twice and read back as two.
    void Pointer(const TypeInfo& type, const void* at) {
        const Pointed pointed = Follow(type, at);
        if (!pointed.Record) {
            _out.pack_nil();
            return;
        }
        // Records that refer to one another in circles have no such form.
        if (++_depth > MaxDepth) throw MessagePackError("records lie too deep in one another");
        if (HasKinds(*type.Element)) {
            // Looked up by the record's actual type, which may be derived from the declared one.
            const KindInfo* kind = type.Element->Kinds->Find(*pointed.Type);
            if (!kind) throw std::logic_error("a record's kind has no number");
            _out.pack_array(2);
            _out.pack(kind->Tag);
        }
        Value(*pointed.Type, pointed.Record);
        --_depth;
    }

    // Holds a reference to Result, so the bytes appear there as they are packed.
    msgpack::packer<Bytes> _out{Result};
    size_t _depth = 0;
};

// Fills values that are already constructed. A mismatch throws, either from Fail or as msgpack's
// type_error, which ReadMessagePack translates.
class Unpacker {
public:
    void Value(const msgpack::object& data, const TypeInfo& type, void* at) {
        // Nil leaves the target as it stands, whatever its kind: an optional or pointer that
        // starts empty stays empty, and a number keeps what its constructor set.
        if (data.is_nil()) return;
        switch (type.Kind) {
            case TypeKind::Bool:
                *static_cast<bool*>(at) = data.as<bool>();
                break;
            case TypeKind::Integer:
            case TypeKind::Enumeration:
                if (!StoreInteger(type, at, data.as<int64_t>())) Fail();
                break;
            case TypeKind::Float:
                *static_cast<float*>(at) = data.as<float>();
                break;
            case TypeKind::Double:
                *static_cast<double*>(at) = data.as<double>();
                break;
            case TypeKind::Duration:
                static_cast<Duration*>(at)->Ticks = data.as<int64_t>();
                break;
            case TypeKind::Guid:
                Parse<Guid>(data, at);
                break;
            case TypeKind::Decimal:
                Parse<Decimal>(data, at);
                break;
            case TypeKind::Text:
                *static_cast<std::string*>(at) = data.as<std::string_view>();
                break;
            case TypeKind::Date:
                Fail();
            case TypeKind::Record:
                Record(Items(data), type.Record(), at);
                break;
            case TypeKind::Optional:
                // Nil has returned above, so the optional is filled only when there is a value for
                // it.
                Value(data, *type.Element, type.Optional->Fill(at));
                break;
            case TypeKind::Shared:
                Pointer(data, type, at);
                break;
            case TypeKind::Link:
                throw std::logic_error("linked records have no binary form");
            case TypeKind::List: {
                const std::span<const msgpack::object> items = Items(data);
                type.List->Clear(at);
                // All items are made at once, so their places stay put while they are filled. A
                // nil item remains as Grow left it.
                auto* place = static_cast<std::byte*>(type.List->Grow(at, items.size()));
                for (size_t i = 0; i < items.size(); ++i)
                    Value(items[i], *type.Element, place + i * type.Element->Size);
                break;
            }
            case TypeKind::Table:
                Table(data, type, at);
                break;
        }
    }

private:
    [[noreturn]] static void Fail() { throw MessagePackError("a value has the wrong type"); }

    // The span looks into the parsed tree and is valid only while that tree lives.
    static std::span<const msgpack::object> Items(const msgpack::object& data) {
        if (data.type != msgpack::type::ARRAY) Fail();
        return {data.via.array.ptr, data.via.array.size};
    }

    template <class T>
    static void Parse(const msgpack::object& data, void* at) {
        const std::optional<T> value = T::Parse(data.as<std::string_view>());
        if (!value) Fail();
        *static_cast<T*>(at) = *value;
    }

    // Members that the bytes lack keep what the constructor gave them.
    void Record(std::span<const msgpack::object> items, const RecordInfo& record, void* at) {
        // Members and items advance in step, and a member that is not stored uses up no item.
        // Items beyond the last stored member are ignored, so bytes with members added at the end
        // can still be read.
        for (const MemberInfo& member : record.Members) {
            if (!IsStored(member)) continue;
            if (items.empty()) break;
            if (member.Access) {
                member.Access->Set(member.At(at), [&](void* value) {
                    Value(items.front(), *member.Type, value);
                    return true;
                });
            } else {
                Value(items.front(), *member.Type, member.At(at));
            }
            items = items.subspan(1);
        }
    }

    // The reverse of Packer's Pointer. HasKinds has to give the same answer as it did when
    // writing, for nothing in the bytes says whether a pair or plain content follows.
    void Pointer(const msgpack::object& data, const TypeInfo& type, void* at) {
        const TypeInfo* whole = type.Element;
        const KindInfo* kind = nullptr;
        const msgpack::object* content = &data;
        if (HasKinds(*type.Element)) {
            const std::span<const msgpack::object> pair = Items(data);
            // The size is checked before pair[0] is touched; a wrong size and an unknown number
            // end in the same error.
            kind = pair.size() == 2 ? type.Element->Kinds->Find(pair[0].as<int>()) : nullptr;
            if (!kind) throw MessagePackError("a record is of an unknown kind");
            whole = kind->Type;
            content = &pair[1];
        }
        // Made as the actual kind, so that a derived record gets all its members.
        const std::shared_ptr<void> made = MakeShared(*whole);
        Value(*content, *whole, made.get());
        // The pointer must lead to the base part, which may lie further in: with an Offset of 16
        // it points 16 bytes past the start, while made still owns the whole record.
        type.Pointer->Set(at, static_cast<std::byte*>(made.get()) + (kind ? kind->Offset : 0), made, nullptr);
    }

    void Table(const msgpack::object& data, const TypeInfo& type, void* at) {
        if (data.type != msgpack::type::MAP) Fail();
        type.Table->Clear(at);
        KeyBuffer key;
        for (const msgpack::object_kv& entry : std::span(data.via.map.ptr, data.via.map.size)) {
            // Keys come as text or as integers. Both are brought to text, 42 becoming "42", so
            // that one parser serves every key type; any other key makes as<int64_t> throw.
            const bool isText = entry.key.type == msgpack::type::STR;
            const std::string text =
                isText ? entry.key.as<std::string>() : std::to_string(entry.key.as<int64_t>());
            if (!key.Parse(*type.Key, text)) Fail();
            Value(entry.val, *type.Element, type.Table->Put(at, key.Get()));
        }
    }
};

}  // namespace

std::string WriteMessagePack(const void* record, const TypeInfo& type) {
    Packer packer;
    packer.Value(type, record);
    return std::move(packer.Result.Text);
}

// Damaged bytes are refused before the record is touched, but a value of the wrong type may be
// found halfway and leave it partly filled.
void ReadMessagePack(std::string_view bytes, void* record, const TypeInfo& type) {
    try {
        // The room for a list is taken before its items are read, and a damaged length might ask for a lot.
        const size_t items = std::min<size_t>(bytes.size(), 65'536);
        // An item takes at least one byte, so 100 bytes that announce a list of 5000 are turned
        // away. However long the input, one array or map may hold no more than 65536 entries.
        const msgpack::unpack_limit limit(items, items, bytes.size(), bytes.size(), bytes.size(), MaxDepth);
        // Owns the tree that the spans and string views point into, so it has to live until Value
        // returns.
        const msgpack::object_handle data =
            msgpack::unpack(bytes.data(), bytes.size(), nullptr, nullptr, limit);
        Unpacker().Value(data.get(), type, record);
    } catch (const msgpack::type_error&) {
        throw MessagePackError("a value has the wrong type");
    } catch (const msgpack::unpack_error&) {
        // Going over one of the limits ends here too, since msgpack derives those errors from
        // unpack_error.
        throw MessagePackError("the bytes are damaged");
    }
}

}  // namespace game
