#pragma once

#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// The publisher's legal texts: the last that were loaded, or those that ship with the game.
class PrivacyPolicyAndTermsOfService {
public:
    // Nothing when there is no text at all.
    static std::optional<std::string> PrivacyPolicy();
    static std::optional<std::string> TermsAndConditions();

    static void LoadPrivacyPolicy();
    static void LoadTermsOfService();
    static void LoadLegal();
    // Forgets what was loaded in earlier runs.
    static void ClearCache();

    static engine::Event<const std::string&>& PrivacyPolicyLoaded();     // with the text
    static engine::Event<const std::string&>& PrivacyPolicyLoadError();  // with what went wrong
    static engine::Event<const std::string&>& TermsOfServiceLoaded();
    static engine::Event<const std::string&>& TermsOfServiceLoadError();
};

}  // namespace Ambercrest
