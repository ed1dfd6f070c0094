/*
 * Maps a language name to its text asset, loads that through the content loader and hands it to
 * Localization, which holds the language in use. The same path serves the start-up step and a
 * later change by the player.
 */
#include "content/LocalesManager.h"

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/Localization.h"

namespace game {

void LocalesManager::Initialize() {
    BaseAddressableManager::Initialize();
    _localizationMapper =
        Mapper<std::string, std::string>("None", {{"English", "Lingofile_en"}, {"Russian", "Lingofile_ru"}});
}

void LocalesManager::AddressablesLoaded(std::function<void()> next) {
    UpdateSource(Current());
    // Reached also when the asset was missing, since UpdateSource then just returns, and the queue
    // goes on.
    next();
}

const std::string& LocalesManager::Current() const {
    return Localization::Language();
}

void LocalesManager::UpdateSource(std::string language) {
    if (!_localizationMapper.Contains(language)) language = "English";
    auto source = AddressablesManager().Loader().LoadAssetSync<LanguageSource>(
        AddressablesPath::Localization(_localizationMapper[language]));
    // Returning here keeps the old language too, so name and texts stay a pair.
    if (!source) return;  // the texts that are there are better than none
    Localization::Use(std::move(language), std::move(source));
    IsLocalizationDownloaded = true;
}

}  // namespace game
