/*
 * Turns loosely written JSON into one document shaped by the DesignModel type information. Add
 * matches a file's top-level names to sections and hands the contents to Value, which picks Entry,
 * List, Refer or Plain by type; those call one another down to the plain values. Things with a
 * name of their own are kept in _definitions and leave just that name in their list, while
 * mentions are gathered in _references, as they may come before the thing itself. Faults go into
 * _problems and the work carries on, so one run reports many. Write comes once, after the last
 * Add: it looks up the references and gives out the document's ids, which stay in the definitions.
 */
#include "content/designer/Assembler.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "core/records/Enum.h"
#include "engine/base/Guid.h"
#include "engine/base/Time.h"
#include "net/design/DesignModel.h"

namespace game {
namespace {

constexpr std::string_view Comment = "//";  // begins the name of what is for readers only
constexpr std::string_view Common = "*";    // what all entries of a list have in common
constexpr std::string_view Like = "Like";

// The result points into the type's own member list, or is null if there is no such name. The type
// must be a record.
const MemberInfo* FindMember(const TypeInfo& type, std::string_view name) {
    const auto& members = type.Record().Members;
    const auto found = std::ranges::find(members, name, &MemberInfo::Name);
    return found == members.end() ? nullptr : &*found;
}

bool IsEntry(const TypeInfo& type) {
    return type.Kind == TypeKind::Record;
}
bool IsInt(const TypeInfo& type) {
    return type.Kind == TypeKind::Integer;
}
// Members of this kind may be written with an amount, as "5 Soft"; see Entry.
bool IsResource(const TypeInfo& type) {
    return type.Kind == TypeKind::Link && type.Element->Name == "Resource";
}

// The whole text must be the number: "5x", " 5", an empty text and a number too big for an int
// give nothing. A minus is accepted.
std::optional<int> ParseInt(std::string_view text) {
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

// "3-5"
std::optional<std::pair<int, int>> ParseRange(std::string_view text) {
    // The search starts at the second character, so that a leading minus counts as a sign: "-2-3"
    // is the range from -2 to 3, and "-5" is no range.
    const size_t dash = text.find('-', 1);
    if (dash == text.npos) return std::nullopt;
    const auto first = ParseInt(text.substr(0, dash));
    const auto last = ParseInt(text.substr(dash + 1));
    // A range that runs backwards, as "5-3", is refused, so callers can count from the first
    // number up to the second.
    return first && last && *first <= *last ? std::optional(std::pair(*first, *last)) : std::nullopt;
}

// "90s", "5m", "1h 30m", "2d"
std::optional<Duration> ParseDuration(std::string_view text) {
    // Duration's own notation goes first; what it refuses is read as amounts with units.
    if (const auto duration = Duration::Parse(text)) return duration;
    double seconds = 0;
    while (!text.empty()) {
        double amount = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), amount);
        constexpr std::string_view Units = "smhd";
        constexpr double Seconds[] = {1, 60, 3600, 86400};
        // A unit's place in Units is also its place in Seconds. The test against the end comes
        // first, because a number without a unit leaves no character to read. "1h 30m" adds 1 *
        // 3600 and 30 * 60, which makes 5400 seconds.
        const size_t unit =
            error != std::errc() || end == text.data() + text.size() ? Units.npos : Units.find(*end);
        if (unit == Units.npos) return std::nullopt;
        seconds += amount * Seconds[unit];
        text.remove_prefix(size_t(end - text.data()) + 1);
        while (text.starts_with(' '))
            text.remove_prefix(1);
    }
    return Duration::Seconds(seconds);
}

// Steps, copies and days are counted from 1, everything else from 0.
int FirstNumber(const TypeInfo& type, std::string_view member) {
    // The result is added to an entry's index in its list: the third entry of a type ending in
    // "Upgrade" has index 2 and gets Order 3, while for most other types it gets Order 2. A
    // "Number" starts from 1 in either case.
    return member == "Order" && !type.Name.ends_with("Upgrade") && type.Name != "OrderBoardOrder" ? 0 : 1;
}

// The member that an entry's name in a list stands for.
std::string_view NameMember(const TypeInfo& type) {
    // AssetName is preferred wherever it stands among the members. Without it, the first member
    // that isn't the Id takes the name.
    if (FindMember(type, "AssetName")) return "AssetName";
    for (const MemberInfo& member : type.Record().Members) {
        if (member.Name != "Id") return member.Name;
    }
    return {};
}

std::string TextOf(const Json& entry, std::string_view member) {
    return entry[member].AsString();
}

// The parts are views into the given text, which must outlive them. Spaces around a part are cut
// off and empty parts are dropped: "a, ,b" gives "a" and "b".
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        const size_t end = std::min(text.find(separator), text.size());
        std::string_view part = text.substr(0, end);
        // The last part has no separator after it, so the step past the separator is held to what
        // is left.
        text.remove_prefix(std::min(end + 1, text.size()));
        while (part.starts_with(' '))
            part.remove_prefix(1);
        while (part.ends_with(' '))
            part.remove_suffix(1);
        if (!part.empty()) parts.push_back(part);
    }
    return parts;
}

