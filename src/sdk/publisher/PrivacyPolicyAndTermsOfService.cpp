#include "sdk/publisher/PrivacyPolicyAndTermsOfService.h"

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/device/Preferences.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/RESTRequest.h"

namespace Ambercrest {
namespace {

struct LegalText {
    const std::string Title;
    const std::string File;      // at the publisher's
    const std::string Resource;  // of the game, and the preference that keeps what was loaded

    std::string Text;  // once it is known
    engine::Event<const std::string&> Loaded;
    engine::Event<const std::string&> LoadError;

    std::optional<std::string> Get();
    void Load();
};

std::optional<std::string> LegalText::Get() {
    if (Text.empty()) Text = Engine::Preferences().GetString(Resource);
    if (Text.empty()) Text = Engine::Assets().ReadFile(Resource + ".txt").value_or("");
    if (!Text.empty()) return Text;
    Console::Log("Cached version of " + Title + " was not found.");
    return std::nullopt;
}

void LegalText::Load() {
    RESTRequest::Get(Config::Host("legal") + "/" + File)
        .OnTrue([this](const std::string& answer) {
            Text = answer;
            Engine::Preferences().SetString(Resource, answer);
            Engine::Preferences().Save();
            Loaded.Invoke(answer);
        })
        .OnFalse([this](const RequestError& error) {
            Console::Log(Title + " load error: " + error.Message);
            LoadError.Invoke(error.Message);
        });
}

struct State : Tracked {
    LegalText Privacy{"Privacy Policy", "privacy.txt", "xgprivacy"};
    LegalText Terms{"Terms of Service", "terms.txt", "xgterms"};
};

LegalText& privacy() {
    return Engine::Resident<State>().Privacy;
}
LegalText& terms() {
    return Engine::Resident<State>().Terms;
}

}  // namespace

std::optional<std::string> PrivacyPolicyAndTermsOfService::PrivacyPolicy() {
    return privacy().Get();
}
std::optional<std::string> PrivacyPolicyAndTermsOfService::TermsAndConditions() {
    return terms().Get();
}

void PrivacyPolicyAndTermsOfService::LoadPrivacyPolicy() {
    privacy().Load();
}
void PrivacyPolicyAndTermsOfService::LoadTermsOfService() {
    terms().Load();
}
void PrivacyPolicyAndTermsOfService::LoadLegal() {
    LoadPrivacyPolicy();
    LoadTermsOfService();
}

void PrivacyPolicyAndTermsOfService::ClearCache() {
    Engine::Preferences().SetString(privacy().Resource, "");
    Engine::Preferences().SetString(terms().Resource, "");
    Engine::Preferences().Save();
}

engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::PrivacyPolicyLoaded() {
    return privacy().Loaded;
}
engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::PrivacyPolicyLoadError() {
    return privacy().LoadError;
}
engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::TermsOfServiceLoaded() {
    return terms().Loaded;
}
engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::TermsOfServiceLoadError() {
    return terms().LoadError;
}

}  // namespace Ambercrest
