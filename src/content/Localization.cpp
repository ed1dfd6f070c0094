/*
 * Holds the language in use and looks up its texts, in one state shared by the whole program. The
 * name is settled on the first question and the texts are loaded on the first lookup, unless Use
 * has set them before. A term is sought in the loaded source, then in the shipped file.
 */
#include "content/Localization.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/device/Device.h"
#include "engine/device/Language.h"
#include "engine/device/Preferences.h"

namespace game {

namespace {

constexpr std::string_view ChosenLanguage = "Language";  // among the preferences

std::string CodeOf(std::string_view language) {
    // A name that is not in the table gets "en", so a file name can be built from whatever the
    // preferences hold.
    const auto found = std::ranges::find(Languages(), language, &engine::Language::Name);
    return std::string(found != Languages().end() ? found->Code : "en");
}

std::string TextsOf(std::string_view language) {
    return "Localizations/Lingofile_" + CodeOf(language);
}

}  // namespace

std::shared_ptr<const LanguageSource> LanguageSource::Read(std::string_view bytes, const std::string&) {
    auto source = std::make_shared<LanguageSource>();
    const Json json = Json::Parse(bytes);
    for (const auto& [term, text] : json.Members()) {
        // Should a term come twice, emplace keeps the first text.
        source->_texts.emplace(term, text.AsString());
    }
    return source;
}

// The pointer is good as long as this source lives. The transparent hash spares a string for the
// lookup.
const std::string* LanguageSource::Find(std::string_view term) const {
    const auto found = _texts.find(term);
    return found == _texts.end() ? nullptr : &found->second;
}

Localization::State& Localization::Current() {
    static State state;
    return state;
}

const std::string& Localization::Language() {
    std::string& name = Current().Name;
    if (name.empty()) {
        const Device& device = Engine::Device();
        name = Engine::Preferences().GetString(
            ChosenLanguage, std::string(Languages()[size_t(FindLanguage(device.LanguageCode))].Name));
        // Checked once, as the name is then no longer empty. This fallback is not written to the
        // preferences.
        if (!Engine::Assets().Has<LanguageSource>(TextsOf(name))) name = "English";
    }
    return name;
}

std::string Localization::LanguageCode() {
    return CodeOf(Language());
}

const std::string* Localization::Find(std::string_view term) {
    State& state = Current();
    if (!state.Source) state.Source = Engine::Assets().Resource<LanguageSource>(TextsOf(Language()));
    if (const std::string* text = state.Source ? state.Source->Find(term) : nullptr) return text;
    // The downloaded texts may be those of another version, and lack this text.
    if (!state.Shipped) {
        const std::string file = TextsOf(Language()) + std::string(LanguageSource::Extension);
        // A missing file is read as "{}", which gives an empty source instead of null, so later
        // misses don't try the file again.
        state.Shipped = LanguageSource::Read(Engine::Assets().ReadShipped(file).value_or("{}"), file);
    }
    return state.Shipped->Find(term);
}

void Localization::Use(std::string language, std::shared_ptr<const LanguageSource> source) {
    State& state = Current();
    // Compared before Name is overwritten below. An empty name leaves the stored choice alone, and
    // Language() works it out anew.
    if (!language.empty() && language != Language()) {
        Engine::Preferences().SetString(ChosenLanguage, language);
    }
    state.Name = std::move(language);
    state.Source = std::move(source);
    // These were the old language's texts; the next miss reads the file of the new one.
    state.Shipped = nullptr;
    // Comes last, so that listeners who read their texts again get the new ones.
    state.Changed.Invoke();
}

}  // namespace game