std::string Quoted(std::string_view text) {
    return '"' + std::string(text) + '"';
}

// In ticks, from the day that the date is counted from: "today+1.12:00:00" or "2026-05-01T10:00:00Z".
int64_t TimeOf(std::string_view date) {
    // A date that can't be read counts as the default DateTime.
    if (!date.starts_with("today")) return DateTime::Parse(date).value_or(DateTime()).ToUtc().Ticks;
    // This skips "today" and a plus, but keeps a minus as the sign: "today+1.12:00:00" leaves
    // "1.12:00:00". The ticks are then relative to that day, so they can't be compared with those
    // of a full date.
    date.remove_prefix(std::min(date.size(), date.find_first_of("-0123456789")));
    return Duration::Parse(date).value_or(Duration()).Ticks;
}

}  // namespace

// Ranks must match in full, but "Level" may stand anywhere in the name.
bool Assembler::CanBeBelowZero(std::string_view member) {
    constexpr std::string_view Ranks[] = {"Order", "OrdinalId", "IconPriority", "Category", "CDN"};
    return std::ranges::count(Ranks, member) > 0 || member.find("Level") != member.npos;
}

// The problem is put down to the file in _file at this moment, so _file has to be right before a
// check runs.
void Assembler::Complain(const std::string& path, const std::string& what) {
    _problems.push_back(_file + ": " + path + ": " + what);
}

// A section may belong to the model itself or to its GameObjectsSettings. People write both kinds
// side by side at the top of a file, and the model's own members are looked up first.
void Assembler::Add(std::string_view file, const Json& content) {
    _file = file;
    const TypeInfo& model = *typeInfo<Link<DesignModel>>().Element;
    const TypeInfo& catalogue = *FindMember(model, "GameObjectsSettings")->Type;
    for (const auto& [name, source] : content.Members()) {
        if (name.starts_with(Comment)) continue;
        const MemberInfo* member = FindMember(model, name);
        Json& section = member ? _model : _model["GameObjectsSettings"];
        if (!member) member = FindMember(catalogue, name);
        if (!member) {
            Complain(name, "the configuration has no such section");
            continue;
        }
        Json value = Value(*member->Type, source, name);
        Json& place = section[name];
        if (place.IsNull()) {
            place = std::move(value);
        } else if (place.IsArray()) {
            // A list may be spread over several files, whose entries are joined in the order of
            // the calls. List returns an array even after a complaint, so there are items to move.
            std::ranges::move(value.Items(), std::back_inserter(place.Items()));
        } else {
            Complain(name, "another file has this section already");
        }
    }
}

Json Assembler::Value(const TypeInfo& type, const Json& source, const std::string& path) {
    switch (type.Kind) {
        case TypeKind::Record:
            // The index -1 says that the entry isn't in a list, so Entry doesn't make up an Order
            // or a Number for it.
            return Entry(type, source, path, -1);
        case TypeKind::List:
            return List(type, source, path);
        case TypeKind::Link:
            return Refer(type, source, path);
        default:
            return Plain(type, source, path);
    }
}

