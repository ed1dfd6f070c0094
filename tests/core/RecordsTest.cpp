/*
 * Checks how records are turned into JSON and MessagePack and back. A record is a struct whose
 * members() describes its fields, and readers, writers, comparison and copying work from that
 * description. The types at the top each carry some special case, and their expected texts in the
 * tests below fix the format exactly. JsonRules change the form, so the same rules go to the
 * writer and the reader. Beyond plain round trips, the tests cover shared and circular references,
 * derived types, foreign or damaged input, and input that is built to exhaust memory or stack.
 */
#include <gtest/gtest.h>

#include "core/records/Compare.h"
#include "core/records/Define.h"
#include "core/records/Json.h"
#include "core/records/MessagePack.h"

using namespace game;

namespace {

// The gaps matter: 3 and 55 are possible values without a name.
enum class Fruit : int { None, Apple, Pear, Plum = 7, Fig = 1001 };
enum class Tiny : uint8_t { A, B, Last = 255 };
enum class Sparse : int { None = 0, Far = 80035, Negative = -1 };
// The argument only selects the overload. The two ranges cover the three values, -1 and 0 in the
// first and 80035 in the second, without a search through everything between them.
constexpr auto enumRanges(Sparse) {
    return std::array{EnumRange{-2, 5}, EnumRange{80000, 80100}};
}

struct Point {
    float X = 0, Y = 0;
    // Marked as a structure, a Point whose members are all zero is left out of the JSON, whereas
    // an Item in the same state is still written as an object.
    static constexpr auto members() { return describe(structure, &Point::X, "X", &Point::Y, "Y"); }
};

struct Item {
    int Amount = 0;
    std::string Name;

    // Here the names in the JSON are taken from the members themselves.
    static constexpr auto members() { return fields<&Item::Amount, &Item::Name>; }
};

struct Everything {
    bool Flag = false;
    int Whole = 0;
    int64_t Long = 0;
    uint64_t Unsigned = 0;
    float Single = 0;
    double Real = 0;
    std::string Text;
    Fruit Kind = Fruit::None;
    game::Guid Id;
    DateTime Time;
    game::Duration Span;
    game::Decimal Price;
    Vec2Int Cell;
    Vec3Int Cube;
    Vec2 Place;
    Point Spot;
    std::optional<int> Maybe;
    std::optional<std::string> MaybeText;
    Item One;
    std::vector<Item> Many;
    std::vector<int> Numbers;
    std::shared_ptr<Item> Shared;
    std::shared_ptr<Item> Again;
    Table<std::string, int> ByName;
    Table<Fruit, int> ByFruit;
    Table<int, Item> ByNumber;
    Table<game::Guid, std::optional<std::string>> ById;

