/*
 * Turns a value into JSON text by walking the TypeInfo that describes it. WriteJson makes one
 * JsonWriter per call; its Value picks a form by kind and comes back to itself through pointers,
 * records, lists and tables, while everything is appended to Text. Open, Next and Close share the
 * depth and a flag for the first entry, which place commas and line breaks. Objects reached
 * through pointers are remembered by address, so that meeting one again writes a "$ref" to its
 * number instead of its content.
 */
#include <charconv>
#include <cmath>
#include <unordered_map>

#include "core/records/Json.h"
#include "core/records/Record.h"
#include "engine/base/Json.h"

namespace game {
namespace {

// Stands behind the name in every "$type". Readers pass over it.
constexpr std::string_view Module = ", Tidewick";

class JsonWriter {
public:
    // The rules are held by reference and must outlive the writer.
    explicit JsonWriter(const JsonRules& rules) : _rules(rules) {}

    void Value(const TypeInfo& type, const void* at);

    std::string Text;

private:
    void Number(auto value);
    void Real(auto value);
    void Quoted(std::string_view text) { AppendJsonText(Text, text); }

    void Pointer(const TypeInfo& type, const void* at);
    void Content(const TypeInfo& type, const void* at, const KindInfo* kind);
    void Record(const RecordInfo& record, const void* at, const TypeInfo& type);
    void List(const TypeInfo& type, const void* at);
    void Table(const TypeInfo& type, const void* at);

    bool Wants(const MemberInfo& member, const void* value, const TypeInfo& recordType);

    void Open(char bracket);
    void Close(char bracket);
    // Begins the next member or element.
    void Next();
    void NewLine();
    void Name(std::string_view name);