Json Assembler::Plain(const TypeInfo& type, const Json& source, const std::string& path) {
    const std::string& text = source.AsString();
    switch (type.Kind) {
        case TypeKind::Bool:
            if (source.IsBool()) return source;
            Complain(path, "this must be true or false");
            break;
        case TypeKind::Integer:
            // 5 and 5.0 pass, 5.5 doesn't, as it differs from its whole number.
            if (source.IsNumber() && source.AsDouble() == double(source.AsInt())) return source;
            // Numbers in quotes are accepted because FromText and FromNamed put names and words
            // into members as text, whatever the member's type.
            if (const auto number = ParseInt(text)) return *number;
            Complain(path, "this must be a whole number");
            break;
        case TypeKind::Float:
        case TypeKind::Double:
            if (source.IsNumber()) return source;
            Complain(path, "this must be a number");
            break;
        case TypeKind::Enumeration: {
            // The name is replaced by its value, which is why CheckEntry compares DeleteCondition
            // with a number.
            if (const auto value = type.Names().Find(text)) return *value;
            std::string names;
            for (const EnumNames::Entry& entry : type.Names().All())
                names += (names.empty() ? "" : ", ") + std::string(entry.Name);
            Complain(path, Quoted(text) + " isn't one of " + names);
            break;
        }
        case TypeKind::Guid:
            if (text.starts_with("today")) return source;  // the server makes one for that day
            // An Id may be a readable word: what isn't a Guid has one made from it.
            return Guid::Parse(text).value_or(Guid::FromName(text)).ToString();
        case TypeKind::Date:
            if (text.starts_with("today") || DateTime::Parse(text)) return source;
            Complain(path, Quoted(text) + R"( is no time like "2026-05-01T10:00:00Z" or "today+1.12:00:00")");
            break;
        case TypeKind::Duration:
            // Durations are rewritten in one notation, whichever way they were written; CheckEntry
            // looks for a minus at its start.
            if (const auto duration = ParseDuration(text)) return duration->ToString();
            Complain(path, Quoted(text) + R"( is no duration like "90s", "5m", "1h 30m" or "2d")");
            break;
        default:
            if (source.IsString()) return source;
            Complain(path, "this must be a text");
    }
    // Reached after a complaint. The null doesn't get into the document, since Write puts out
    // nothing once there is a problem.
    return {};
}

// Goes through the members in the order of the type, not of the source, because a resource may
// fill the member declared after it. The index is the entry's place in its list, or -1.
Json Assembler::Entry(const TypeInfo& type, const Json& source, const std::string& path, int index) {
    if (!source.IsObject()) {
        Complain(path, "this must be an entry in braces");
        return Json::Object();
    }
    const std::string file = _file;
    // An entry can name another file as its origin. That holds for what is nested in it too, until
    // the old name is put back at the end.
    if (const Json* other = source.Find(WrittenIn)) _file = other->AsString();
    for (const auto& [name, value] : source.Members()) {
        // Names that the type doesn't know are reported, so a misspelt member isn't lost in
        // silence. Names that begin like comments pass.
        if (!name.starts_with(Comment) && !FindMember(type, name))
            Complain(path, std::string(type.Name) + " has no member " + Quoted(name));
    }
    Json entry = Json::Object();
    const std::vector<MemberInfo>& members = type.Record().Members;
    for (const MemberInfo& member : members) {
        const std::string place = path + "/" + member.Name;
        const Json* value = source.Find(member.Name);
        if (value && IsResource(*member.Type) && value->IsString()) {
            // "5 Soft" also gives the amount, which goes into the next member.
            const auto words = Split(value->AsString(), ' ');
            // For the last member this points past the end, so it may be read only after the test
            // for members.back().
            const MemberInfo* next = &member + 1;
            if (words.size() == 2 && ParseInt(words[0])) {
                if (&member == &members.back() || !IsInt(*next->Type)) {
                    Complain(place, "this must be the name of a resource, without an amount");
                    continue;
                }
                // "5 Soft" becomes a reference to "Soft" here and the number 5 in the next member.
                // If that member is also written out, its own value replaces the 5 when the loop
                // gets there.
                entry[member.Name] = Refer(*member.Type, Json(words[1]), place);
                entry[next->Name] = *ParseInt(words[0]);
                continue;
            }
        }
        if (value) {
            entry[member.Name] = Value(*member.Type, *value, place);
            // Only ids that somebody wrote are compared, and in the form they were written, before
            // Plain turns them into Guids.
            if (member.Name == "Id") CheckId(type, value->AsString(), path);
        } else if (entry.Find(member.Name)) {
            // This is the amount that came with the resource before it.
        } else if (member.Name == "Id") {
            // The Id comes from the path, so it changes when the entry is renamed or, in a list
            // without names, moved to another place.
            entry[member.Name] = Guid::FromName(path).ToString();
        } else if (index >= 0 && (member.Name == "Order" || member.Name == "Number")) {
            entry[member.Name] = index + FirstNumber(type, member.Name);
        }
    }
    // This has to run before _file is put back, or its complaints would name the wrong file.
    CheckEntry(type, entry, path);
    _file = file;
    return entry;
}