    static constexpr auto members() {
        using E = Everything;
        return describe(&E::Flag, "Flag", &E::Whole, "Whole", &E::Long, "Long", &E::Unsigned, "Unsigned",
                        &E::Single, "Single", &E::Real, "Real", &E::Text, "Text", &E::Kind, "Kind", &E::Id,
                        "Id", &E::Time, "Time", &E::Span, "Span", &E::Price, "Price", &E::Cell, "Cell",
                        &E::Cube, "Cube", &E::Place, "Place", &E::Spot, "Spot", &E::Maybe, "Maybe",
                        &E::MaybeText, "MaybeText", &E::One, "One", &E::Many, "Many", &E::Numbers, "Numbers",
                        &E::Shared, "Shared", &E::Again, "Again", &E::ByName, "ByName", &E::ByFruit,
                        "ByFruit", &E::ByNumber, "ByNumber", &E::ById, "ById");
    }
};

Everything Sample() {
    Everything e;
    e.Flag = true;
    e.Whole = -5;
    e.Long = 1ll << 60;
    // The largest value there is, 18446744073709551615, doesn't fit a signed 64-bit number.
    e.Unsigned = ~0ull;
    // Has to be written as 0.1, not with the digits that a double would add.
    e.Single = 0.1f;
    e.Real = 3;
    // Holds a quote, a backslash, a line break, a control character and letters outside ASCII,
    // since each takes its own way through the writer.
    e.Text = "a \"b\"\\\n\x01 Привет";
    e.Kind = Fruit::Plum;
    e.Id = *game::Guid::Parse("0f8fad5b-d9cb-469f-a165-70867728950e");
    e.Time = *DateTime::Parse("2024-02-29T10:11:12.5Z");
    // Negative, and with a fraction of seven digits, the last of which must not get lost.
    e.Span = -*game::Duration::Parse("1.02:03:04.0000001");
    e.Price = *game::Decimal::Parse("5.00");
    // Whole-number vectors write their zeros, so this gives x and y, while Place below gives x
    // alone.
    e.Cell = {1, 0};
    e.Cube = {1, 2, 3};
    e.Place = {0.5f, 0};
    e.Spot = {0, 2};
    // An optional that holds zero or an empty text isn't empty, so both are written.
    e.Maybe = 0;
    e.MaybeText = "";
    e.One = {0, "one"};
    e.Many = {{1, ""}, {2, "two"}};
    e.Numbers = {0, 1};
    // Both members point to one object, so the second is written as a reference to the first.
    e.Shared = e.Again = std::make_shared<Item>(Item{3, "shared"});
    e.ByName = {{"z", 0}, {"a", 1}};
    // 55 has no name, so the number itself becomes the key.
    e.ByFruit = {{Fruit::Pear, 4}, {Fruit(55), 5}};
    // Tables keep the order of insertion: 10 stays before -2.
    e.ByNumber = {{10, {1, ""}}, {-2, {}}};
    e.ById = {{e.Id, std::nullopt}, {game::Guid(), "x"}};
    return e;
}

// A CollectTask has two base classes, so the second one isn't at the record's own address.
struct Named {
    virtual ~Named() = default;
    virtual int Rank() const { return 0; }
    std::string Title;
    static constexpr auto members() { return describe(&Named::Title, "Title"); }
};
struct Task {
    virtual ~Task() = default;
    virtual Fruit Type() const = 0;
    int Order = 0;
    // Type is a method, so it is written for people and other programs but has nothing to be read
    // into; the object's class decides it.
    static constexpr auto members() { return describe(&Task::Order, "Order", &Task::Type, "Type"); }
};
struct CollectTask : Named, Task {
    Fruit Type() const override { return Fruit::Apple; }
    int Needed = 0;
    static constexpr auto members() {
        // The order here is the order in the JSON: first the members of Named, then those of Task,
        // then Needed.
        return describe(base<Named>(), base<Task>(), &CollectTask::Needed, "Needed");
    }
};
struct WaitTask : Task {  // describes no more than its base does
    // Replaces the namespace that the registration below gives to the other kinds.
    static constexpr std::string_view NameSpace = "Elsewhere";
    Fruit Type() const override { return Fruit::None; }
};

struct Quest {
    std::vector<std::shared_ptr<Task>> Tasks;
    std::shared_ptr<Task> Main;
    // Points to the derived type, so a reference to a task has to be converted, not merely
    // reinterpreted.
    std::shared_ptr<CollectTask> Exact;
    static constexpr auto members() {
        return describe(&Quest::Tasks, "Tasks", &Quest::Main, "Main", &Quest::Exact, "Exact");
    }
};

// Everything that a description can say beyond plain members.
struct Special {
    // Most defaults differ from zero, which shows whether a value was read or merely left as the
    // constructor made it.
    bool On = true;
    Fruit Kept = Fruit::Apple;
    std::string Label = "!!! NONAME";
    int Old = 0;
    std::vector<int> List{1};
    Table<std::string, Item> Places{{"Location_01", {1, "start"}}};
    Item Inner{5, "inner"};

    bool IsComplete() const { return Old == 0; }
    int Count() const { return _count; }
    // Depends on Limit, so Limit has to be described, and thereby read, before Count.
    void SetCount(int count) { _count = std::min(count, Limit); }
    int Limit = 0;

    static constexpr auto members() {
        using S = Special;
        // A zero in Kept is written all the same, Old is read but never written, and IsComplete
        // can't be read because it is computed.
        return describe(fields<&S::On, always(&S::Kept), &S::Label, onlyRead(&S::Old), &S::List, &S::Places,
                               &S::Inner, &S::IsComplete, &S::Limit>,
                        property(&S::Count, &S::SetCount), "Count");
    }

private:
    int _count = 0;
};

struct Resource {
    std::string AssetName;
    Link<Resource> Price;
    std::vector<Link<Resource>> Craft;
    // Lets a test see when the records of a document are released.
    static inline int Alive = 0;

