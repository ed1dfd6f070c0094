#pragma once

#include <string>
#include <vector>

#include "content/BaseAddressableManager.h"

namespace game {

// Keeps bad words out of names. There is a list for each language; until it is there, every word is fine.
class CensureManager : public BaseAddressableManager {
public:
    void AddressablesLoaded(std::function<void()> next) override;
    // Loads the words of the player's language, once: another language counts from the next start.
    void LoadCensureAsset();

    // Whether the text has no bad word, not even within another one. Capitals make no difference.
    bool IsCorrect(const std::string& text);
    // The text with a star for each letter of its bad words.
    std::string CheckCensure(std::string text);

private:
    std::vector<std::string> _badWordsList;
};

}  // namespace game