void Assembler::CheckEntry(const TypeInfo& type, const Json& entry, const std::string& path) {
    for (const MemberInfo& member : type.Record().Members) {
        const Json& value = entry[member.Name];
        const bool isDuration = member.Type->Kind == TypeKind::Duration;
        // Durations are text by now, so their sign is the first character; other values are
        // compared as numbers.
        if (isDuration ? value.AsString().starts_with('-')
                       : value.AsDouble() < 0 && !CanBeBelowZero(member.Name))
            Complain(path + "/" + member.Name, "this is " + value.Write() + ", and can't be below 0");
    }
    const std::string begin = TextOf(entry, "ActivationTime"), end = TextOf(entry, "ExpirationDate");
    // The two times are compared only if both count from "today" or neither does. Equal times are
    // refused too: from "today+1.12:00:00" to "today+1.12:00:00" leaves no time at all.
    if (entry["DeleteCondition"] == Json(int(DeleteCondition::ByExpiration)) &&
        begin.starts_with("today") == end.starts_with("today") && TimeOf(end) <= TimeOf(begin))
        Complain(path + "/ExpirationDate", "this must be after the ActivationTime, or nobody ever sees it");
}

// No two letters, offers, packs or events may share an id: players' progress knows letters and events by it.
void Assembler::CheckId(const TypeInfo& type, const std::string& id, const std::string& path) {
    // The kind is looked for inside the type's name, so types that share a kind share one set of
    // ids. An "Inbox" and an "Offer" type may use the same id.
    for (const std::string_view kind : {"Inbox", "Offer", "ShopPack", "Schedule"}) {
        if (type.Name.find(kind) == type.Name.npos) continue;
        // The first place stays on record, and later entries with that id are reported against it.
        const auto [other, isNew] = _ids.try_emplace({kind, id}, path);
        if (!isNew)
            Complain(path + "/Id",
                     Quoted(id) + " is already the Id of " + other->second + ": choose another");
    }
}

Json Assembler::Refer(const TypeInfo& type, const Json& source, const std::string& path) {
    const std::string name = source.AsString();
    if (name.empty()) {
        Complain(path, "this must be the name of a " + std::string(type.Element->Name));
    } else {
        // Whether the thing exists is checked in Write, as it may stand further on or in a file
        // that is yet to be added.
        _references.push_back({{type.Element->Name, name}, _file + ": " + path});
    }
    return source;
}