    Resource() { ++Alive; }
    ~Resource() { --Alive; }
    static constexpr auto members() {
        return describe(&Resource::AssetName, "AssetName", &Resource::Price, "Price", &Resource::Craft,
                        "Craft");
    }
};
struct Catalogue {
    std::vector<Link<Resource>> Resources;
    static constexpr auto members() { return describe(&Catalogue::Resources, "Resources"); }
};
struct Cache {
    std::string Tag;
    Link<Catalogue> Model;
    static constexpr auto members() { return describe(&Cache::Tag, "Tag", &Cache::Model, "Model"); }
};

// What the binary form has to hold.
struct Stored {
    // Each default differs from the value in StoredSample, so a member that the binary form
    // skipped would be noticed.
    bool Flag = true;
    float Time = 1;
    double Step = 0;
    Fruit Kind = Fruit::Apple;
    game::Guid Id;
    Vec2 Offset{1, 1};
    Vec2Int Cell;
    std::optional<Color> Tint;
    std::vector<int> Numbers{5};
    Table<std::string, Color> Colors{{"old", {}}};
    Table<Fruit, std::vector<Item>> Baskets;

    static constexpr auto members() {
        using S = Stored;
        return describe(&S::Flag, "Flag", &S::Time, "Time", &S::Step, "Step", &S::Kind, "Kind", &S::Id, "Id",
                        &S::Offset, "Offset", &S::Cell, "Cell", &S::Tint, "Tint", &S::Numbers, "Numbers",
                        &S::Colors, "Colors", &S::Baskets, "Baskets");
    }
};

Stored StoredSample() {
    Stored stored;
    stored.Flag = false;  // zeros count here
    stored.Time = 0;
    stored.Step = 0.1;
    stored.Kind = Fruit::None;
    stored.Id = game::Guid::New();
    stored.Offset = {};
    stored.Cell = {-3, 1000};
    stored.Tint = Color{0, 0.5f, 1, 1};
    stored.Numbers = {1, 2};  // lists and tables are replaced
    stored.Colors = {{"word", {1, 0, 0, 1}}};
    stored.Baskets = {{Fruit::Fig, {{1, "a"}}}, {Fruit::None, {}}};
    return stored;
}

struct Tree {
    std::vector<Tree> Kids;
    static constexpr auto members() { return describe(&Tree::Kids, "Kids"); }
};

const Records<Fruit, Tiny, Sparse, Everything, Stored, Quest, Special, Cache, Tree, Item, std::vector<Item>>
    records;
// In the binary form a kind is known by its place in this list: CollectTask is 0 and WaitTask is
// 2. The void holds the place of 1, so that WaitTask keeps its number. Removing it or inserting a
// kind before others would change what stored bytes mean.
const Kinds<Task, CollectTask, void, WaitTask> tasks("Core.Protocol.Dto");

// Reading and writing again brings differently spelled documents into one form, so that they can
// be compared as text.
template <class T>
std::string Rewritten(std::string_view json, const JsonRules& rules = {}) {
    const std::optional<T> record = ReadJson<T>(json, rules);
    return record ? WriteJson(*record, rules) : "nothing";
}

constexpr JsonRules Typed{.TypeNames = true};

}  // namespace

TEST(Enumerations, KnowTheirNames) {
    EXPECT_EQ(NameOf(Fruit::Fig), "Fig");
    // A value without a name gives an empty text, not an error.
    EXPECT_EQ(NameOf(Fruit(3)), "");
    EXPECT_EQ(ValueOf<Fruit>("Plum"), Fruit::Plum);
    EXPECT_EQ(ValueOf<Fruit>("plum"), std::nullopt);
    EXPECT_EQ(ValuesOf<Fruit>(),
              (std::vector{Fruit::None, Fruit::Apple, Fruit::Pear, Fruit::Plum, Fruit::Fig}));
    EXPECT_EQ(ValuesOf<Tiny>(), (std::vector{Tiny::A, Tiny::B, Tiny::Last}));
    // The values come in ascending order, not in the order of their declaration.
    EXPECT_EQ(ValuesOf<Sparse>(), (std::vector{Sparse::Negative, Sparse::None, Sparse::Far}));
}

TEST(RecordTable, KeepsOrderAndPlace) {
    for (const int size : {3, 50}) {  // searched one by one, and through the index
        Table<std::string, int> table;
        for (int i = 0; i < size; ++i)
            table.Set(std::to_string(i), i);
        // Holds on to an entry while others are changed, removed and added. Its address is
        // compared below, so entries must not move.
        int& last = *table.Find(std::to_string(size - 1));
        // Setting a key that exists changes its value and keeps its place.
        table.Set("1", 100);
        EXPECT_TRUE(table.Remove("0"));
        EXPECT_FALSE(table.Remove("0"));
        // A key that was removed and comes back goes to the end.
        table["0"] = 5;
        EXPECT_EQ(table.begin()->second, 100);
        EXPECT_EQ(std::prev(table.end())->first, "0");
        EXPECT_EQ(&last, table.Find(std::to_string(size - 1)));

        Table<std::string, int> copy = table;
        EXPECT_EQ(copy, table);
        *copy.Find("1") = 0;
        // The copy has its own entries, so the change to it isn't seen here.
        EXPECT_EQ(*table.Find("1"), 100);
        copy = std::move(table);
        EXPECT_EQ(*copy.Find("1"), 100);
        // Only "1" holds 100. The search afterwards shows that the index, too, has forgotten the
        // others.
        copy.RemoveIf([](const std::string&, int value) { return value != 100; });
        EXPECT_EQ(copy.size(), 1u);
        EXPECT_EQ(copy.Find("2"), nullptr);
    }
}

