#pragma once

#include <string>
#include <vector>

#include "content/BaseAddressableManager.h"

namespace game {

// Keeps bad words out of names. There is a list for each language; until it is there, every word is fine.
class CensureManager : public BaseAddressableManager {
public:
    void AddressablesLoaded(std::function<void()> next) override;
    // Once; a change of language makes no difference until the next start.
    void LoadCensureAsset();

    // Whether there is none, be it within another word and however it is written.
    bool IsCorrect(const std::string& text);
    // The same text with a star for each of their letters.
    std::string CheckCensure(std::string text);

private:
    std::vector<std::string> _badWordsList;
};

}  // namespace game