// Takes three notations: a text with commas, an array, or names with their entries in braces. The
// last part of the path is the name or the index, and AddElement relies on it to tell named things
// from others.
Json Assembler::List(const TypeInfo& type, const Json& source, const std::string& path) {
    const TypeInfo& element = *type.Element;
    // For a list of links, the entries have the type that the links lead to.
    const TypeInfo& entry = element.Kind == TypeKind::Link ? *element.Element : element;
    Json list = Json::Array();
    if (source.IsString()) {
        for (const std::string_view part : Split(source.AsString(), ','))
            AddElement(list, element, Json(part), path + "/" + std::string(part));
    } else if (source.IsArray()) {
        for (size_t i = 0; i < source.Items().size(); ++i)
            AddElement(list, element, source.Items()[i], path + "/" + std::to_string(i));
    } else if (source.IsObject() && IsEntry(entry)) {
        for (const Json::Member& named : source.Members()) {
            if (!named.first.starts_with(Comment) && named.first != Common)
                AddElement(list, element, FromNamed(entry, named, source, path), path + "/" + named.first);
        }
    } else {
        Complain(path, "this must be a list");
    }
    return list;
}

// An entry that stands under its name: {"Animal_1": {...}}, or with nothing but a number: {"5 Soft": 100}.
Json Assembler::FromNamed(const TypeInfo& type, const Json::Member& named, const Json& all,
                          const std::string& path) {
    const auto& [name, value] = named;
    if (value.IsNumber()) {
        // In {"5 Soft": 100} the name is read as an entry in a word, and 100 becomes its Weight,
        // or its last member if the type has no Weight.
        const MemberInfo* weight = FindMember(type, "Weight");
        Json entry = FromText(type, name);
        entry[weight ? weight->Name : type.Record().Members.back().Name] = value;
        return entry;
    }
    Json entry = value;
    // Fills in just what is still absent. The order of the calls therefore decides: the entry's
    // own members come first, then those of the entry named by Like, then the common ones.
    const auto inherit = [&](const Json* from) {
        if (!from) return;
        for (const auto& [member, common] : from->Members()) {
            if (!entry.Find(member) && !member.starts_with(Comment)) entry[member] = common;
        }
    };
    if (const std::string model = TextOf(entry, Like); !model.empty()) {
        // Like isn't a member of the document, and Entry would report it as unknown.
        entry.Remove(Like);
        if (!all.Find(model))
            Complain(path + "/" + name, "Like names " + Quoted(model) + ", which isn't in this list");
        inherit(all.Find(model));
    }
    inherit(all.Find(Common));
    // Set last, so that an entry made by Like doesn't keep a name it took over from its model.
    entry[NameMember(type)] = name;
    return entry;
}

// An entry that is written in a word: "5 Soft", "3-5".
Json Assembler::FromText(const TypeInfo& type, std::string_view text) {
    const auto& members = type.Record().Members;
    const auto resource =
        std::ranges::find_if(members, [](const MemberInfo& member) { return IsResource(*member.Type); });
    Json entry = Json::Object();
    if (resource != members.end()) {
        // The text stays whole, as "5 Soft", because Entry splits off the amount.
        entry[resource->Name] = text;
        return entry;
    }
    // The word goes to the first member that isn't an Id, an Order or a Weight. The type must have
    // one, and another after it if ranges are to be written.
    const auto first = std::ranges::find_if(members, [](const MemberInfo& member) {
        return member.Name != "Id" && member.Name != "Order" && member.Name != "Weight";
    });
    const auto range = ParseRange(text);
    // "3-5" fills two neighbouring members with 3 and 5. A Level keeps the text instead, and
    // AddElement makes an entry for each level of it.
    if (range && IsInt(*first->Type) && first->Name != "Level") {
        entry[first->Name] = range->first;
        entry[(first + 1)->Name] = range->second;
    } else {
        entry[first->Name] = text;
    }
    return entry;
}

