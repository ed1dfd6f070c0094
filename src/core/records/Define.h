/*
 * Builds the descriptions through which code can handle records without knowing their C++ types.
 * `typeInfo<T>` returns a constant made by `TypeOf<T>::Make`, with sizes, access functions and
 * pointers to the descriptions of elements. The members of a record follow on first use, when
 * `recordInfo<T>` runs a `RecordBuilder` over what `membersOf` returns. Names come from the text
 * the compiler gives for a function. The kinds of a base class are gathered in `kindsOf` by the
 * constructors of static `Kinds` objects, so they are complete only once those have run.
 */
#pragma once

#include <array>
#include <bit>
#include <cstring>
#include <new>
#include <utility>

#include "core/records/Record.h"
#include "core/records/TypeInfo.h"

// Makes the code behind descriptions of records. Included by source files only: each record, enumeration
// and container that is read or written somewhere is listed once, where its family lives:
//
//     static const Records<InboxItemType, InboxData, RemoteInboxItem> records;
//
// and the classes that a pointer to a base class may hold, with the namespace that documents name them by:
//
//     static const Kinds<ServerInboxItem, SupportInfoInboxItem, SupportRewardInboxItem>
//     kinds("Core.Protocol.Dto");

namespace game {
namespace detail {

// The compiler's own text for a function names its template's arguments.
template <class T>
constexpr std::string_view ownText() {
    return __PRETTY_FUNCTION__;
}
template <class Enum, Enum... Values>
constexpr std::string_view valuesText() {
    return __PRETTY_FUNCTION__;
}

template <auto Value>
constexpr std::string_view valueText() {
    return __PRETTY_FUNCTION__;
}
// The name of a member, without its class.
template <auto Member>
constexpr std::string_view memberName() {
    std::string_view text = valueText<Member>();
    // GCC may explain further types behind a semicolon, and a "::" in there would mislead the
    // search for the last one.
    text = text.substr(0, text.find(';'));
    text.remove_prefix(text.rfind("::") + 2);
    return text.substr(0, text.find_first_of("}]"));
}

// The name of a class or enumeration without its namespace.
template <class T>
constexpr std::string_view shortName() {
    std::string_view text = ownText<T>();
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    // Looks for the scope only before a "<", as template arguments have namespaces of their own:
    // "game::Box<game::Fruit>" becomes "Box<game::Fruit>".
    const size_t scope = text.substr(0, text.find('<')).rfind("::");
    return scope == std::string_view::npos ? text : text.substr(scope + 2);
}

// Takes the names of values out of the compiler's text, "{game::Fruit::Apple, (game::Fruit)1, ...}".
void collectNames(std::vector<EnumNames::Entry>& into, std::string_view text, int64_t first, size_t count);

template <class Enum, int64_t First, size_t... Steps>
void collectRange(std::vector<EnumNames::Entry>& into, std::index_sequence<Steps...>) {
    collectNames(into, valuesText<Enum, Enum(First + int64_t(Steps))...>(), First, sizeof...(Steps));
}

// Collects the ranges in the order they are listed. They must ascend without overlapping, since
// `EnumNames` searches its entries by halves.
template <class Enum, size_t... Indexes>
std::vector<EnumNames::Entry> collectRanges(std::index_sequence<Indexes...>) {
    using Limits = std::numeric_limits<std::underlying_type_t<Enum>>;
    // Cuts a range at the largest number of the underlying type: the default 0 to 1023 ends at 255
    // for an enumeration stored in a uint8_t.
    constexpr auto last = [](int64_t value) {
        return std::cmp_less(value, Limits::max()) ? value : int64_t(Limits::max());
    };
    constexpr auto ranges = enumRanges(Enum());
    std::vector<EnumNames::Entry> entries;
    (collectRange<Enum, ranges[Indexes].First>(
         entries, std::make_index_sequence<last(ranges[Indexes].Last) - ranges[Indexes].First + 1>()),
     ...);
    return entries;
}

// The classes that pointers to a base may hold; `Kinds` fills it.
template <class Base>
inline constinit KindList kindsOf;

template <class T>
const RecordInfo& recordInfo();

template <class T>
struct TypeOf;

// A constant for each type, so descriptions can point to one another whatever the order in which
// static objects are constructed.
template <class T>
inline constexpr TypeInfo infoOf = TypeOf<T>::Make();

// The parentheses matter: they also zero the members of a class that declares no constructor.
template <class T>
void construct(void* at) {
    ::new (at) T();
}
template <class T>
void destroy(void* at) {
    static_cast<T*>(at)->~T();
}

// Plain values may be copied as bytes, which the assertion makes sure of, and get no functions to
// construct or destroy them.
template <class T>
constexpr TypeInfo plain(TypeKind kind) {
    static_assert(std::is_trivially_copyable_v<T>);
    return {.Kind = kind, .IsSigned = std::is_signed_v<T>, .Size = sizeof(T)};
}

template <class T>
constexpr TypeInfo heldType(TypeKind kind) {
    return {.Kind = kind, .Size = sizeof(T), .Construct = construct<T>, .Destroy = destroy<T>};
}

// Handles enumerations, integers and classes; the specialisations below take precedence. Without
// its own, bool would count as an integer.
template <class T>
struct TypeOf {
    static constexpr TypeInfo Make() {
        if constexpr (std::is_enum_v<T>) {
            TypeInfo info = plain<T>(TypeKind::Enumeration);
            // std::is_signed_v is false for an enumeration itself, so the sign comes from its
            // underlying type.
            info.IsSigned = std::is_signed_v<std::underlying_type_t<T>>;
            info.Name = shortName<T>();
            info.Names = enumNames<T>;
            return info;
        } else if constexpr (std::is_integral_v<T>) {
            return plain<T>(TypeKind::Integer);
        } else {
            static_assert(std::is_class_v<T>, "records can't hold members of this type");
            TypeInfo info{.Kind = TypeKind::Record, .Size = sizeof(T), .Name = shortName<T>()};
            info.Class = &typeid(T);
            // Stores the function, not its result. That lets a record hold a list of its own type,
            // whose description would otherwise be needed to make itself.
            info.Record = recordInfo<T>;
            // An abstract class is left without `Construct`, by which the JSON reader knows that
            // the text has to name one of the kinds.
            if constexpr (!std::is_abstract_v<T>) {
                info.Construct = construct<T>;
                info.Destroy = destroy<T>;
            }
            if constexpr (std::is_polymorphic_v<T>) info.Kinds = &kindsOf<T>;
            return info;
        }
    }
};

template <TypeKind kind, class T>
struct PlainType {
    static constexpr TypeInfo Make() { return plain<T>(kind); }
};
template <>
struct TypeOf<bool> : PlainType<TypeKind::Bool, bool> {};
template <>
struct TypeOf<float> : PlainType<TypeKind::Float, float> {};
template <>
struct TypeOf<double> : PlainType<TypeKind::Double, double> {};
template <>
struct TypeOf<Guid> : PlainType<TypeKind::Guid, Guid> {};
template <>
struct TypeOf<DateTime> : PlainType<TypeKind::Date, DateTime> {};
template <>
struct TypeOf<Duration> : PlainType<TypeKind::Duration, Duration> {};
template <>
struct TypeOf<Decimal> : PlainType<TypeKind::Decimal, Decimal> {};
template <>
struct TypeOf<std::string> {
    static constexpr TypeInfo Make() { return heldType<std::string>(TypeKind::Text); }
};

template <class T>
struct TypeOf<std::optional<T>> {
    using Optional = std::optional<T>;

