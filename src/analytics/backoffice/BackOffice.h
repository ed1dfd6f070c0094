#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "analytics/backoffice/BackOfficeLibrary.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game {

class CustomParams;
struct LevelAttemptInfo;

enum class AndroidStore { NotSpecified = 0, GooglePlay = 1, AmazonAppStore = 2 };

// The way to the studio's back office. It outlives restarts of the game. Before InitSDK nothing gets there:
// what is sent is dropped, with a line in the console.
// Operations that this game doesn't call belong to the library's interface.
class BackOffice : public Component {
public:
    static constexpr const char* SDKVersion = "2.4.5";
    static constexpr uint8_t GetPlatformId() { return 1; }  // Android

    static bool IsInitialized();
    static void SetLogEnable(bool enabled);
    static void InitSDK();
    // The back office has started, or has failed to.
    static Event<bool>& Initialized();
    // Called by the library when it has started ("true") or has failed to.
    static void ReceiveInitialize(std::string_view success);

    static void AppOpen(const std::string& appId, const std::string& gameUserId, bool upgradeUser = false,
                        const std::string& previousToken = {});
    // For the application that the settings name.
    static void AppOpenWithSettings(const std::string& gameUserId, const std::string& previousToken,
                                    bool upgradeUser);
    // Where the game was bought; to be told before all else.
    static void SetStore(AndroidStore store);
    static void SendEvent(std::string_view name, const CustomParams& params);
    static void SendEvent(std::string_view name);  // without values
    // The trigger is what led the player to buy, its source where that was: texts, or null if unknown.
    static void Purchase(double price, const std::string& currency, const std::string& productId,
                         const std::string& transactionId, const Json& triggerId = {},
                         const Json& triggerSourceId = {});
    static void LevelAttempt(const LevelAttemptInfo& info);
    static void SetAbInfo(int ab, int abGroup);

    static void SetGameUserId(const std::string& id);
    static void SetTrackerId(const std::string& id);
    static void SetFacebookId(const std::string& id);
    static void SetFacebookToken(const std::string& token);
    static void SetLanguageInGame(const std::string& language);
    static void SetPushToken(const std::string& token);
    static void SetReferrer(const std::string& referrer);
    static void SetKelvorinId(int64_t id, const std::string& currentToken);
    static std::string InstallUID();

    struct DeviceInfo {
        std::string DeviceId, Locale, Adid;
    };
    static std::optional<DeviceInfo> GetDeviceInfo();

    // Its own help pages.
    static void InitFAQ();
    static void ShowFAQ();
    static void ShowCreateTicket();

    static BackOfficeLibrary& Library() { return *Instance()._library; }

    void OnCreate() override;

private:
    static BackOffice& Instance();
    // Passes the call on if the library is in use; otherwise complains in the name of the asker.
    static bool Call(std::string_view asker, std::string_view purpose, std::string_view operation,
                     const Json::Array& arguments);

    std::unique_ptr<BackOfficeLibrary> _library;
    bool _isBound = false;
    bool _isInitedFAQ = false;
    AndroidStore _store = AndroidStore::GooglePlay;
    Event<bool> _initialized;
};

}  // namespace game
