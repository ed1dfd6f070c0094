#pragma once

#include "core/device/PrefsHandlers.h"
#include "core/managers/BaseManager.h"

namespace game {

// The player's answers that belong to the device, not to the progress: they are in no save file and never
// sent to the server.
class PlayerPrefsManager : public BaseManager {
public:
    PlayerPrefsManager();

    FirstLaunchPrefsHandler& FirstLaunch() const { return _firstLaunch; }
    IntroVideoPrefsHandler& IntroVideo() const { return _introVideo; }
    PrivacyPolicyPrefsHandler& PrivacyPolicy() const { return _privacyPolicy; }
    UserOlderThirteenPrefsHandler& UserOlderThirteen() const { return _userOlderThirteen; }

    // For another player, or a reset of the progress. What was agreed to stays.
    void ClearAll() {
        _firstLaunch.Clear();
        _introVideo.Clear();
    }

private:
    FirstLaunchPrefsHandler& _firstLaunch;
    IntroVideoPrefsHandler& _introVideo;
    PrivacyPolicyPrefsHandler& _privacyPolicy;
    UserOlderThirteenPrefsHandler& _userOlderThirteen;
};

}  // namespace game
