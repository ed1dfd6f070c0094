/*
 * Turns arbitrary bytes into records and checks that reading settles after one round. JSON goes
 * through Read under three sets of rules: what can be read is written, read again and written
 * again, and the two texts must match. MessagePack is only read. Input that a reader refuses with
 * its own error type counts as handled; other exceptions escape.
 */
#include "tests/fuzz/RecordReader.h"

#include <cstdio>
#include <cstdlib>

#include "core/records/Define.h"
#include "core/records/Json.h"
#include "core/records/MessagePack.h"

using namespace game;

namespace {

// The gap before 5 leaves numbers such as 3 that fit the enum but have no name.
enum class Flavour { None, Sweet, Sour = 5 };

// One record of every shape, with one-letter names so that the bytes find their way into it.
struct Plain {
    bool Flag = false;
    int Whole = 0;
    uint8_t Small = 0;
    double Real = 0;
    std::string Text;
    Flavour Taste{};
    game::Guid Id;
    game::Duration Span;
    game::Decimal Price;
    Vec3Int Cell;
    Vec2 Place;

    int Count() const { return _count; }
    // Only the upper end is limited: 250 is stored and written back as 100, while a negative count
    // stays as it is.
    void SetCount(int count) { _count = std::min(count, 100); }

    static constexpr auto members() {
        using P = Plain;
        return describe(&P::Flag, "f", &P::Whole, "w", &P::Small, "s", &P::Real, "r", &P::Text, "t",
                        &P::Taste, "e", &P::Id, "i", &P::Span, "d", &P::Price, "p", &P::Cell, "c", &P::Place,
                        "v", property(&P::Count, &P::SetCount), "n");
    }

private:
    int _count = 0;
};

struct Animal {
    virtual ~Animal() = default;
    int Age = 0;
    static constexpr auto members() { return describe(&Animal::Age, "a"); }
};
struct Food {
    virtual ~Food() = default;
    std::shared_ptr<Animal> Eater;
    static constexpr auto members() { return describe(&Food::Eater, "a"); }
};
// Both bases call their field "a", and Animal is not the first base, so a pointer to a Dog has to
// be converted, not just reinterpreted, to reach its Animal.
struct Dog : Food, Animal {
    std::vector<std::shared_ptr<Animal>> Friends;
    static constexpr auto members() { return describe(base<Animal>(), base<Food>(), &Dog::Friends, "l"); }
};

struct Ring {
    Link<Ring> Next;
    std::vector<Link<Ring>> Others;
    Table<std::string, Plain> Plains;
    static constexpr auto members() {
        return describe(&Ring::Next, "n", &Ring::Others, "o", &Ring::Plains, "p");
    }
};

struct Everything {
    Plain One;
    std::vector<Everything> Kids;
    std::optional<std::vector<int>> Numbers;
    Table<int, std::vector<Plain>> ByNumber;
    Table<Flavour, std::optional<std::string>> ByTaste;
    // Two pointers of one type allow the same table to be held twice in a record.
    std::shared_ptr<Table<game::Guid, Plain>> Shared, Again;
    std::shared_ptr<Animal> Pet;
    std::shared_ptr<Dog> Hound;
    Link<Ring> Circle;

    static constexpr auto members() {
        using E = Everything;
        return describe(&E::One, "o", &E::Kids, "k", &E::Numbers, "n", &E::ByNumber, "b", &E::ByTaste, "t",
                        &E::Shared, "s", &E::Again, "a", &E::Pet, "p", &E::Hound, "d", &E::Circle, "r");
    }
};

const Records<Everything, Dog> records;
const Kinds<Animal, Dog, Animal> animals("Z");

void Read(std::string_view bytes, const JsonRules& rules) {
    std::string text;
    try {
        const std::optional<Everything> record = ReadJson<Everything>(bytes, rules);
        if (!record) return;
        text = WriteJson(*record, rules);
    } catch (const JsonError&) {
        return;
    }
    // This stands outside the try on purpose of the check: text that WriteJson made has to be
    // readable, so an error here is not swallowed. The comparison is with the first output, not
    // with the input, which may differ in spacing or in values that a setter has limited.
    const std::string again = WriteJson(*ReadJson<Everything>(text, rules), rules);
    if (again == text) return;
    std::fprintf(stderr, "not the same again:\n%s\n%s\n", text.c_str(), again.c_str());
    std::abort();
}

}  // namespace

void FuzzRecordReader(std::string_view bytes) {
    Read(bytes, {.TypeNames = true});
    Read(bytes, {.TypeNames = true, .SkipUnknown = true});
    Read(bytes, {.KeepZeros = true});
    try {
        ReadMessagePack<Dog>(bytes);
    } catch (const MessagePackError&) {
    }
}

// The bytes are passed on as a view, without a copy or a closing zero, so readers must go by the
// length.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    FuzzRecordReader({reinterpret_cast<const char*>(data), size});
    return 0;
}
