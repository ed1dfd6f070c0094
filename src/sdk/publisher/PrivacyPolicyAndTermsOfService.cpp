/*
 * Serves two legal texts, each a LegalText in the resident State that the public methods delegate
 * to. Get answers at once from what is at hand, while Load fetches the publisher's copy and
 * reports through the Loaded or LoadError event. A loaded text replaces the one in memory and goes
 * to the preferences, from which a later run can read it without a request.
 */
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

// The first text that isn't empty wins: memory, then the preference, then the shipped file. The
// result stays in Text, so the next call stops at the first step.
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
            // Memory and preferences are brought up to date before Loaded is raised, so a listener
            // that calls Get receives the new text.
            Text = answer;
            Engine::Preferences().SetString(Resource, answer);
            Engine::Preferences().Save();
            Loaded.Invoke(answer);
        })
        .OnFalse([this](const RequestError& error) {
            // Text isn't touched on failure; Get goes on answering with what it had.
            Console::Log(Title + " load error: " + error.Message);
            LoadError.Invoke(error.Message);
        });
}

struct State : Tracked {
    LegalText Privacy{"Privacy Policy", "privacy.txt", "xgprivacy"};
    LegalText Terms{"Terms of Service", "terms.txt", "xgterms"};
};

LegalText& Privacy() {
    return Engine::Resident<State>().Privacy;
}
LegalText& Terms() {
    return Engine::Resident<State>().Terms;
}

}  // namespace

std::optional<std::string> PrivacyPolicyAndTermsOfService::PrivacyPolicy() {
    return Privacy().Get();
}
std::optional<std::string> PrivacyPolicyAndTermsOfService::TermsAndConditions() {
    return Terms().Get();
}

void PrivacyPolicyAndTermsOfService::LoadPrivacyPolicy() {
    Privacy().Load();
}
void PrivacyPolicyAndTermsOfService::LoadTermsOfService() {
    Terms().Load();
}
void PrivacyPolicyAndTermsOfService::LoadLegal() {
    LoadPrivacyPolicy();
    LoadTermsOfService();
}

// An empty preference counts as none in Get, so writing one is enough to forget. Text in memory
// stays until a load succeeds.
void PrivacyPolicyAndTermsOfService::ClearCache() {
    Engine::Preferences().SetString(Privacy().Resource, "");
    Engine::Preferences().SetString(Terms().Resource, "");
    Engine::Preferences().Save();
}

engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::PrivacyPolicyLoaded() {
    return Privacy().Loaded;
}
engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::PrivacyPolicyLoadError() {
    return Privacy().LoadError;
}
engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::TermsOfServiceLoaded() {
    return Terms().Loaded;
}
engine::Event<const std::string&>& PrivacyPolicyAndTermsOfService::TermsOfServiceLoadError() {
    return Terms().LoadError;
}

}  // namespace Ambercrest
