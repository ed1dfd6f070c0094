#pragma once

#include <string>
#include <vector>

#include "content/BaseAddressableManager.h"
#include "core/utils/Mapper.h"

namespace game {

// The languages that the game offers, by their English names. Loads the texts of the one in use.
class LocalesManager : public BaseAddressableManager {
public:
    void Initialize() override;
    void AddressablesLoaded(std::function<void()> next) override;

    const std::string& Current() const;
    std::vector<std::string> All() const { return _localizationMapper.Keys(); }
    // Any other language means English. Texts on the screen change when they are read again.
    void SetLanguage(const std::string& language) { UpdateSource(language); }

    bool IsLocalizationDownloaded = false;  // true as soon as any texts were loaded

private:
    void UpdateSource(std::string language);

    Mapper<std::string, std::string> _localizationMapper;  // to the names of the texts
};

}  // namespace game