    // `Get` gives null for an empty optional. `Fill` keeps a value that is already there and makes
    // one otherwise, so the caller has a place to write to in both cases.
    static constexpr OptionalAccess Access = {
        .Get = [](const void* optional) -> const void* {
            const Optional& value = *static_cast<const Optional*>(optional);
            return value ? &*value : nullptr;
        },
        .Fill = [](void* optional) -> void* {
            Optional& value = *static_cast<Optional*>(optional);
            return value ? &*value : &value.emplace();
        },
        .Clear = [](void* optional) { static_cast<Optional*>(optional)->reset(); },
    };

    static constexpr TypeInfo Make() {
        TypeInfo info = heldType<Optional>(TypeKind::Optional);
        info.Element = &infoOf<T>;
        info.Optional = &Access;
        return info;
    }
};

// Gives the start of the most derived object, which differs from the pointer's own address when
// the base does not lie first in it. Null stays null.
template <class T>
const void* wholeRecord(const T* record) {
    if constexpr (std::is_polymorphic_v<T>) {
        return dynamic_cast<const void*>(record);
    } else {
        return record;
    }
}

template <class Pointer, class T>
struct PointerType {
    static const Pointer& At(const void* pointer) { return *static_cast<const Pointer*>(pointer); }

    // `Type` reads through the pointer, which therefore must not be null. `Set` casts `target`
    // straight to T, so the caller has to pass the address of the T part, not that of the whole
    // record.
    static constexpr PointerAccess Access = {
        .Get = [](const void* pointer) { return wholeRecord(At(pointer).get()); },
        .Type = [](const void* pointer) -> const std::type_info& {
            const T& record = *At(pointer);
            return typeid(record);
        },
        .Share = [](const void* pointer) -> std::shared_ptr<void> {
            if constexpr (std::is_same_v<Pointer, std::shared_ptr<T>>) {
                // Shares ownership with the pointer but leads to the whole record instead of its T
                // part.
                return {At(pointer), const_cast<void*>(wholeRecord(At(pointer).get()))};
            } else {
                return {};
            }
        },
        .Set =
            [](void* pointer, void* target, const std::shared_ptr<void>& owner, LinkedDocument* document) {
                if constexpr (std::is_same_v<Pointer, std::shared_ptr<T>>) {
                    *static_cast<Pointer*>(pointer) = Pointer(owner, static_cast<T*>(target));
                } else {
                    *static_cast<Pointer*>(pointer) = Pointer(static_cast<T*>(target), document);
                }
            },
        .Copy = [](void* to, const void* from) { *static_cast<Pointer*>(to) = At(from); },
    };