    const JsonRules& _rules;
    int _lastId = 0;
    int _depth = 0;
    bool _first = true;  // nothing stands in the current object or list yet
    // Objects reached through a pointer, by address, with the number that a later "$ref" names.
    std::unordered_map<const void*, int> _written;
    // One newly constructed record per type, made when Wants first needs it to compare with.
    std::unordered_map<const TypeInfo*, std::shared_ptr<void>> _fresh;
};

void JsonWriter::Value(const TypeInfo& type, const void* at) {
    switch (type.Kind) {
        case TypeKind::Bool:
            Text += *static_cast<const bool*>(at) ? "true" : "false";
            break;
        case TypeKind::Integer:
        case TypeKind::Enumeration:
            // A value that has no name falls through to its number, so nothing is lost.
            if (_rules.EnumNames && type.Names) {
                if (const auto name = type.Names().Find(LoadInteger(type, at)); !name.empty()) {
                    Quoted(name);
                    break;
                }
            }
            // The cast keeps large unsigned values from getting a minus sign: the bits of -1 come
            // out as 18446744073709551615.
            if (type.IsSigned) {
                Number(LoadInteger(type, at));
            } else {
                Number(uint64_t(LoadInteger(type, at)));
            }
            break;
        case TypeKind::Float:
            Real(*static_cast<const float*>(at));
            break;
        case TypeKind::Double:
            Real(*static_cast<const double*>(at));
            break;
        case TypeKind::Guid:
            Quoted(static_cast<const Guid*>(at)->ToString());
            break;
        case TypeKind::Date:
            Quoted(static_cast<const DateTime*>(at)->ToString());
            break;
        case TypeKind::Duration:
            Quoted(static_cast<const Duration*>(at)->ToString());
            break;
        case TypeKind::Decimal:
            // As text, since readers turn numbers into binary ones and lose the closing zeros.
            Quoted(static_cast<const Decimal*>(at)->ToString());
            break;
        case TypeKind::Text:
            Quoted(*static_cast<const std::string*>(at));
            break;
        case TypeKind::Optional:
            if (const void* value = type.Optional->Get(at)) {
                Value(*type.Element, value);
            } else {
                Text += "null";
            }
            break;
        case TypeKind::Shared:
        case TypeKind::Link:
            Pointer(type, at);
            break;
        case TypeKind::List:
            List(type, at);
            break;
        case TypeKind::Record:
        case TypeKind::Table:
            // No kind is passed, so a record held by value gets no "$type". It is not entered in
            // _written either, since only Pointer does that.
            Content(type, at, nullptr);
            break;
    }
}

void JsonWriter::Number(auto value) {
    // Room enough for the longest results: 20 characters for a 64-bit integer, 24 for the shortest
    // exact form of a double.
    char buffer[32];
    Text.append(buffer, std::to_chars(buffer, std::end(buffer), value).ptr);
}

void JsonWriter::Real(auto value) {
    // JSON has no numbers for these, so they become text. NaN is asked for first because it
    // compares false with 0 and would otherwise pass for positive infinity.
    if (!std::isfinite(value)) {
        Text += std::isnan(value) ? "\"NaN\"" : value < 0 ? "\"-Infinity\"" : "\"Infinity\"";
        return;
    }
    const size_t start = Text.size();
    Number(value);
    // Keeps whole values recognizable as fractions: 3 becomes 3.0, while 0.5 and 1e+20 already
    // hold another character and stay. The search begins at start, so earlier text has no say.
    if (Text.find_first_not_of("-0123456789", start) == std::string::npos) Text += ".0";
}

void JsonWriter::Pointer(const TypeInfo& type, const void* at) {
    const Pointed pointed = Follow(type, at);
    if (!pointed.Record) {
        Text += "null";
        return;
    }
    // Anything else behind a pointer, such as a text or a list, has no place for an "$id" and is
    // written out in full each time.
    const bool isObject = pointed.Type->Kind == TypeKind::Record || pointed.Type->Kind == TypeKind::Table;
    if (!isObject) {
        Value(*pointed.Type, pointed.Record);
        return;
    }
    // The entry is made before the content is written, so a record that leads back to itself finds
    // it and ends in a "$ref" rather than in endless recursion.
    const auto [known, isNew] = _written.emplace(pointed.Record, _lastId + 1);  // the id that Content gives
    if (isNew) {
        Content(*pointed.Type, pointed.Record, pointed.Kind);
    } else {
        Open('{');
        Name("$ref");
        Quoted(std::to_string(known->second));
        Close('}');
    }
}

// Writes the braces and puts "$id" and "$type" ahead of the members or table entries. A table has
// no RecordInfo, which is how the two are told apart.
void JsonWriter::Content(const TypeInfo& type, const void* at, const KindInfo* kind) {
    Open('{');
    const RecordInfo* record = type.Record ? &type.Record() : nullptr;
    // Coordinates carry no "$id" when type names are off.
    const bool isBare = record && record->Form == RecordInfo::Shape::Coordinates && !_rules.TypeNames;
    if (!isBare) {
        Name("$id");
        Quoted(std::to_string(++_lastId));
    }
    if (kind && _rules.TypeNames) {
        Name("$type");
        Quoted(kind->Name + std::string(Module));
    }
    if (record) {
        Record(*record, at, type);
    } else {
        Table(type, at);
    }
    Close('}');
}

void JsonWriter::Record(const RecordInfo& record, const void* at, const TypeInfo& type) {
    for (const MemberInfo& member : record.Members) {
        if (member.Used == MemberInfo::Use::OnlyRead) continue;
        // An accessor hands its value to a callback instead of returning it, so the test, the name
        // and the value are all dealt with in here.
        const auto write = [&](const void* value) {
            if (!Wants(member, value, type)) return;
            Name(member.Name);
            Value(*member.Type, value);
        };
        if (member.Access) {
            member.Access->Get(member.At(at), write);
        } else {
            write(member.At(at));
        }
    }
}

// Decides whether a member is written. Nonzero values and members marked Always are; a zero is
// left out unless its absence would be misread. If the constructor sets 5 and the value is now 0,
// KeepZeros has the 0 written, but a member that starts at 0 is skipped.
bool JsonWriter::Wants(const MemberInfo& member, const void* value, const TypeInfo& recordType) {
    if (member.Always || !IsZero(*member.Type, value)) return true;
    if (recordType.Record().Form == RecordInfo::Shape::Coordinates) return !_rules.TypeNames;
    const bool mayMatter =
        member.Type->Kind == TypeKind::Text || (_rules.KeepZeros && member.Type->IsPlain());
    // The comparison below reads the member straight from memory as its own type, which does not
    // suit one that goes through an accessor.
    if (!mayMatter || member.Access) return false;
    // A zero must be written when the constructor sets something else.
    std::shared_ptr<void>& fresh = _fresh[&recordType];
    if (!fresh) fresh = MakeShared(recordType);
    return !IsZero(*member.Type, member.At(fresh.get()));
}

void JsonWriter::List(const TypeInfo& type, const void* at) {
    Open('[');
    // Items lie side by side, Element->Size bytes apart.
    const std::byte* item = static_cast<const std::byte*>(type.List->Data(at));
    for (size_t left = type.List->Size(at); left > 0; --left, item += type.Element->Size) {
        Next();
        Value(*type.Element, item);
    }
    Close(']');
}

// Adds entries to the object that Content has opened, so they follow its "$id". Keys of other
// types are turned into text, as JSON names must be.
void JsonWriter::Table(const TypeInfo& type, const void* at) {
    std::string text;
    type.Table->Visit(at, [&](const void* key, const void* value) {
        text.clear();
        AppendKey(text, *type.Key, key);
        Name(text);
        Value(*type.Element, value);
    });
}

void JsonWriter::Open(char bracket) {
    // Objects and lists both count towards the limit, which also ends circles that _written does
    // not catch.
    if (++_depth > int(MaxJsonDepth)) throw JsonError("records lie too deep in one another");
    Text += bracket;
    _first = true;
}

void JsonWriter::Close(char bracket) {
    // Lowered before the line break, so the bracket lines up with the line that opened it. An
    // empty list stays "[]" because nothing cleared _first.
    --_depth;
    if (!_first) NewLine();
    Text += bracket;
    // The enclosing object or list now holds at least this one, so its next entry needs a comma.
    _first = false;
}

void JsonWriter::Next() {
    if (!_first) Text += ',';
    _first = false;
    NewLine();
}

void JsonWriter::NewLine() {
    // Two spaces for each open bracket: four at depth 2.
    if (_rules.Indented) Text.append("\n").append(size_t(_depth) * 2, ' ');
}

void JsonWriter::Name(std::string_view name) {
    Next();
    Quoted(name);
    Text += _rules.Indented ? ": " : ":";
}

}  // namespace

std::string WriteJson(const void* record, const TypeInfo& type, const JsonRules& rules) {
    JsonWriter writer(rules);
    writer.Value(type, record);
    // A member is not moved on return by itself; without std::move the whole text would be copied.
    return std::move(writer.Text);
}

}  // namespace game
