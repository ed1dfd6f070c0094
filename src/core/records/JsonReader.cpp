/*
 * Reads JSON into records by following their descriptions. `ReadJson` parses the text and hands
 * the root to `JsonReader::Value`, which picks a method by the kind of type and comes back to
 * itself for elements and members. Objects with an "$id" are noted in `_known` at the address
 * where they are being filled, so a later "$ref" can share, link or copy them; for this reason
 * nothing already read may move. Errors are thrown as `JsonError` from any depth, and only
 * `TryPointer` may catch one to go on without that object.
 */
#include <simdjson.h>

#include <algorithm>
#include <bitset>
#include <charconv>
#include <cmath>
#include <cstring>
#include <unordered_map>
#include <unordered_set>

#include "core/records/Compare.h"
#include "core/records/Json.h"
#include "core/records/Record.h"
#include "engine/base/Console.h"

namespace game {
namespace {

using simdjson::dom::element;
using simdjson::dom::object;

// The width of `seen` in `Record`. For a member at index 256 or beyond, `seen.test` would throw.
constexpr size_t MaxMembers = 256;
// Has to stay below 0xFFFFFF, where simdjson stops counting the size of an array; a larger limit
// could let a list through with too few places.
constexpr size_t MaxItems = 10'000'000;

[[noreturn]] void Fail(const std::string& reason) {
    throw JsonError(reason);
}

// What an object says about itself.
struct Marks {
    std::string_view Id, Reference, Type;
    std::optional<element> Values;  // of a list that had to carry a type
};

// An object of the text that others may refer to.
struct Known {
    const TypeInfo* Type = nullptr;
    void* At = nullptr;
    std::shared_ptr<void> Owner;
    LinkedDocument* Document = nullptr;
    size_t Work = 0;  // what reading it took; 0 while it is being read
};

// The objects by their "$id". Those are mostly running numbers, for which a list is quicker than a map.
class KnownObjects {
public:
    // A number may lie only so far beyond the list, so that a single huge id can't make it huge:
    // while the list is empty "64" still goes into it, but "65" goes into the map. An id in the
    // map stays there, even when the list has grown enough for it; otherwise it would have two
    // entries. The next call may move the entry that the reference leads to.
    Known& operator[](std::string_view id) {
        const size_t number = Number(id);
        if (_others.contains(id) || number > _numbered.size() * 2 + 64) return _others[id];
        if (number >= _numbered.size()) _numbered.resize(number + 1);
        return _numbered[number];
    }
    // Null when there is none.
    const Known* Find(std::string_view id) const {
        const auto other = _others.find(id);
        if (other != _others.end()) return &other->second;
        const size_t number = Number(id);
        return number < _numbered.size() && _numbered[number].Type ? &_numbered[number] : nullptr;
    }

private:
    // The largest number when it is anything else.
    static size_t Number(std::string_view id) {
        size_t number = 0;
        for (const char c : id) {
            if (c < '0' || c > '9') return SIZE_MAX;
            number = number * 10 + size_t(c - '0');
        }
        // A leading zero is refused since "07" and "7" are different ids but the same number. Up
        // to 9 digits can't overflow, and what the loop made of a longer id is dropped here.
        return id.empty() || id.size() > 9 || id.front() == '0' ? SIZE_MAX : number;
    }

    std::vector<Known> _numbered;
    std::unordered_map<std::string_view, Known> _others;
};

class JsonReader {
public:
    // The budget is the length of the text plus a million, so longer documents may hold more,
    // while copies can outgrow their text only so far.
    JsonReader(const JsonRules& rules, size_t length) : _rules(rules), _workLeft(1'000'000 + length) {}

    void Value(const element& json, const TypeInfo& type, void* at);

private:
    void Plain(const element& json, const TypeInfo& type, void* at);
    void Integer(const element& json, const TypeInfo& type, void* at);
    double Real(const element& json, const TypeInfo& type);

