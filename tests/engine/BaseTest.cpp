/*
 * Checks the basic helpers of the engine: formatting, time, text, Guids, random numbers, pooled
 * memory, hashes, encryption, Base64 and shared work. The tests are independent of each other and
 * need no engine. Many are tables of input and expected output, with the edge cases listed beside
 * the ordinary ones. Bad input is part of the contract: formatting keeps what it cannot read,
 * parsers return an empty optional, and only encryption with a bad key throws.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Crypto.h"
#include "engine/base/Format.h"
#include "engine/base/PooledList.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"

namespace engine {
namespace {

TEST(Format, WritesNumbersAsTheFormatSays) {
    // Halves round away from zero: 2.5 gives 03 and -2.5 gives -03. 1.005 gives 1.01 although the
    // nearest double lies slightly below it, so the decimal digits are rounded and not the binary
    // value. A result that rounds to zero loses its minus, as -0.04 does. The sign does not count
    // as a digit in D2, and padding counts characters: é takes two bytes but still gets three
    // spaces.
    const struct {
        std::string_view Format;
        FormatValue Value;
        std::string_view Text;
    } cases[] = {
        {"{0}", 1.5f, "1.5"},
        {"{0}", 0.1, "0.1"},
        {"{0}", 12345678.0f, "12345678"},
        {"{0}", INT64_MIN, "-9223372036854775808"},
        {"{0}", true, "True"},
        {"{0:D2}", 7, "07"},
        {"{0:D2}", -7, "-07"},
        {"{0:D1}", 123, "123"},
        {"{0:0000}", 42, "0042"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", 999.5, "1,000"},
        {"{0:N}", 0.125, "0.13"},
        {"{0:F1}", -0.04, "0.0"},
        {"{0:0.##}", 2.0f, "2"},
        {"{0:0.##}", 1.005, "1.01"},
        {"{0:0.##}", 0.996, "1"},
        {"{0:0.00}", 4.5f, "4.50"},
        {"{0:0.0}", 1e-9, "0.0"},
        {"{0:00}", 2.5, "03"},
        {"{0:00}", -2.5, "-03"},
        {"{0:#,0}", 12345, "12,345"},
        {"{0:0%}", 0.256, "26%"},
        {"{0:X2}", 10, "0A"},
        {"[{0,4}]", 7, "[   7]"},
        {"[{0,-4}]", "é", "[é   ]"},
    };
    for (const auto& [format, value, text] : cases)
        EXPECT_EQ(FormatList(format, {&value, 1}), text) << format;
}

TEST(Format, ABadFormatLosesNothingAndNeverFails) {
    // Doubled braces stand for single ones. A placeholder without an argument stays in the text,
    // so the mistake can be seen on screen.
    EXPECT_EQ(Format("{0}/{1} {{0}}", "a", 2), "a/2 {0}");
    EXPECT_EQ(Format("{0} and {1}", "a"), "a and {1}");
    EXPECT_EQ(Format("{} {x} {0 {-1} {99999999999999999999} }", 1),
              "{} {x} {0 {-1} {99999999999999999999} }");
    // A format that does not suit the value is ignored, and the value is written plainly.
    EXPECT_EQ(Format("{0:D2} {0:??}", "text"), "text text");
    EXPECT_EQ(Format("{0:??} {0:D99999999999} {0:}", 5), "5 5 5");
    EXPECT_EQ(Format("{0:N0} {1", 1.0 / 0.0), "Infinity {1");
    // The width is capped at 1000, so a wrong number in a text cannot use up the memory.
    EXPECT_EQ(Format("{0,2000000000}", 1).size(), 1000u);
}

TEST(Format, WritesDates) {
    // The 120 milliseconds show that FFF drops trailing zeros and writes .12. At the start of the
    // day nothing remains, and the point goes as well.
    const DateTime date = DateTime::From({2024, 3, 5, 14, 7, 9}) + Duration::Milliseconds(120);
    const struct {
        std::string_view Pattern, Language, Text;
    } cases[] = {
        {"HH:mm:ss.FFF", "en", "14:07:09.12"},
        {"HH:mm:ss\ndd/MM/yy", "en", "14:07:09\n05/03/24"},
        {"dd/MM/yyyy  HH:mm", "en", "05/03/2024  14:07"},
        {"yyyyMMdd", "en", "20240305"},
        {"d MMMM, HH:mm", "en", "5 March, 14:07"},
        {"d MMMM, HH:mm", "ru", "5 марта, 14:07"},
        {"d MMM yyyy 'at' h tt", "pt-BR", "5 mar. 2024 at 2 PM"},
        {"dddd", "de", "Dienstag"},
    };
    for (const auto& [pattern, language, text] : cases)
        EXPECT_EQ(FormatDate(date, pattern, language), text);
    EXPECT_EQ(FormatDate(date.StartOfDay(), "HH:mm:ss.FFF"), "00:00:00");
    EXPECT_EQ(Format("{0} {0:HH}", date), "03/05/2024 14:07:09 14");
}

TEST(Time, DatesKeepTheirClockAndAreComparedAsMoments) {
    const DateTime tokyo = *DateTime::Parse("2026-01-01T09:00:00+09:00");
    const DateTime utc = *DateTime::Parse("2026-01-01T00:00:00Z");
    EXPECT_EQ(tokyo, utc);
    EXPECT_EQ(tokyo.ToString(), "2026-01-01T09:00:00+09:00");
    EXPECT_EQ(tokyo.Calendar().Hour, 9);
    // ToLocal changes the clock that is shown, not the moment, so the difference is zero.
    EXPECT_EQ(utc.ToLocal(Duration::Hours(-3.5)) - tokyo, Duration());
    EXPECT_LT(tokyo, utc + Duration{1});
}

TEST(Text, KnowsCasesAndCharacters) {
    // Changing case can change the length: ß becomes two letters. The language matters too, as
    // Turkish i keeps its dot.
    EXPECT_EQ(ToUpper("title_straße_ёж"), "TITLE_STRASSE_ЁЖ");
    EXPECT_EQ(ToUpper("i", "tr"), "İ");
    EXPECT_EQ(ToLower("ÀЖ"), "àж");
    EXPECT_EQ(CountCharacters("aж\xf0\x9f\x98\x80"), 3u);
    // Broken UTF-8 counts one character for each bad byte: a, then d0, f0 and 9f make 4.
    EXPECT_EQ(CountCharacters("a\xd0\xf0\x9f"), 4u);
    EXPECT_EQ(FirstCharacters("жук", 2), "жу");
    EXPECT_EQ(FirstCharacters("жук", 9), "жук");
    // The emoji lies beyond 16 bits and takes two units, which with the a makes 3.
    EXPECT_EQ(ToUtf16("a\U0001F600").size(), 3u);
    std::string built;
    AppendCharacter(built, U'ж');
    // Half of a surrogate pair is no character and is replaced by U+FFFD.
    AppendCharacter(built, 0xd800);
    EXPECT_EQ(built, "ж\uFFFD");
    EXPECT_TRUE(IsOtherSymbol(U'\U0001F600') && IsSpaceSeparator(0x2001) && !IsSpaceSeparator('\n'));
}

TEST(Text, FindsWordsInAnyCase) {
    const std::string_view text = "Ein BÄR und ein bär";
    const std::optional<TextSpan> first = FindIgnoringCase(text, "bär");
    ASSERT_TRUE(first);
    EXPECT_EQ(text.substr(first->Offset, first->Length), "BÄR");
    // Offsets and lengths are in bytes. BÄR starts at 4 and is 4 bytes long, so the search goes on
    // from 8 and finds the next word at 17.
    EXPECT_EQ(FindIgnoringCase(text, "bär", first->Offset + first->Length)->Offset, 17u);
    EXPECT_FALSE(FindIgnoringCase(text, "bären"));
}

TEST(Text, BreaksWhereReadersWould) {
    const std::string_view family = "\U0001F468\u200D\U0001F469\u200D\U0001F467!";
    // Three emoji of 4 bytes and two joiners of 3 make one letter of 18 bytes. The end of the text
    // counts as a break.
    EXPECT_EQ(FindBreaks(family, TextBreaks::Letters), (std::vector<size_t>{18, 19}));
    // A line may break after a space or a hyphen: один takes 8 bytes, so with the comma and the
    // space the first break is at 10.
    EXPECT_EQ(FindBreaks("один, two-three", TextBreaks::Lines), (std::vector<size_t>{10, 14, 19}));
    EXPECT_TRUE(FindBreaks("", TextBreaks::Lines).empty());
}

TEST(Guid, ReadsBothFormsAndNothingElse) {
    constexpr std::string_view Text = "0f8fad5b-d9cb-469f-a165-70867728950e";
    const std::optional<Guid> guid = Guid::Parse("0F8FAD5BD9CB469FA16570867728950E");
    ASSERT_TRUE(guid);
    EXPECT_EQ(guid->ToString(), Text);
    EXPECT_EQ(Guid::Parse(Text), guid);
    EXPECT_EQ(guid->ToDigits(), "0f8fad5bd9cb469fa16570867728950e");
    // The last one has the right characters and the right number of hyphens, but one of them is in
    // the wrong place.
    for (const std::string_view bad :
         {"", "0f8fad5b", "0f8fad5b-d9cb-469f-a165-70867728950g", "0f8fad5bd-9cb-469f-a165-70867728950e"}) {
        EXPECT_FALSE(Guid::Parse(bad)) << bad;
    }
    EXPECT_NE(Guid::New(), Guid::New());
}

TEST(Random, DrawsEvenlyWithinItsBoundsAndRepeatsWithItsSeed) {
    Random random(7);
    int counts[6] = {};
    for (int i = 0; i < 6000; ++i) {
        // The upper bound is excluded: a 3 would become index 6, past the end of the array. That
        // leaves six values with about 1000 draws each.
        ++counts[random.Int(-3, 3) + 3];
        const float value = random.Float(-1, 2);
        EXPECT_TRUE(value >= -1 && value <= 2);
    }
    for (const int count : counts)
        EXPECT_NEAR(count, 1000, 150);
    // An empty range returns its lower bound.
    EXPECT_EQ(random.Int(5, 5), 5);

    std::vector<int> cards{1, 2, 3, 4, 5, 6, 7, 8}, again = cards;
    Random(3).Shuffle(cards);
    Random(3).Shuffle(again);
    EXPECT_EQ(cards, again);
    // Eight different cards remain, so the shuffle neither lost nor doubled one.
    EXPECT_EQ(std::set(cards.begin(), cards.end()).size(), 8u);
    EXPECT_FALSE(std::ranges::is_sorted(cards));
}

TEST(PooledList, UsesTheMemoryOfThoseBefore) {
    const std::vector<int> numbers = {1, 2, 3};
    // The list is gone when its address is returned, so the pointer may be compared but not read.
    const auto place = [&] { return PooledList<int>(numbers).data(); };
    const int* const first = place();
    EXPECT_EQ(place(), first);
    // Even an empty list takes pooled memory, which is why it has room for three numbers. While it
    // lives, the next list has to use another block.
    const PooledList<int> again;
    EXPECT_TRUE(again.empty());
    EXPECT_GE(again.capacity(), 3u);
    EXPECT_NE(place(), first) << "it is taken";
}

TEST(Crypto, AgreesWithThePublishedExamples) {
    EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");

    const std::string key = *FromBase64("YD3rEBXKcb4rc67whX13gR81LAc7YQjXLZgQowkU3/Q=");
    const std::string vector = *FromBase64("AAECAwQFBgcICQoLDA0ODw==");
    const std::string plain = *FromBase64("a8G+4i5An5bpPX4Rc5MXKg==");
    const std::string cipher = EncryptAes(plain, key, vector);
    // 32 hex digits are the first 16 bytes, the block that holds the plain text; anything after it
    // is not compared.
    EXPECT_EQ(ToHex(cipher).substr(0, 32), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    EXPECT_EQ(DecryptAes(cipher, key, vector), plain);
    EXPECT_FALSE(DecryptAes(cipher.substr(1), key, vector));
    // This key has the right length, so the failure comes from decrypting and gives an empty
    // result. A key of the wrong length throws instead.
    EXPECT_FALSE(DecryptAes(cipher, std::string(32, 'x'), vector));
    EXPECT_THROW(EncryptAes(plain, "short", vector), std::invalid_argument);
}

TEST(Crypto, Base64TakesWhiteSpaceAndRefusesTheRest) {
    // Lengths 0 to 4 cover every kind of padding, from none to two signs.
    for (const std::string_view text : {"", "a", "ab", "abc", "abcd"})
        EXPECT_EQ(FromBase64(ToBase64(text)), text);
    EXPECT_EQ(ToBase64("ab"), "YWI=");
    EXPECT_EQ(FromBase64(" YW\r\nI="), "ab");
    for (const std::string_view bad : {"YWI", "YW=I", "Y===", "YW-I", "YWI=YWI=", "YWJj----", "YW!="})
        EXPECT_FALSE(FromBase64(bad)) << bad;
}

TEST(Workers, ShareEachJobOnce) {
    Workers workers;
    for (size_t round = 0; round < 2000; ++round) {
        std::vector<int> done(round % 20);
        // Adding instead of assigning reveals a job that ran twice, and one left out stays 0. Each
        // job writes only its own element, so no lock is needed. The sizes run from 0 to 19, so
        // having no jobs at all is covered too.
        workers.Share(done.size(), [&](size_t job) { done[job] += int(round); });
        ASSERT_EQ(done, std::vector<int>(round % 20, int(round)));
    }
}

}  // namespace
}  // namespace engine
