/*
 * Gathers the keys of the three groups in one constant table, by expanding their macro lists.
 */
#include "content/LocalizationKeys.h"

namespace game {

std::span<const LocalizationKey> LocalizationKeys::All() {
// Each macro ends in a comma, so the expanded lists follow one another without a separator.
#define UI_KEY(name) UI::name,
#define COLLECTIONS_KEY(name) Collections::name,
#define PRIVACY_KEY(name) PrivacyPolicy::name,
    static constexpr LocalizationKey keys[] = {LOCALIZATION_KEYS_UI(UI_KEY) UI::TXT_EVENT_TASKS_ENDED,
                                               LOCALIZATION_KEYS_COLLECTIONS(COLLECTIONS_KEY)
                                                   LOCALIZATION_KEYS_PRIVACYPOLICY(PRIVACY_KEY)};
#undef UI_KEY
#undef COLLECTIONS_KEY
#undef PRIVACY_KEY
    // The array is static, so the span stays valid.
    return keys;
}

}  // namespace game