void Assembler::AddElement(Json& list, const TypeInfo& type, Json source, const std::string& path) {
    const bool isLink = type.Kind == TypeKind::Link;
    const TypeInfo& entry = isLink ? *type.Element : type;
    // Plain values and the names of linked things need no entry of their own.
    if (!IsEntry(entry) || (isLink && source.IsString())) {
        list.Items().push_back(Value(type, source, path));
        return;
    }
    if (source.IsString()) source = FromText(entry, source.AsString());
    // One line for several levels stands for a line for each.
    if (const auto levels = ParseRange(TextOf(source, "Level"))) {
        // "3-5" adds three entries, with Level 3, 4 and 5. Level is now a single number, so the
        // inner call doesn't expand it again.
        for (int level = levels->first; level <= levels->second; ++level) {
            source["Level"] = level;
            AddElement(list, type, source, path + "/" + std::to_string(level));
        }
        return;
    }
    // The list's present length is the index, so entries made from a range of levels are numbered
    // one after another.
    Json made = Entry(entry, source, path, int(list.Items().size()));
    const std::string name = TextOf(made, "AssetName");
    // An entry becomes a definition if it is in a list of links and stands under its own
    // AssetName, as its path shows. Others, such as those in an array, stay in the list in full.
    if (!isLink || name.empty() || !path.ends_with("/" + name)) {
        list.Items().push_back(std::move(made));
        return;
    }
    // The first definition of a name is kept. The name was copied before, as the entry is moved
    // away here.
    if (!_definitions.try_emplace({entry.Name, name}, Definition{std::move(made), _file}).second)
        Complain(path, "another " + std::string(entry.Name) + " has this name already");
    list.Items().push_back(name);
}

// Searches by name alone, whatever the type. If two types have a thing of this name, the type that
// sorts first wins; an unknown name gives an empty text.
std::string Assembler::FileOf(std::string_view name) const {
    for (const auto& [key, definition] : _definitions)
        if (key.second == name) return definition.File;
    return {};
}

// Returns an empty text if there are problems, including references that lead nowhere.
std::string Assembler::Write() {
    for (const Reference& reference : _references) {
        if (!_definitions.contains(reference.To)) {
            _problems.push_back(reference.Place + ": there is no " + std::string(reference.To.first) +
                                " called " + Quoted(reference.To.second));
        }
    }
    _text.clear();
    if (_problems.empty()) WriteEntry(*typeInfo<Link<DesignModel>>().Element, _model);
    return std::move(_text);
}

void Assembler::Write(const TypeInfo& type, const Json& value) {
    if (type.Kind == TypeKind::Record) {
        WriteEntry(type, value);
    } else if (type.Kind == TypeKind::Link) {
        // A link holds either a name or, for a thing without a definition, the entry itself.
        if (!value.IsString()) return WriteEntry(*type.Element, value);
        // A thing is written in full where it is first mentioned, and later referred to.
        Definition& definition = _definitions.at({type.Element->Name, value.AsString()});
        if (definition.Id != 0) {
            _text += R"({"$ref":")" + std::to_string(definition.Id) + R"("})";
        } else {
            // The id is set before the entry is written, so that a thing which leads back to
            // itself gets a "$ref" instead of endless recursion. It must equal the number that
            // WriteEntry takes next.
            definition.Id = _lastId + 1;
            WriteEntry(*type.Element, definition.Entry);
        }
    } else if (type.Kind == TypeKind::List) {
        _text += '[';
        for (const Json& item : value.Items()) {
            // No finished item ends in '[', so this bracket can only be the one that opened the
            // list.
            if (_text.back() != '[') _text += ',';
            Write(*type.Element, item);
        }
        _text += ']';
    } else {
        _text += value.Write();
    }
}

// Entries written in place take an id as well, so the ids follow the order of the text. As "$id"
// comes first, the members after it can begin with a comma.
void Assembler::WriteEntry(const TypeInfo& type, const Json& entry) {
    _text += R"({"$id":")" + std::to_string(++_lastId) + '"';
    for (const MemberInfo& member : type.Record().Members) {
        const Json* value = entry.Find(member.Name);
        if (!value || value->IsNull()) continue;
        _text += ",\"" + member.Name + "\":";
        Write(*member.Type, *value);
    }
    _text += '}';
}

}  // namespace game
