/*
 * Looks texts up by key in JSON sheets, one file for each sheet and language, and writes them into
 * labels. A single manager, built on first use, holds the settings, the language and the loaded
 * sheets, and Localization's static methods work through it. A change of language replaces the
 * whole table before the event is raised. The two components ask only in OnEnable, so a label that
 * is already on keeps its text and font until it is switched on again.
 */
#include "sdk/support/lib/Localization.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Contains.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "sdk/support/lib/JsonFields.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

namespace {

using Asset = std::shared_ptr<const LocalizationAsset>;

// The sheet "support" in "en" has the key "Localization/localization_asset_support_en". The
// language must be in lower case already: nothing is converted here.
Asset Load(std::string_view sheet, std::string_view language) {
    return engine::Engine::Assets().Resource<LocalizationAsset>(
        engine::Format("Localization/localization_asset_{0}_{1}", sheet, language));
}

struct LocalizationManager {
    LocalizationSettings Settings;
    std::string LanguageCode;
    // A sheet that could not be loaded has no entry. std::less<> allows a search by string_view
    // without building a string.
    std::map<std::string, Asset, std::less<>> TextTable;  // by sheet

    LocalizationManager() {
        const auto settings = engine::Engine::Assets().Resource<LocalizationSettings>(
            "Localization/Settings/LocalizationSettings");
        if (settings) {
            Settings = *settings;
        } else {
            KelvorinDebug::LogError("LOCALIZATION", "Localization settings didn`t found!");
        }
        // Must come after the settings, whose sheets it loads. Without a settings file the default
        // sheet "support" is still tried.
        UpdateLanguage("en");
    }

    bool UpdateLanguage(std::string_view language) {
        LanguageCode = engine::ToLower(language);
        TextTable.clear();
        if (Settings.Sheets.empty()) return false;
        // Stops at the first sheet that is missing: of a, b and c without b, only a gets into the
        // table and c is not tried. The former language is gone by then, so false does not mean
        // that nothing changed.
        return std::ranges::all_of(Settings.Sheets, [&](const std::string& sheet) {
            const Asset asset = Load(sheet, LanguageCode);
            if (asset) TextTable.emplace(sheet, asset);
            return asset != nullptr;
        });
    }

    // The pointer leads into an asset that the table holds, so use it before the next
    // UpdateLanguage clears the table.
    const std::string* Find(std::string_view key, std::string_view sheet) const {
        const auto table = TextTable.find(sheet);
        if (table == TextTable.end()) return nullptr;
        const auto entry = table->second->entries.find(key);
        return entry == table->second->entries.end() ? nullptr : &entry->second;
    }
};

LocalizationManager& Manager() {
    static LocalizationManager manager;
    return manager;
}

}  // namespace

std::shared_ptr<const LocalizationAsset> LocalizationAsset::Read(std::string_view bytes, const std::string&) {
    const auto asset = std::make_shared<LocalizationAsset>();
    const engine::Json json = engine::Json::Parse(bytes);
    for (const auto& [key, text] : json.Members())
        asset->entries.emplace(key, text.AsString());
    return asset;
}

std::shared_ptr<const LocalizationSettings> LocalizationSettings::Read(std::string_view bytes,
                                                                       const std::string&) {
    const auto settings = std::make_shared<LocalizationSettings>();
    const engine::Json json = engine::Json::Parse(bytes);
    const JsonFields fields(json);
    fields("sheets", settings->Sheets)("languagesForFallback", settings->LanguagesForFallback);
    fields("fontsForFallback", settings->FontsForFallback)("fallbackFont", settings->FallbackFont);
    return settings;
}

bool Localization::SetLanguage(std::string_view languageCode) {
    const bool isComplete = Manager().UpdateLanguage(languageCode);
    // Comes after the update, so a listener that asks for a text gets the new language. It is
    // raised for an incomplete language too.
    LanguageChangedEvent().Invoke(std::string(languageCode));
    return isComplete;
}

const std::string& Localization::GetLanguage() {
    return Manager().LanguageCode;
}

bool Localization::IsLanguageAvailable(std::string_view languageCode) {
    const std::string code = engine::ToLower(languageCode);
    // Loads the sheets only to see whether they exist; the present language and its table stay as
    // they are.
    return std::ranges::all_of(Settings().Sheets,
                               [&](const std::string& sheet) { return Load(sheet, code) != nullptr; });
}

engine::Event<const std::string&>& Localization::LanguageChangedEvent() {
    static engine::Event<const std::string&> event;
    return event;
}

LocalizationSettings& Localization::Settings() {
    return Manager().Settings;
}

std::shared_ptr<const engine::Font> Localization::GetFallbackFont(
    const std::shared_ptr<const engine::Font>& font) {
    const LocalizationSettings& settings = Settings();
    const auto load = [](const std::string& key) {
        return engine::Engine::Assets().Resource<engine::Font>(key);
    };
    // The language is checked first, so in a language that needs no fallback none of the listed
    // fonts is loaded. The list holds keys, which `load` turns into fonts to compare with the
    // given one.
    const bool isNeeded = engine::Contains(settings.LanguagesForFallback, GetLanguage()) &&
                          engine::Contains(settings.FontsForFallback, font, load);
    return isNeeded ? load(settings.FallbackFont) : nullptr;
}

bool Localization::HasKey(std::string_view key, std::string_view sheet) {
    return Manager().Find(key, sheet) != nullptr;
}

std::string Localization::GetText(std::string_view key, std::string_view sheet) {
    const std::string* text = Manager().Find(key, sheet);
    return text ? *text : engine::Format("#{0}#", key);
}

void UiTextLocalizer::Bind(engine::Binder& bind) {
    bind("_localizationKey", _localizationKey)("_localizationSheet", _localizationSheet)("_format", _format);
}

void UiTextLocalizer::OnEnable() {
    // Without a key the label keeps the text it has, and no event is raised.
    if (_localizationKey.empty()) return;
    std::string text = Localization::GetText(_localizationKey, _localizationSheet);
    // The format "{0}:" makes "FAQ:" of "FAQ".
    if (!_format.empty()) text = engine::Format(_format, text);
    // The label may be absent: listeners of the event still get the text.
    if (auto* label = Object().Get<engine::Label>()) label->SetText(text);
    onTextUpdated.Invoke(text);
}

void UiTextFontFallback::OnEnable() {
    auto* label = Object().Get<engine::Label>();
    if (!label) return;
    engine::TextStyle style = label->Style();
    // Taken only once. Later the label may already wear the fallback, and taking that for its own
    // font would leave no way back when the language changes.
    if (!_cachedFont) _cachedFont = style.Font;
    const auto fallback = Localization::GetFallbackFont(_cachedFont);
    style.Font = fallback ? fallback : _cachedFont;
    label->SetStyle(style);
}

}  // namespace KelvorinSDK
