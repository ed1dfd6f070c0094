/*
 * Checks and masks player text against a word list read from a text asset. Both text methods first
 * call LoadCensureAsset, whose callback fills _badWordsList, and then work with whatever the list
 * holds at that moment. While it is empty, IsCorrect answers true and CheckCensure returns its
 * text unchanged.
 */
#include "profile/CensureManager.h"

#include <algorithm>

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/Localization.h"
#include "engine/base/Text.h"

namespace game {
namespace {

// A word or phrase to each line.
struct WordList {
    static constexpr std::string_view Extension = ".txt";
    static std::shared_ptr<const WordList> Read(std::string_view bytes, const std::string&) {
        auto list = std::make_shared<WordList>();
        for (size_t start = 0; start < bytes.size();) {
            // After the last line break find_first_of gives npos, which min cuts to the size. In
            // "a\r\nb" the \n at 2 yields an empty piece, which is skipped, and b follows at 3.
            const size_t end = std::min(bytes.find_first_of("\r\n", start), bytes.size());
            if (end > start) list->Words.emplace_back(bytes.substr(start, end - start));
            start = end + 1;
        }
        return list;
    }

    std::vector<std::string> Words;
};

}  // namespace

void CensureManager::AddressablesLoaded(std::function<void()> next) {
    LoadCensureAsset();
    next();
}

void CensureManager::LoadCensureAsset() {
    // Only a filled list ends the attempts: after a missing asset or a null result, the next call
    // tries again.
    if (!_badWordsList.empty()) return;
    const std::string key = AddressablesPath::CensureLabel(ToUpper(Localization::LanguageCode()));
    if (!AddressablesManager().Loader().AddressableResourceExists<WordList>(key)) return;
    AddressablesManager().Loader().LoadAssetAsync<WordList>(
        key, whileAlive(this, [this](const std::shared_ptr<const WordList>& list) {
            if (list) _badWordsList = list->Words;
        }));
}

bool CensureManager::IsCorrect(const std::string& text) {
    LoadCensureAsset();
    return std::ranges::none_of(
        _badWordsList, [&](const std::string& word) { return FindIgnoringCase(text, word).has_value(); });
}

std::string CensureManager::CheckCensure(std::string text) {
    LoadCensureAsset();
    for (const std::string& word : _badWordsList) {
        const std::string stars(CountCharacters(word), '*');
        // The search goes on behind the stars, at an offset in the changed text: a match at 2 that
        // became four stars resumes at 6.
        for (auto found = FindIgnoringCase(text, word); found;
             found = FindIgnoringCase(text, word, found->Offset + stars.size()))
            text.replace(found->Offset, found->Length, stars);
    }
    return text;
}

}  // namespace game