    static constexpr TypeInfo Make() {
        constexpr bool shared = std::is_same_v<Pointer, std::shared_ptr<T>>;
        TypeInfo info = heldType<Pointer>(shared ? TypeKind::Shared : TypeKind::Link);
        info.Element = &infoOf<std::remove_const_t<T>>;
        info.Pointer = &Access;
        return info;
    }
};
template <class T>
struct TypeOf<std::shared_ptr<T>> : PointerType<std::shared_ptr<T>, T> {};
template <class T>
struct TypeOf<Link<T>> : PointerType<Link<T>, T> {};

template <class T>
struct TypeOf<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "a vector of bool has no elements to point to");
    using List = std::vector<T>;

    // `Grow` returns the first new element: a list of 2 that grows by 3 has 5, and 5 - 3 leads to
    // index 2. It may move the elements, so addresses taken before are no longer valid.
    static constexpr ListAccess Access = {
        .Size = [](const void* list) { return static_cast<const List*>(list)->size(); },
        .Data = [](const void* list) -> const void* { return static_cast<const List*>(list)->data(); },
        .Grow = [](void* list, size_t more) -> void* {
            List& items = *static_cast<List*>(list);
            items.resize(items.size() + more);
            return items.data() + items.size() - more;
        },
        .Clear = [](void* list) { static_cast<List*>(list)->clear(); },
    };

    static constexpr TypeInfo Make() {
        TypeInfo info = heldType<List>(TypeKind::List);
        info.Element = &infoOf<T>;
        info.List = &Access;
        return info;
    }
};

template <class K, class V>
struct TypeOf<Table<K, V>> {
    static_assert(std::is_same_v<K, std::string> || std::is_same_v<K, Guid> || std::is_integral_v<K> ||
                  std::is_enum_v<K>);
    using Entries = Table<K, V>;

    // `Put` stores a fresh value under the key and returns its place, which the caller then fills.
    // `Find` gives the caller a way to look for the key first.
    static constexpr TableAccess Access = {
        .Size = [](const void* table) { return static_cast<const Entries*>(table)->size(); },
        .Find = [](const void* table, const void* key) -> const void* {
            return static_cast<const Entries*>(table)->Find(*static_cast<const K*>(key));
        },
        .Put = [](void* table, const void* key) -> void* {
            return &static_cast<Entries*>(table)->Set(*static_cast<const K*>(key), V());
        },
        .Visit =
            [](const void* table, const EntryVisitor& visit) {
                for (const auto& [key, value] : *static_cast<const Entries*>(table))
                    visit(&key, &value);
            },
        .Clear = [](void* table) { static_cast<Entries*>(table)->Clear(); },
    };

    static constexpr TypeInfo Make() {
        TypeInfo info = heldType<Entries>(TypeKind::Table);
        info.Key = &infoOf<K>;
        info.Element = &infoOf<V>;
        info.Table = &Access;
        return info;
    }
};