TEST(RecordDecimal, KeepsItsDigits) {
    // Zeros at the end belong to the text. The longest value here has 18 digits, and the one with
    // 19 in the next list is refused.
    for (const char* text : {"5.00", "-0.05", "0", "123456789012345.678", "-7"})
        EXPECT_EQ(game::Decimal::Parse(text).value().ToString(), text);
    for (const char* text : {"", "-", ".5", "1.2.3", "1e5", "1234567890123456789", "--1", "1.-5"})
        EXPECT_FALSE(game::Decimal::Parse(text)) << text;
    // Trailing zeros don't count in a comparison, although they are kept.
    EXPECT_EQ(*game::Decimal::Parse("5.0"), *game::Decimal::Parse("5"));
    EXPECT_NE(*game::Decimal::Parse("5.01"), *game::Decimal::Parse("5"));
}

// Marks are numbered in the order in which objects begin. Records, tables and Place take one;
// lists, Cell and Cube don't, which is why Place has 2 and Spot has 3. A null inside a table is
// written, as its key would otherwise be lost.
TEST(RecordJson, WritesEveryTypeInItsForm) {
    EXPECT_EQ(
        WriteJson(Sample()),
        R"({"$id":"1","Flag":true,"Whole":-5,"Long":1152921504606846976,"Unsigned":18446744073709551615,)"
        R"("Single":0.1,"Real":3.0,"Text":"a \"b\"\\\n\u0001 Привет","Kind":7,)"
        R"("Id":"0f8fad5b-d9cb-469f-a165-70867728950e","Time":"2024-02-29T10:11:12.5Z",)"
        R"("Span":"-1.02:03:04.0000001","Price":"5.00","Cell":{"x":1,"y":0},"Cube":{"x":1,"y":2,"z":3},)"
        R"("Place":{"$id":"2","x":0.5},"Spot":{"$id":"3","Y":2.0},"Maybe":0,"MaybeText":"",)"
        R"("One":{"$id":"4","Name":"one"},"Many":[{"$id":"5","Amount":1},{"$id":"6","Amount":2,"Name":"two"}],)"
        R"("Numbers":[0,1],"Shared":{"$id":"7","Amount":3,"Name":"shared"},"Again":{"$ref":"7"},)"
        R"("ByName":{"$id":"8","z":0,"a":1},"ByFruit":{"$id":"9","Pear":4,"55":5},)"
        R"("ByNumber":{"$id":"10","10":{"$id":"11","Amount":1},"-2":{"$id":"12"}},)"
        R"("ById":{"$id":"13","0f8fad5b-d9cb-469f-a165-70867728950e":null,)"
        R"("00000000-0000-0000-0000-000000000000":"x"}})");
}

// Zeros, empty texts, null pointers and empty structures disappear, but records held by value,
// lists and tables stay even when they are empty.
TEST(RecordJson, LeavesOutWhatIsZero) {
    EXPECT_EQ(
        WriteJson(Everything()),
        R"({"$id":"1","One":{"$id":"2"},"Many":[],"Numbers":[],"ByName":{"$id":"3"},"ByFruit":{"$id":"4"},)"
        R"("ByNumber":{"$id":"5"},"ById":{"$id":"6"}})");
}

TEST(RecordJson, ReadsBackWhatItWrote) {
    for (const JsonRules& rules : {JsonRules(), Typed, JsonRules{.KeepZeros = true},
                                   JsonRules{.Indented = true}, JsonRules{.EnumNames = true}}) {
        const Everything sample = Sample();
        const auto read = ReadJson<Everything>(WriteJson(sample, rules), rules);
        ASSERT_TRUE(read);
        EXPECT_TRUE(EqualRecords(sample, *read));
        // Equal contents wouldn't prove this: both pointers have to lead to one object again.
        EXPECT_EQ(read->Shared, read->Again);
        // The comparison of records ignores trailing zeros, so the digits need a check of their
        // own.
        EXPECT_EQ(read->Price.ToString(), "5.00");
    }
}