    void TryPointer(const element& json, const TypeInfo& type, void* at);
    void Pointer(const element& json, const TypeInfo& type, void* at);
    void SetPointer(const Known& known, const TypeInfo& type, void* at);
    void Refer(const Known& known, const TypeInfo& type, void* at);
    void Copy(const Known& known, const TypeInfo& type, void* at);
    const KindInfo* ChooseKind(const TypeInfo& base, std::string_view name);

    void List(const element& json, const TypeInfo& type, void* at);
    void Object(const element& json, const TypeInfo& type, void* at);
    void Content(const object& json, const Marks& marks, const Known& known);
    void Record(const object& json, const TypeInfo& type, void* at);
    void Member(const element& json, const MemberInfo& member, void* record);
    bool Assign(const element& json, const MemberInfo& member, void* at);
    void Table(const object& json, const TypeInfo& type, void* at);

    Marks ReadMarks(const object& json, bool wantsType);
    Known Find(std::string_view id);
    void CountWork(size_t amount);

    [[noreturn]] void FailValue(const TypeInfo& type);

    const JsonRules& _rules;
    KnownObjects _known;
    LinkedDocument* _document = nullptr;
    bool _isInKind = false;                    // in a record that is left out as a whole
    // Needed for objects held by value within a record that was left out: their entries in
    // `_known` have an address but no owner to keep it valid.
    std::vector<std::shared_ptr<void>> _made;  // references may lead into one that was left out
    size_t _workLeft;                          // copies of what references lead to could fill any memory
    const TypeInfo* _recordType = nullptr;     // for the text of errors
    const MemberInfo* _member = nullptr;
};

// Names the record and member being read but not the value, as messages must not quote the text.
void JsonReader::FailValue(const TypeInfo& type) {
    std::string place(type.Name.empty() ? "a value" : type.Name);
    if (_recordType && _member) place = std::string(_recordType->Name) + "." + _member->Name;
    Fail(place + " has a value of the wrong type");
}

void JsonReader::CountWork(size_t amount) {
    // Compares before subtracting, because the unsigned budget would wrap around below zero.
    if (amount > _workLeft) Fail("the document holds too much");
    _workLeft -= amount;
}

void JsonReader::Value(const element& json, const TypeInfo& type, void* at) {
    CountWork(1);
    // Null changes nothing, so what the constructor put there remains.
    if (json.is_null()) return;
    switch (type.Kind) {
        case TypeKind::Text: {
            std::string_view text;
            if (json.get(text)) FailValue(type);
            *static_cast<std::string*>(at) = text;
            break;
        }
        case TypeKind::Optional:
            Value(json, *type.Element, type.Optional->Fill(at));
            break;
        case TypeKind::Shared:
        case TypeKind::Link:
            TryPointer(json, type, at);
            break;
        case TypeKind::List:
            List(json, type, at);
            break;
        case TypeKind::Record:
        case TypeKind::Table:
            Object(json, type, at);
            break;
        default:
            Plain(json, type, at);
    }
}

void JsonReader::Plain(const element& json, const TypeInfo& type, void* at) {
    // The argument is there only to tell the lambda which type's `Parse` to call.
    const auto parse = [&]<class T>(const T&) {
        std::string_view text;
        if (json.get(text)) FailValue(type);
        const std::optional<T> value = T::Parse(text);
        if (!value) FailValue(type);
        *static_cast<T*>(at) = *value;
    };
    switch (type.Kind) {
        case TypeKind::Bool:
            if (json.get(*static_cast<bool*>(at))) FailValue(type);
            break;
        case TypeKind::Float:
            *static_cast<float*>(at) = float(Real(json, type));
            break;
        case TypeKind::Double:
            *static_cast<double*>(at) = Real(json, type);
            break;
        case TypeKind::Guid:
            parse(Guid());
            break;
        case TypeKind::Date:
            parse(DateTime());
            break;
        case TypeKind::Duration:
            parse(Duration());
            break;
        case TypeKind::Decimal:
            if (json.is_string()) {
                parse(Decimal());
            } else {
                char buffer[64];
                // Writes the shortest digits that give the same double again, so the number 19.99
                // arrives as "19.99" and not with a long tail. Decimals such as the zeros of 5.00
                // survive only when the value comes as a string. Numbers that need more than 18
                // digits fail in `Decimal::Parse`.
                const auto end =
                    std::to_chars(buffer, std::end(buffer), Real(json, type), std::chars_format::fixed);
                const auto value = Decimal::Parse({buffer, size_t(end.ptr - buffer)});
                if (end.ec != std::errc() || !value) FailValue(type);
                *static_cast<Decimal*>(at) = *value;
            }
            break;
        default:
            Integer(json, type, at);
    }
}

// Tries the forms from the exact to the lenient: a signed number, a number that only an unsigned
// 64-bit type can hold, a whole number in another spelling such as 3.0 or 1e3, and at last a name.
// 2.5 fails, and so does a name where the type has none.
void JsonReader::Integer(const element& json, const TypeInfo& type, void* at) {
    int64_t value = 0;
    uint64_t large = 0;
    double real = 0;
    std::string_view name;
    if (json.get(value) == simdjson::SUCCESS) {
        // The number is in `value`.
    } else if (!type.IsSigned && type.Size == sizeof large && json.get(large) == simdjson::SUCCESS) {
        std::memcpy(at, &large, sizeof large);
        // The limit keeps the cast to int64_t within its range.
        return;
    } else if (json.get(real) == simdjson::SUCCESS && real == std::trunc(real) && std::abs(real) < 9e18) {
        value = int64_t(real);
    } else if (type.Names && json.get(name) == simdjson::SUCCESS && type.Names().Find(name)) {
        value = *type.Names().Find(name);
    } else {
        FailValue(type);
    }
    // An unknown value fails the record: waiting, say, for a window of a newer version would never end.
    const bool isUnknown =
        _isInKind && _recordType->Kinds && type.Names && value != 0 && type.Names().Find(value).empty();
    if (isUnknown || !StoreInteger(type, at, value)) FailValue(type);
}

double JsonReader::Real(const element& json, const TypeInfo& type) {
    double value = 0;
    if (json.get(value) == simdjson::SUCCESS) return value;
    std::string_view text;
    // JSON has no numbers for these three, so they come as text.
    if (json.get(text) == simdjson::SUCCESS) {
        if (text == "NaN") return std::nan("");
        if (text == "Infinity") return INFINITY;
        if (text == "-Infinity") return -INFINITY;
    }
    FailValue(type);
}

// Collects the marks before any member is read, since they decide what the object becomes. An
// object without an "$id" is looked through to its end. `wantsType` makes the search go on until a
// "$type" was found as well.
Marks JsonReader::ReadMarks(const object& json, bool wantsType) {
    Marks marks;
    for (const auto [key, value] : json) {
        if (!key.starts_with('$')) {
            // Mostly the marks stand first; then the rest need not be looked through.
            if (!marks.Id.empty() && (!wantsType || !marks.Type.empty())) break;
            continue;
        }
        std::string_view* text = key == "$id"     ? &marks.Id
                                 : key == "$ref"  ? &marks.Reference
                                 : key == "$type" ? &marks.Type
                                                  : nullptr;
        if (text && value.get(*text)) Fail("a mark of an object is no text");
        if (key == "$values") marks.Values = value;
    }
    return marks;
}

// A copy, since the list of known objects grows.
Known JsonReader::Find(std::string_view id) {
    const Known* known = _known.Find(id);
    if (!known) Fail("a reference leads to no object before it");
    return *known;
}

const KindInfo* JsonReader::ChooseKind(const TypeInfo& base, std::string_view name) {
    // Drops what follows a comma: "Core.Protocol.Dto.ServerInboxItem, Core" is looked up as
    // "Core.Protocol.Dto.ServerInboxItem".
    name = name.substr(0, name.find(','));
    if (!_rules.TypeNames || !base.Kinds || name.empty()) return nullptr;
    const KindInfo* kind = base.Kinds->Find(name);
    const bool isBase = name == base.Name || name.ends_with("." + std::string(base.Name));
    if (!kind && !isBase) Fail("an object's type is not among the kinds of " + std::string(base.Name));
    // Null stands for the base itself, which `Pointer` then makes unless it is abstract.
    return kind;
}

// Only the outermost pointer to a type with kinds catches errors, so a failure further in drops
// that whole object and not just a part. `Pointer` sets the pointer as its last step, which is why
// one that was empty is still empty after a failure.
void JsonReader::TryPointer(const element& json, const TypeInfo& type, void* at) {
    if (!_rules.SkipUnknown || !type.Element->Kinds || _isInKind) return Pointer(json, type, at);
    const auto place = std::pair(_recordType, _member);
    const LinkedDocument* document = _document;
    _isInKind = true;
    try {
        Pointer(json, type, at);
    } catch (const JsonError& error) {
        if (_document != document) throw;  // the document has ended, and references may lead into it
        Console::Warning(std::string("Content for a newer version is left out: ") + error.what());
        // `Record` does not restore these two when an exception passes through it.
        std::tie(_recordType, _member) = place;
    }
    _isInKind = false;
}

void JsonReader::Pointer(const element& json, const TypeInfo& type, void* at) {
    const TypeInfo& base = *type.Element;
    const bool isObject = base.Kind == TypeKind::Record || base.Kind == TypeKind::Table;
    object members;
    Marks marks;
    if (isObject) {
        if (json.get(members)) FailValue(type);
        marks = ReadMarks(members, _rules.TypeNames && base.Kinds);
        // A reference leads to an object that exists already, so nothing is made here and other
        // members of the object are ignored.
        if (!marks.Reference.empty()) return Refer(Find(marks.Reference), type, at);
    }
    const KindInfo* kind = ChooseKind(base, marks.Type);
    Known made;
    made.Type = kind ? kind->Type : &base;
    if (!made.Type->Construct) Fail("an object does not say which " + std::string(base.Name) + " it is");

    // The outermost link begins a document, which holds all the records below.
    std::unique_ptr<LinkedDocument> begun;
    std::optional<LinkedDocument::Opened> open;
    if (type.Kind == TypeKind::Link) {
        if (!_document) {
            begun = std::make_unique<LinkedDocument>();
            open.emplace(*begun);
            _document = begun.get();
        }
        made.Document = _document;
        made.At = _document->Make(*made.Type);
    } else {
        // A mistake in the declared types rather than in the text, hence no `JsonError`, and
        // `TryPointer` lets it pass.
        if (_document) throw std::logic_error("a linked record holds a shared " + std::string(base.Name));
        const Pointed old = Follow(type, at);
        // A record of the right class that is already there is filled in place, which keeps the
        // defaults its owner gave it. Otherwise a new one is made.
        made.Owner = old.Record && old.Type == made.Type ? type.Pointer->Share(at) : MakeShared(*made.Type);
        made.At = made.Owner.get();
        if (_rules.SkipUnknown) _made.push_back(made.Owner);
    }
    if (isObject) {
        Content(members, marks, made);
    } else {
        Value(json, base, made.At);
    }
    // Later links start a document of their own once `_document` is null again. Until the release
    // below, `begun` still frees the document if something throws.
    if (begun) {
        _document = nullptr;
        open.reset();
    }
    SetPointer(made, type, at);
    (void)begun.release();  // the link keeps it now
}

// `known.At` is the start of the whole record, while the pointer needs its base part. If that part
// lies 16 bytes in, `kind->Offset` adds the 16. An object of the base class itself needs no shift.
void JsonReader::SetPointer(const Known& known, const TypeInfo& type, void* at) {
    const TypeInfo& base = *type.Element;
    const KindInfo* kind = known.Type != &base && base.Kinds ? base.Kinds->Find(*known.Type) : nullptr;
    if (known.Type != &base && !kind) Fail("a reference leads to an object of another type");
    std::byte* target = static_cast<std::byte*>(known.At) + (kind ? kind->Offset : 0);
    type.Pointer->Set(at, target, known.Owner, known.Document);
}

// A shared pointer shares an object that has an owner and gets a copy of any other; a link accepts
// only objects of a document. Links may lead to an object around them, because the document holds
// the records and not the links.
void JsonReader::Refer(const Known& known, const TypeInfo& type, void* at) {
    // Shared records that hold themselves would never be freed.
    if (type.Kind == TypeKind::Shared && known.Work == 0) Fail("a reference leads to an object around it");
    if (type.Kind == TypeKind::Shared ? known.Owner != nullptr : known.Document != nullptr) {
        SetPointer(known, type, at);
    } else if (type.Kind == TypeKind::Shared) {
        // The record is held by value elsewhere, so this pointer gets a copy.
        Known copy{.Type = known.Type, .Owner = MakeShared(*known.Type)};
        copy.At = copy.Owner.get();
        Copy(known, *known.Type, copy.At);
        SetPointer(copy, type, at);
    } else {
        Fail("a reference leads to an object that can't be linked");
    }
}

void JsonReader::Copy(const Known& known, const TypeInfo& type, void* at) {
    // Types must match exactly, as bases are not converted here. An object that is still being
    // read would be copied half filled.
    if (known.Type != &type || known.Work == 0) Fail("a reference leads to an object that can't be copied");
    // Charges the copy as much as the original took, including copies inside that. If each object
    // refers twice to the one before it, ten steps multiply the content more than a thousandfold,
    // and the budget ends this early.
    CountWork(known.Work);
    CopyValue(type, known.At, at);
}

void JsonReader::Object(const element& json, const TypeInfo& type, void* at) {
    object members;
    if (json.get(members)) FailValue(type);
    // The place fixes the type of an object held by value, so no search for a "$type" is needed.
    const Marks marks = ReadMarks(members, false);
    if (marks.Reference.empty()) {
        Content(members, marks, {.Type = &type, .At = at});
    } else {
        Copy(Find(marks.Reference), type, at);
    }
}

void JsonReader::Content(const object& json, const Marks& marks, const Known& known) {
    const size_t before = _workLeft;
    // Entered before the content is read, so that links inside can already lead back to this
    // object. An id that comes again replaces the earlier entry.
    if (!marks.Id.empty()) _known[marks.Id] = known;
    if (known.Type->Kind == TypeKind::Table) {
        Table(json, *known.Type, known.At);
    } else {
        Record(json, *known.Type, known.At);
    }
    // Looks the entry up anew, since reading the content may have moved it. The added 1 keeps
    // `Work` above 0, which would mean unfinished.
    if (!marks.Id.empty()) _known[marks.Id].Work = before - _workLeft + 1;
}

void JsonReader::Record(const object& json, const TypeInfo& type, void* at) {
    const RecordInfo& record = type.Record();
    // A structure is replaced as a whole: {"x": 1} leaves y at 0 instead of at an earlier value.
    if (record.Form != RecordInfo::Shape::Object) std::memset(at, 0, type.Size);
    const TypeInfo* outerType = std::exchange(_recordType, &type);
    const MemberInfo* outerMember = _member;
    size_t next = 0;
    std::bitset<MaxMembers> seen;
    for (const auto [name, value] : json) {
        const MemberInfo* member = name.starts_with('$') ? nullptr : record.Find(name, next);
        // Skipped before it is marked as seen, so a null does not keep a later value of the same
        // name from being read.
        if (!member || value.is_null() || member->Used == MemberInfo::Use::OnlyWritten) continue;
        // A repeated member is passed over: reading it would move records that references lead to.
        const size_t index = size_t(member - record.Members.data());
        if (seen.test(index)) continue;
        seen.set(index);
        _member = member;
        Member(value, *member, at);
    }
    // Back to the outer record, whose next members need the right type for error texts and for the
    // check of unknown values in `Integer`.
    _recordType = outerType;
    _member = outerMember;
}

void JsonReader::Member(const element& json, const MemberInfo& member, void* record) {
    if (member.Access) {
        // The setter runs only if `Assign` returns true, so a dropped zero does not call it.
        member.Access->Set(member.At(record), [&](void* value) { return Assign(json, member, value); });
    } else {
        Assign(json, member, member.At(record));
    }
}

// False when the value is a zero, which is not assigned.
bool JsonReader::Assign(const element& json, const MemberInfo& member, void* at) {
    const TypeInfo& type = *member.Type;
    if (!type.IsPlain()) {
        Value(json, type, at);
        return true;
    }
    // Reads into a buffer first so that a zero can be dropped: where the constructor sets 5 and
    // the text says 0, 5 remains unless `Always` or `KeepZeros` is set. No plain type may be
    // larger than these 16 bytes.
    alignas(16) std::byte value[16];
    Plain(json, type, value);
    if (!member.Always && !_rules.KeepZeros && IsZero(type, value)) return false;
    std::memcpy(at, value, type.Size);
    return true;
}

void JsonReader::List(const element& json, const TypeInfo& type, void* at) {
    simdjson::dom::array items;
    // A list that had to carry a type comes as an object with the items in "$values".
    if (json.get(items)) {
        object wrapped;
        if (json.get(wrapped)) FailValue(type);
        const Marks marks = ReadMarks(wrapped, true);
        if (!marks.Values || marks.Values->get(items)) FailValue(type);
    }
    // Records must not move while references to them can come.
    if (items.size() > MaxItems) Fail("a list is too long");
    // Makes room for all items at once, behind any that the constructor put there. Growing item by
    // item would move those already noted in `_known`.
    auto* place = static_cast<std::byte*>(type.List->Grow(at, items.size()));
    for (const element item : items) {
        Value(item, *type.Element, place);
        place += type.Element->Size;
    }
}

void JsonReader::Table(const object& json, const TypeInfo& type, void* at) {
    // What the constructor put there is replaced; a key that the text repeats is passed over.
    const bool hadEntries = type.Table->Size(at) != 0;
    std::unordered_set<std::string> seen;
    KeyBuffer key;
    for (const auto [name, value] : json) {
        if (name == "$id" || name == "$type") continue;
        if (!key.Parse(*type.Key, name)) {
            // A name that this version does not know loses its entry, not the whole document.
            if (type.Key->Names) continue;
            Fail("a table has a key of the wrong type");
        }
        // With entries from the constructor, `Find` can't tell a repeated key from one that was
        // there before, so the keys of the text are remembered. They are compared as `AppendKey`
        // writes them, not as they were spelled.
        if (hadEntries) {
            std::string text;
            AppendKey(text, *type.Key, key.Get());
            if (!seen.insert(std::move(text)).second) continue;
        } else if (type.Table->Find(at, key.Get())) {
            continue;
        }
        Value(value, *type.Element, type.Table->Put(at, key.Get()));
    }
}

}  // namespace

bool ReadJson(std::string_view text, void* record, const TypeInfo& type, const JsonRules& rules) {
    // Drops a UTF-8 byte order mark.
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    if (text.find_first_not_of(" \t\r\n") == std::string_view::npos) return false;
    simdjson::dom::parser parser;
    element root;
    // The parser refuses deeper texts, which also bounds how deep `Value` can call itself.
    auto error = parser.allocate(std::max<size_t>(text.size(), 64), MaxJsonDepth);
    if (!error) error = parser.parse(text.data(), text.size()).get(root);
    if (error) Fail(std::string("invalid JSON: ") + simdjson::error_message(error));
    if (root.is_null()) return false;
    JsonReader(rules, text.size()).Value(root, type, record);
    return true;
}

}  // namespace game
