/*
 * Compares the translations with the English texts, the keys in the source files with those texts,
 * and the running localization with what it should say. ReadTexts loads a language into a map and
 * reports repeated and empty texts on the way; Fixtures extracts the parts that a translation has
 * to share with the English. The tests of TextsTest run with an engine and may put a short
 * language of their own in use, which the fixture takes away again. The last test checks how
 * numbers and names are shortened.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "content/Localization.h"
#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace game {
namespace {

// A missing file counts as an empty language, so it shows up as missing terms and not as a crash.
// Since emplace doesn't overwrite, its false means that the term came before.
std::map<std::string, std::string> ReadTexts(const std::string& language) {
    std::map<std::string, std::string> texts;
    const auto file = ReadFile(SOURCE_FOLDER "/content/texts/" + language + ".json");
    const Json json = Json::Parse(file.value_or("{}"));
    for (const auto& [term, text] : json.Members()) {
        EXPECT_TRUE(texts.emplace(term, text.AsString()).second) << language << " has twice: " << term;
        EXPECT_FALSE(text.AsString().empty()) << language << ": " << term;
    }
    return texts;
}

// What a translation must keep: the places for values, the rich-text tags, and a blank at the end, where
// the game adds something.
std::multiset<std::string> Fixtures(const std::string& text) {
    // For "<b>{0}</b> left " this finds "<b>", "{0}", "</b>" and the last blank. A multiset lets a
    // translation change their order but not how often each occurs.
    static const std::regex pattern(R"(\{\d[^}]*\}|</?\w[^>]*>|\s+$)");
    std::multiset<std::string> found;
    for (std::sregex_iterator it(text.begin(), text.end(), pattern), end; it != end; ++it)
        found.insert(it->str());
    return found;
}

TEST(Texts, AreCompleteInEveryLanguage) {
    // The game's texts and the support client's, and where the build puts them.
    constexpr std::pair<const char*, const char*> kinds[] = {
        {"", "/assets/Localizations/Lingofile_"},
        {"support_", "/assets/Localization/localization_asset_support_"}};
    for (const auto& [kind, asset] : kinds) {
        const auto english = ReadTexts(std::string(kind) + "en");
        for (const auto& entry : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/texts")) {
            const std::string code = entry.path().stem();
            // Only plain codes such as "en" lead the loop. Names such as "support_en" are skipped
            // here and reached through the prefix of the second kind.
            if (code.size() != 2) continue;
            const std::string language = kind + code;
            EXPECT_TRUE(std::filesystem::exists(BUILD_FOLDER + (asset + code) + ".json"))
                << "the game doesn't offer " << language << " yet (content/texts/README.md)";
            const auto texts = ReadTexts(language);
            for (const auto& [term, text] : english) {
                const auto found = texts.find(term);
                if (found == texts.end()) {
                    ADD_FAILURE() << language << " lacks " << term;
                    continue;
                }
                EXPECT_EQ(Fixtures(text), Fixtures(found->second)) << language << ": " << term;
            }
            // The other direction: a translation may not keep a term that the English no longer
            // has.
            for (const auto& [term, text] : texts)
                EXPECT_TRUE(english.contains(term)) << "no English text: " << term;
        }
    }
}

// Keys that a single file uses stand there, and not in LocalizationKeys.h.
TEST(Texts, HaveEveryKeyThatStandsInASourceFile) {
    // The delimiter "re" is needed because the pattern itself contains a bracket followed by a
    // quotation mark, which would end a plain raw string. "BTN_OK", LocalesCategory::UI is looked
    // up as UI/BTN_OK.
    static const std::regex pattern(R"re("([A-Z0-9_]+)",\s*LocalesCategory::(\w+))re");
    const auto texts = ReadTexts("en");
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/src")) {
        if (entry.path().extension() != ".cpp") continue;
        const std::string source = ReadFile(entry.path().string()).value();
        for (std::sregex_iterator it(source.begin(), source.end(), pattern), end; it != end; ++it, ++count)
            EXPECT_TRUE(texts.contains(it->str(2) + "/" + it->str(1)))
                << entry.path() << ": " << it->str(1) << " is in no language";
    }
    // A pattern that no longer matches the way keys are written would otherwise pass unnoticed.
    EXPECT_GT(count, 0);
}

class TextsTest : public testing::Test {
protected:
    Engine engine{{.ResourcesFolder = BUILD_FOLDER "/resources", .Window = false}};

    static void Use(const std::string& language, std::string_view texts) {
        Localization::Use(language, LanguageSource::Read(texts, language));
    }
    // The language in use is static and outlives the fixture, so it is reset after each test,
    // failed ones included.
    void TearDown() override { Localization::Use("", nullptr); }
};

// A key without a text reads as the key itself, so a difference between the two proves that a text
// was found.
TEST_F(TextsTest, EveryKeyReadsAsATextBeforeAnyDownload) {
    ASSERT_FALSE(LocalizationKeys::All().empty());
    for (const LocalizationKey& key : LocalizationKeys::All())
        EXPECT_NE(std::string(key), key.Key());
}

TEST_F(TextsTest, FollowTheLanguage) {
    // BTN_PRIVACY stands in two categories with different texts, and PLAIN has no category in
    // front, which is how the Default one is looked up.
    Use("English", R"({"UI/BTN_PRIVACY": "Privacy", "PrivacyPolicy/BTN_PRIVACY": "Privacy policy",
                       "UI/TXT_LEVEL": "Level {0}", "UI/BTN_OK": "", "PLAIN": "plain"})");
    const std::string privacy = LocalizationKeys::UI::BTN_PRIVACY;
    EXPECT_EQ(privacy, "Privacy");
    EXPECT_EQ(std::string(LocalizationKeys::PrivacyPolicy::BTN_PRIVACY), "Privacy policy");
    EXPECT_EQ(LocalizationKeys::UI::TXT_LEVEL(7), "Level 7");
    EXPECT_EQ(StringExtensions::Localize("BTN_OK", LocalesCategory::UI), "BTN_OK") << "an empty text";
    EXPECT_EQ(StringExtensions::Localize("BTN_NOWHERE", LocalesCategory::UI), "BTN_NOWHERE") << "no text";
    EXPECT_EQ(StringExtensions::Localize("PLAIN", LocalesCategory::Default), "plain");

    // The second language replaces the first, and the same key reads differently from then on.
    Use("Russian", R"({"UI/TXT_LEVEL": "Уровень {0}"})");
    EXPECT_EQ(Localization::Language(), "Russian");
    EXPECT_EQ(LocalizationKeys::UI::TXT_LEVEL(7), "Уровень 7");
}

TEST(StringExtensions, ShortensNumbersAndNames) {
    // Numbers stay whole below 100'000 and are then cut, not rounded: 999'999 gives 999 K.
    // Millions are the largest unit.
    const std::pair<int, const char*> counts[] = {{99'999, "99999"},         {100'000, "100 K"},
                                                  {999'999, "999 K"},        {1'000'000, "1 M"},
                                                  {2'147'483'647, "2147 M"}, {-5, "-5"}};
    for (const auto& [count, text] : counts)
        EXPECT_EQ(StringExtensions::FormatCountString(count), text);
    // This form shortens from 1'000 on, puts no blank before the unit and cuts as well: 1'999
    // gives 1K.
    const std::pair<int, const char*> fromThousand[] = {
        {999, "999"}, {1'000, "1K"}, {1'999, "1K"}, {1'000'000, "1M"}};
    for (const auto& [count, text] : fromThousand)
        EXPECT_EQ(StringExtensions::FormatCountStringFromThousand(count), text);
    // What follows the last dot, with a capital first letter; nothing after the dot gives an empty
    // name.
    const std::pair<const char*, const char*> names[] = {
        {"a.b.level", "Level"}, {"level", "Level"}, {"a.", ""}, {"", ""}};
    for (const auto& [value, name] : names)
        EXPECT_EQ(StringExtensions::GetAnalyticsLastNameFromDot(value), name);
}

}  // namespace
}  // namespace game