TEST(RecordJson, ReadsWhatOthersWrite) {
    // Each pair has to give the same record. A null in a list of records becomes an empty record,
    // and a reference to or from a record held by value makes a copy. Of repeated names the first
    // one wins. An enumeration name that is no longer known drops its entry when it is a key, but
    // as a value it spoils the document, as a test below shows.
    const struct {
        const char* What;
        const char* Json;
        const char* Same;
    } cases[] = {
        {"no marks, any order", R"({"Whole":1,"Flag":true})", R"({"Flag":true,"Whole":1})"},
        {"unknown members", R"({"a":{"b":[1,{"$id":"9"}]},"Whole":1,"c":null})", R"({"Whole":1})"},
        {"reals for whole numbers", R"({"Whole":3.0,"Kind":7.0})", R"({"Whole":3,"Kind":7})"},
        {"names for enumerations", R"({"Kind":"Plum"})", R"({"Kind":7})"},
        {"nulls", R"({"Text":null,"Shared":null,"Many":[null],"Numbers":null,"One":null})",
         R"({"Many":[{}]})"},
        {"marks behind members", R"({"Shared":{"Amount":1,"$id":"5"},"Again":{"$ref":"5"}})",
         R"({"Shared":{"$id":"1","Amount":1},"Again":{"$ref":"1"}})"},
        {"a reference to a record held by value", R"({"One":{"$id":"5","Amount":1},"Shared":{"$ref":"5"}})",
         R"({"One":{"Amount":1},"Shared":{"Amount":1}})"},
        {"a reference from a record held by value",
         R"({"Shared":{"$id":"5","Amount":1},"Many":[{"$ref":"5"}]})",
         R"({"Shared":{"Amount":1},"Many":[{"Amount":1}]})"},
        {"a list with a type", R"({"Numbers":{"$type":"List, x","$values":[4]}})", R"({"Numbers":[4]})"},
        {"vectors with more members", R"({"Cube":{"$id":"3","x":1.0,"y":2,"z":3,"magnitude":3.7}})",
         R"({"Cube":{"x":1,"y":2,"z":3}})"},
        {"a number for a price", R"({"Price":5.25})", R"({"Price":"5.25"})"},
        {"a key that is gone", R"({"ByFruit":{"Pear":1,"Melon":2,"7":3}})",
         R"({"ByFruit":{"Pear":1,"Plum":3}})"},
        {"repeated names", R"({"Numbers":[1],"Numbers":[2],"ByName":{"a":1,"a":2}})",
         R"({"Numbers":[1],"ByName":{"a":1}})"},
        {"a byte order mark", "\xEF\xBB\xBF{\"Whole\":1}", R"({"Whole":1})"},
    };
    for (const auto& [what, json, same] : cases)
        EXPECT_EQ(Rewritten<Everything>(json), Rewritten<Everything>(same)) << what;
}

// Nothing to read isn't an error: the result is empty, unlike that of a damaged document.
TEST(RecordJson, EmptyTextIsNothing) {
    for (const char* text : {"", " \n\t", "null"})
        EXPECT_FALSE(ReadJson<Everything>(text)) << text;
    EXPECT_EQ(ReadJson<std::vector<Item>>("[{},{\"Amount\":2}]")->at(1).Amount, 2);
}

TEST(RecordJson, RefusesTheWholeDocument) {
    // Each document has a single flaw, such as 3000000000 for an int that ends at 2147483647, or a
    // thirtieth of February. One flaw is enough to refuse everything, so no half-filled record can
    // get into use.
    const char* documents[] = {
        "{",
        "[]",
        "\"secret\"",
        R"({"Whole":"secret"})",
        R"({"Whole":1.5})",
        R"({"Whole":3000000000})",
        R"({"Whole":{}})",
        R"({"Flag":1})",
        R"({"Text":1})",
        R"({"Kind":"secret"})",
        R"({"Id":"secret"})",
        R"({"Time":"2024-02-30T00:00:00"})",
        R"({"Span":"secret"})",
        R"({"Price":"secret"})",
        R"({"One":[]})",
        R"({"Many":{}})",
        R"({"Many":[1]})",
        R"({"ByNumber":{"secret":{}}})",
        R"({"ById":{"secret":""}})",
        R"({"Shared":{"$ref":"secret"}})",
        R"({"Again":{"$ref":"5"},"Shared":{"$id":"5"}})",     // leads to what comes later
        R"({"ByNumber":{"$id":"5"},"Shared":{"$ref":"5"}})",  // leads to something else
        R"({"ByNumber":{"$id":"5","1":{"$ref":"5"}}})",       // would hold itself
        R"({"One":{"$id":5}})",
    };
    for (const char* document : documents) {
        try {
            ReadJson<Everything>(document);
            // Reached only if no error was thrown.
            ADD_FAILURE() << document;
        } catch (const JsonError& error) {
            // Messages name the problem but must not repeat contents of the document; "secret"
            // stands where a value would be quoted.
            EXPECT_EQ(std::string(error.what()).find("secret"), std::string::npos) << error.what();
        }
    }
}

