/*
 * Creates the four handlers and passes each to AddHandler; the members are references, so they
 * must be bound in the initializer list.
 */
#include "core/device/PlayerPrefsManager.h"

namespace game {

PlayerPrefsManager::PlayerPrefsManager()
    : _firstLaunch(AddHandler(std::make_unique<FirstLaunchPrefsHandler>())),
      _introVideo(AddHandler(std::make_unique<IntroVideoPrefsHandler>())),
      _privacyPolicy(AddHandler(std::make_unique<PrivacyPolicyPrefsHandler>())),
      _userOlderThirteen(AddHandler(std::make_unique<UserOlderThirteenPrefsHandler>())) {}

}  // namespace game