// The values of the engine that records hold.
constexpr auto membersOf(const Vec2*) {
    return describe(structure, &Vec2::X, "x", &Vec2::Y, "y");
}
constexpr auto membersOf(const Vec3*) {
    return describe(structure, &Vec3::X, "x", &Vec3::Y, "y", &Vec3::Z, "z");
}
constexpr auto membersOf(const Color*) {
    return describe(structure, &Color::R, "r", &Color::G, "g", &Color::B, "b", &Color::A, "a");
}
struct CoordinatesPart {};
constexpr auto membersOf(const Vec2Int*) {
    return describe(CoordinatesPart(), &Vec2Int::X, "x", &Vec2Int::Y, "y");
}
constexpr auto membersOf(const Vec3Int*) {
    return describe(CoordinatesPart(), &Vec3Int::X, "x", &Vec3Int::Y, "y", &Vec3Int::Z, "z");
}
// The overloads above win for the engine's types, as a function is preferred to a template that
// fits equally well. A polymorphic base may do without members(); its description is then empty.
template <class T>
constexpr auto membersOf(const T*) {
    if constexpr (requires { T::members(); }) {
        return T::members();
    } else {
        static_assert(std::is_polymorphic_v<T>, "this type has no members()");
        return describe();
    }
}

// A pointer to a member is the member's distance from the start of its class.
template <class Class, class Value>
size_t offsetOf(Value Class::*member) {
    // Reading the offset out of the bits relies on how the Itanium C++ ABI stores such pointers.
    // The assertion stops the build where the size differs.
    static_assert(sizeof member == sizeof(ptrdiff_t));
    return size_t(std::bit_cast<ptrdiff_t>(member));
}
template <class Base, class T>
ptrdiff_t baseOffset() {
    // Begins with an imagined char at offset 0 of Base. The cast to a member of T adds the place
    // of Base within T, so a Base that lies behind 16 bytes yields 16.
    const char Base::*start = std::bit_cast<const char Base::*>(ptrdiff_t(0));
    return std::bit_cast<ptrdiff_t>(static_cast<const char T::*>(start));
}

// Reaches a member through functions of its class. The record passed in must be the Class part, to
// which the offset set in `AddOperations` leads.
template <class Class, class Getter, class Setter>
class OperationAccess : public MemberAccess {
public:
    using Value = std::remove_cvref_t<std::invoke_result_t<Getter, const Class&>>;

    OperationAccess(Getter get, Setter set) : _get(get), _set(set) {}

    void Get(const void* record, const std::function<void(const void*)>& use) const override {
        // The reference keeps a returned temporary alive while `use` runs, so `use` must not hold
        // on to the address.
        const Value& value = (static_cast<const Class*>(record)->*_get)();
        use(&value);
    }
    // Fills a separate value and calls the setter only if `fill` returns true, so a refused value
    // leaves the record untouched. Without a setter nothing happens.
    void Set(void* record, const std::function<bool(void*)>& fill) const override {
        if constexpr (!std::is_null_pointer_v<Setter>) {
            Value value{};
            if (fill(&value)) (static_cast<Class*>(record)->*_set)(std::move(value));
        }
    }

private:
    Getter _get;
    Setter _set;
};

MemberInfo& addMember(RecordInfo& record, const TypeInfo& type, size_t offset);
void addBase(RecordInfo& record, const RecordInfo& base, size_t offset);
void nameMember(RecordInfo& record, std::string_view name);
void addKind(KindList& kinds, std::string_view nameSpace, const TypeInfo& type, int tag, ptrdiff_t offset);

// Takes the parts of a description one by one; a name belongs to the member before it.
template <class T>
class RecordBuilder {
public:
    explicit RecordBuilder(RecordInfo& info) : _info(info) {}

    void operator()(const char* name) { nameMember(_info, name); }
    void operator()(StructurePart) {
        // The JSON reader sets such a record to zero bytes before it reads the members, so the
        // type has to allow that.
        static_assert(std::is_trivially_copyable_v<T>);
        _info.Form = RecordInfo::Shape::Structure;
    }
    void operator()(CoordinatesPart) { _info.Form = RecordInfo::Shape::Coordinates; }

    template <auto... Members>
    void operator()(FieldsPart<Members...>) {
        (AddField<Members>(), ...);
    }
    template <class Base>
    void operator()(BasePart<Base>) {
        static_assert(std::is_base_of_v<Base, T>);
        addBase(_info, recordInfo<Base>(), size_t(baseOffset<Base, T>()));
    }