TEST(RecordJson, ZerosKeepWhatTheConstructorGave) {
    Special record;
    record.On = false;
    record.Kept = Fruit::None;
    record.Label.clear();
    // Doesn't appear in the text below, because this member is only read.
    record.Old = 9;
    record.Limit = 3;
    // Becomes 3, as the limit was set just before. In the other order the limit would still be 0
    // and so would the count.
    record.SetCount(8);
    const std::string plain = WriteJson(record);
    EXPECT_EQ(
        plain,
        R"({"$id":"1","Kept":0,"Label":"","List":[1],"Places":{"$id":"2","Location_01":)"
        R"({"$id":"3","Amount":1,"Name":"start"}},"Inner":{"$id":"4","Amount":5,"Name":"inner"},"Limit":3,"Count":3})");

    const Special read = *ReadJson<Special>(plain);
    // The false was left out of the text, so the constructor's true is back. Kept, which is always
    // written, comes through as zero.
    EXPECT_TRUE(read.On);
    EXPECT_EQ(read.Kept, Fruit::None);
    EXPECT_EQ(read.Label, "");
    EXPECT_EQ(read.Count(), 3);
    // The constructor's 1 stays and the 1 from the text is added. The table doesn't grow, since
    // its key is already there.
    EXPECT_EQ(read.List, (std::vector{1, 1}));  // filled, not replaced
    EXPECT_EQ(read.Places.size(), 1u);

    // With zeros kept, a false is written and wins over the constructor's true.
    const JsonRules scenario{.KeepZeros = true};
    EXPECT_FALSE(ReadJson<Special>(R"({"On":false})", scenario)->On);
    EXPECT_FALSE(ReadJson<Special>(WriteJson(record, scenario), scenario)->On);
}

TEST(RecordJson, FillsWhatTheConstructorMade) {
    const Special read = *ReadJson<Special>(
        R"({"Old":1,"IsComplete":true,"Inner":{"Amount":6},"Places":{"Location_01":{"Amount":2},"b":{}},)"
        R"("Limit":4,"Count":9})");
    EXPECT_EQ(read.Old, 1);
    // A record held by value is filled in place: Amount was read, and Name stays as the
    // constructor made it.
    EXPECT_EQ(read.Inner.Name, "inner");
    EXPECT_EQ(read.Places.Find("Location_01")->Name, "");  // entries are replaced
    EXPECT_EQ(read.Places.begin()->first, "Location_01");
    EXPECT_EQ(read.Count(), 4);  // the setter clamps to what was read before
}

TEST(RecordJson, TypesAreNamedWhereTheyDiffer) {
    Quest quest;
    auto collect = std::make_shared<CollectTask>();
    collect->Title = "t";
    collect->Needed = 5;
    // The list only promises a Task, so each object's real type has to be named; the null keeps
    // its place.
    quest.Tasks = {collect, std::make_shared<WaitTask>(), nullptr};
    quest.Main = quest.Exact = collect;
    const std::string json = WriteJson(quest, Typed);
    // Each later mention is a mere reference, even for Exact. The WaitTask writes no Type, because
    // None is zero.
    EXPECT_EQ(
        json,
        R"({"$id":"1","Tasks":[{"$id":"2","$type":"Core.Protocol.Dto.CollectTask, Tidewick","Title":"t",)"
        R"("Type":1,"Needed":5},{"$id":"3","$type":"Elsewhere.WaitTask, Tidewick"},null],)"
        R"("Main":{"$ref":"2"},"Exact":{"$ref":"2"}})");

    const Quest read = *ReadJson<Quest>(json, Typed);
    EXPECT_TRUE(EqualRecords(read, quest));
    EXPECT_EQ(read.Main, read.Tasks[0]);
    EXPECT_EQ(read.Exact->Needed, 5);

    const Quest copy = DeepCopy(read);
    EXPECT_TRUE(EqualRecords(copy, quest));
    // The copy keeps the sharing within itself: one new task stands behind both members.
    EXPECT_EQ(copy.Exact, copy.Main);
    copy.Exact->Needed = 6;
    // The copy shares nothing with its source, so the change stays in the copy.
    EXPECT_EQ(read.Exact->Needed, 5);
    EXPECT_FALSE(EqualRecords(copy, quest));
}

