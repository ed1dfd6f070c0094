#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/render/Font.h"
#include "engine/scene/Component.h"

namespace KelvorinSDK {

// One sheet of texts in one language: a JSON file with a text for each key.
class LocalizationAsset {
public:
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const LocalizationAsset> Read(std::string_view bytes, const std::string& key);

    std::map<std::string, std::string, std::less<>> entries;
};

// From the file "Localization/Settings/LocalizationSettings": the sheets of texts that there are, and a font
// for languages that the game's own fonts don't suit.
struct LocalizationSettings {
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const LocalizationSettings> Read(std::string_view bytes, const std::string& key);

    std::vector<std::string> Sheets = {"support"};
    std::vector<std::string> LanguagesForFallback;  // their codes, in lower case
    std::vector<std::string> FontsForFallback;      // "Fonts/Text"
    std::string FallbackFont;
};

// The texts of the client, which has a language of its own: English until it is told another.
class Localization {
public:
    // Takes the code of any case, "en" or "pt_br". False when texts are missing in that language.
    static bool SetLanguage(std::string_view languageCode);
    static const std::string& GetLanguage();  // in lower case
    static bool IsLanguageAvailable(std::string_view languageCode);
    // With the code as it was given.
    static engine::Event<const std::string&>& LanguageChangedEvent();

    // As the file says, unless the game changes them before any window is shown.
    static LocalizationSettings& Settings();
    // Null when the font serves in the present language.
    static std::shared_ptr<const engine::Font> GetFallbackFont(
        const std::shared_ptr<const engine::Font>& font);

    static bool HasKey(std::string_view key, std::string_view sheet);
    // "#key#" when there is no such text.
    static std::string GetText(std::string_view key, std::string_view sheet);
};

// Writes a text into the label beside it whenever it is switched on:
//
//     "UiTextLocalizer": {"_localizationKey": "Support.FAQ", "_localizationSheet": "support", "_format":
//     "{0}:"}
class UiTextLocalizer : public engine::Component {
public:
    engine::Event<const std::string&> onTextUpdated;

    void Bind(engine::Binder& bind) override;
    void OnEnable() override;

private:
    std::string _localizationKey, _localizationSheet = "support", _format;
};

// Gives the label beside it the fallback font, whenever it is switched on in a language that needs it.
class UiTextFontFallback : public engine::Component {
public:
    void OnEnable() override;

private:
    std::shared_ptr<const engine::Font> _cachedFont;  // the label's own
};

}  // namespace KelvorinSDK