    // The cast to a member of T makes the offset count from the start of T, also for a member
    // inherited from a base that lies further in.
    template <class Class, class Value>
    requires(!std::is_function_v<Value>) void operator()(Value Class::*place) {
        addMember(_info, infoOf<Value>, offsetOf(static_cast<Value T::*>(place)));
    }
    // A getter alone leaves nothing to set the value with, hence the mark that makes readers pass
    // the member over.
    template <class Class, class Value>
    void operator()(Value (Class::*getter)() const) {
        AddOperations<Class>(getter, nullptr);
        _info.Members.back().Used = MemberInfo::Use::OnlyWritten;
    }
    template <class Value, class Class, class Setter>
    void operator()(PropertyPart<Value (Class::*)() const, Setter> part) {
        // Depends on the order of `TypeKind`: whatever stands up to Text is allowed, so moving a
        // kind there changes what passes.
        static_assert(infoOf<std::remove_cvref_t<Value>>.Kind <= TypeKind::Text,
                      "only plain values and texts can be set through an operation");
        AddOperations<Class>(part.Get, part.Set);
    }
    // Adds the wrapped part first and marks the last member afterwards, so wrappers can be nested.
    template <class Member>
    void operator()(AlwaysPart<Member> part) {
        (*this)(part.Place);
        _info.Members.back().Always = true;
    }
    template <class Member>
    void operator()(OnlyReadPart<Member> part) {
        (*this)(part.Place);
        _info.Members.back().Used = MemberInfo::Use::OnlyRead;
    }

private:
    template <auto Member>
    void AddField() {
        constexpr std::string_view Name = memberName<Member>();
        operator()(Member);
        nameMember(_info, Name);
    }

    template <class Class, class Getter, class Setter>
    void AddOperations(Getter getter, Setter setter) {
        using Access = OperationAccess<Class, Getter, Setter>;
        MemberInfo& member = addMember(_info, infoOf<typename Access::Value>, size_t(baseOffset<Class, T>()));
        member.Access = std::make_shared<Access>(getter, setter);
    }

    RecordInfo& _info;
};

// The first call builds the description, once even if several threads arrive together.
// Descriptions of base classes are fetched on the way, those of element types are not.
template <class T>
const RecordInfo& recordInfo() {
    static const RecordInfo info = [] {
        RecordInfo made;
        // The null pointer is never read; its type merely selects the overload.
        membersOf(static_cast<const T*>(nullptr))(RecordBuilder<T>(made));
        return made;
    }();
    return info;
}

// Makes the compiler keep the function's code, which other files call.
void keep(const TypeInfo& (*info)());

}  // namespace detail

template <class Enum>
const EnumNames& enumNames() {
    static const EnumNames names(
        detail::collectRanges<Enum>(std::make_index_sequence<enumRanges(Enum()).size()>()));
    return names;
}

template <class T>
const TypeInfo& typeInfo() {
    return detail::infoOf<T>;
}

// Taking the address of `typeInfo<T>` instantiates it in the source file that lists T, so that
// other files can link to it.
template <class... Types>
class Records {
public:
    Records() { (detail::keep(typeInfo<Types>), ...); }
};

// The order gives the numbers that stand for the kinds in the binary form; `void` leaves one out. A class
// of another namespace than the others says so: static constexpr std::string_view NameSpace = "...";
template <class Base, class... Classes>
class Kinds {
public:
    // Numbers count from 0 and `void` uses one up: in Kinds<Base, A, void, B>, A gets 0 and B gets
    // 2. Inserting a class before others would shift their numbers.
    explicit Kinds(std::string_view nameSpace = {}) {
        int tag = 0;
        (Add<Classes>(nameSpace, tag++), ...);
    }

private:
    template <class T>
    void Add(std::string_view nameSpace, int tag) {
        if constexpr (!std::is_void_v<T>) {
            static_assert(std::is_base_of_v<Base, T>);
            // Changes only this call's copy, so the classes that follow keep the common namespace.
            if constexpr (requires { T::NameSpace; }) nameSpace = T::NameSpace;
            detail::addKind(detail::kindsOf<Base>, nameSpace, detail::infoOf<T>, tag,
                            detail::baseOffset<Base, T>());
        }
    }
};

}  // namespace game