TEST(RecordJson, OnlyRegisteredTypesAreMade) {
    const auto read = [](std::string type, const JsonRules& rules) {
        // The type stands behind Order, so the reader has to find it before it can make the object
        // and fill the members.
        return ReadJson<Quest>(R"({"Tasks":[{"Order":1,)" + type + R"("Needed":2}]})", rules);
    };
    // What follows the comma is ignored, so a foreign module name does no harm.
    const auto quest = read(R"("$type":"Core.Protocol.Dto.CollectTask, Other.Module",)", Typed);
    EXPECT_EQ(dynamic_cast<CollectTask&>(*quest->Tasks[0]).Needed, 2);
    EXPECT_THROW(read(R"("$type":"System.Process, System",)", Typed), JsonError);
    EXPECT_TRUE(read(R"("$type":"CollectTask",)", Typed)) << "a namespace may be left out";
    // The end of a registered name isn't enough; without the namespace the name has to be whole.
    EXPECT_THROW(read(R"("$type":"lectTask",)", Typed), JsonError);
    // A Task is abstract, so without a type there is nothing to make.
    EXPECT_THROW(read("", Typed), JsonError);
    EXPECT_THROW(read(R"("$type":"Core.Protocol.Dto.CollectTask",)", {}),
                 JsonError);  // types are not read here
}

TEST(RecordJson, OlderVersionsReadWhatTheyKnow) {
    // The first task has an unknown type, and the second has an object where its number should be.
    // With SkipUnknown each costs only itself.
    const auto quest = ReadJson<Quest>(
        R"({"Tasks":[{"$type":"TaskOfALaterVersion"},{"$id":"7","$type":"CollectTask","Needed":{"Now":"more"}},
                     {"$type":"CollectTask","Needed":2}],"Main":{"$ref":"7"}})",
        {.TypeNames = true, .SkipUnknown = true});
    // The lost tasks leave nulls behind, so the positions of the others don't change.
    ASSERT_EQ(quest->Tasks.size(), 3);
    EXPECT_EQ(quest->Tasks[0], nullptr);
    EXPECT_EQ(quest->Tasks[1], nullptr);
    EXPECT_EQ(dynamic_cast<CollectTask&>(*quest->Tasks[2]).Needed, 2);
    // The reference leads to a task that was dropped, which gives null here instead of an error.
    EXPECT_EQ(quest->Main, nullptr);
}

TEST(RecordJson, LinkedRecordsMayFormCircles) {
    // The wood is its own price and holds the coin, whose price is the wood again. With counted
    // pointers alone such a circle would never be released.
    const std::string json =
        R"({"Tag":"t","Model":{"$id":"1","Resources":[{"$id":"2","AssetName":"wood","Price":{"$ref":"2"},)"
        R"("Craft":[{"$id":"3","AssetName":"coin","Price":{"$ref":"2"}}]},{"$ref":"3"}]}})";
    // The counts below only mean something if no resource is left from before.
    ASSERT_EQ(Resource::Alive, 0);
    Link<Resource> coin;
    {
        Cache cache = *ReadJson<Cache>(json);
        const auto& resources = cache.Model->Resources;
        EXPECT_EQ(resources[0]->Price, resources[0]);
        EXPECT_EQ(resources[0]->Craft[0], resources[1]);
        EXPECT_EQ(ReadJson<Cache>(WriteJson(cache))->Model->Resources[1]->Price->AssetName, "wood");
        EXPECT_TRUE(EqualRecords(*ReadJson<Cache>(json), cache));
        coin = resources[1];
        cache.Model = ReadJson<Cache>(json)->Model;  // a newer document takes its place
        // Two resources of the new document, and the two of the old one that coin still keeps.
        EXPECT_EQ(Resource::Alive, 4);
    }
    // The cache and its new document are gone. One link to the coin is enough to keep the wood
    // alive as well, as the circle needs both.
    EXPECT_EQ(Resource::Alive, 2);  // the old one lives on as long as it is used
    EXPECT_EQ(coin->Price->Craft[0]->AssetName, "coin");
    const Resource copy = *coin;
    coin = nullptr;
    // The copied record holds links of its own, so the document outlives the last link outside it.
    EXPECT_EQ(copy.Price->AssetName, "wood");
    EXPECT_TRUE(ReadJson<Cache>("{}")->Model->Resources.empty()) << "what was left out can be asked, too";
}

