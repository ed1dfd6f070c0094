#include "content/Localization.h"

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"

namespace game {

std::shared_ptr<const LanguageSource> LanguageSource::Read(std::string_view bytes, const std::string&) {
    auto source = std::make_shared<LanguageSource>();
    const Json json = Json::Parse(bytes);
    for (const auto& [term, text] : json.Members()) {
        source->_texts.emplace(term, text.AsString());
    }
    return source;
}

const std::string* LanguageSource::Find(std::string_view term) const {
    const auto found = _texts.find(term);
    return found == _texts.end() ? nullptr : &found->second;
}

Localization::State& Localization::Current() {
    static State state;
    return state;
}

const std::string* Localization::Find(std::string_view term) {
    State& state = Current();
    if (!state.Source) {
        state.Source = Engine::Assets().Resource<LanguageSource>("Localizations/Lingofile_en");
        if (!state.Source) return nullptr;
    }
    return state.Source->Find(term);
}

void Localization::Use(std::string language, std::shared_ptr<const LanguageSource> source) {
    State& state = Current();
    state.Name = std::move(language);
    state.Source = std::move(source);
    state.Changed.Invoke();
}

}  // namespace game