TEST(RecordJson, DeepDocumentsFailGently) {
    // Wraps an empty record in as many levels as asked: 2 gives {"Kids":[{"Kids":[{}]}]}.
    const auto nested = [](size_t levels) {
        std::string json;
        for (size_t i = 0; i < levels; ++i)
            json += R"({"Kids":[)";
        json += "{}";
        for (size_t i = 0; i < levels; ++i)
            json += "]}";
        return json;
    };
    // The limit lies between 400 and 600 levels. It has to act while reading, before a million
    // levels can use up the call stack.
    const Tree deep = *ReadJson<Tree>(nested(400));
    EXPECT_EQ(Rewritten<Tree>(WriteJson(deep)), WriteJson(deep));
    EXPECT_THROW(ReadJson<Tree>(nested(600)), JsonError);
    EXPECT_THROW(ReadJson<Tree>(nested(1'000'000)), JsonError);

    Tree deeper;
    // Built from the inside outwards, since a tree of this depth can't be read from a text.
    for (int i = 0; i < 600; ++i) {
        Tree parent;
        parent.Kids.push_back(std::move(deeper));
        deeper = std::move(parent);
    }
    EXPECT_THROW(WriteJson(deeper), JsonError);
}

TEST(RecordJson, CopiesByReferenceCantFillTheMemory) {
    // Each level holds the one before it ten times.
    std::string json = R"({"Kids":[{"$id":"0"})";
    // References to records held by value are copies, so level 1 holds ten records, level 2 holds
    // over a hundred, and level 19 would need more than 10^19. The text itself stays small, which
    // is why its length can't serve as the limit.
    for (int level = 1; level < 20; ++level) {
        json += R"(,{"$id":")" + std::to_string(level) + R"(","Kids":[)";
        for (int i = 0; i < 10; ++i)
            json += (i ? "," : "") + (R"({"$ref":")" + std::to_string(level - 1) + R"("})");
        json += "]}";
    }
    EXPECT_THROW(ReadJson<Tree>(json + "]}"), JsonError);
}

TEST(RecordJson, BrokenTextNeverSpoilsTheFile) {
    Item item;
    // A lone E9 byte isn't valid UTF-8. It is replaced by a question mark, so the rest of the text
    // can still be read.
    item.Name = "caf\xE9 \"x\"";
    EXPECT_EQ(ReadJson<Item>(WriteJson(item))->Name, "caf? \"x\"");
}

TEST(RecordMessagePack, ReadsBackWhatItWrote) {
    const Stored stored = StoredSample();
    EXPECT_TRUE(EqualRecords(ReadMessagePack<Stored>(WriteMessagePack(stored)), stored));

    Quest quest;
    auto collect = std::make_shared<CollectTask>();
    collect->Title = "t";
    collect->Needed = -5;
    quest.Tasks = {collect, std::make_shared<WaitTask>(), nullptr};
    // Members are stored by position without names, and a task is a pair of its kind and its
    // members. 93 opens an array of three, fb is -5 and c0 is nil. The expected text needs its
    // length of 16, because it contains zero bytes. Adding or moving a described member changes
    // this layout.
    const std::string bytes = WriteMessagePack(quest);
    // [[[0, ["t", 0, -5]], [2, [0]], nil], nil, nil]
    EXPECT_EQ(bytes, std::string("\x93\x93\x92\x00\x93\xa1t\x00\xfb\x92\x02\x91\x00\xc0\xc0\xc0", 16));
    EXPECT_TRUE(EqualRecords(ReadMessagePack<Quest>(bytes), quest));

    // However early the bytes break off, from none to 15 of them, the reader has to report it.
    for (size_t i = 0; i < bytes.size(); ++i)
        EXPECT_THROW(ReadMessagePack<Quest>(bytes.substr(0, i)), MessagePackError) << i;
    EXPECT_THROW(ReadMessagePack<Quest>("\x91\x91\x92\x01\x91\x01"),
                 MessagePackError);  // a kind that is left out
    // Each 91 opens an array of one element, so this is 100'000 levels deep and has to be stopped
    // before the call stack ends.
    EXPECT_THROW(ReadMessagePack<Quest>(std::string(100'000, '\x91')), MessagePackError);
    // Announces an array of 2147483647 elements and then ends. The number must not be believed
    // when memory is reserved.
    EXPECT_THROW(ReadMessagePack<Quest>("\xdd\x7f\xff\xff\xff"), MessagePackError);
}
