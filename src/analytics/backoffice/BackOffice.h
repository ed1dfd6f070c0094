#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "analytics/backoffice/BackOfficeLibrary.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game {

class CustomParams;

// The way to the studio's back office. It outlives restarts of the game. Before InitSDK nothing gets there:
// what is sent is dropped, with a line in the console.
class BackOffice : public Component {
public:
    static constexpr const char* SDKVersion = "2.4.5";

    static bool IsInitialized();
    static void SetLogEnable(bool enabled);
    static void InitSDK();
    // The back office has started, or has failed to.
    static Event<bool>& Initialized();
    // What the library itself says.
    static void ReceiveInitialize(std::string_view success);

    static void AppOpen(const std::string& appId, const std::string& gameUserId, bool upgradeUser = false);
    static void SendEvent(std::string_view name, const CustomParams& params);
    static void Purchase(double price, const std::string& currency, const std::string& productId,
                         const std::string& transactionId);
    static void SetAbInfo(int ab, int abGroup);

    static void SetGameUserId(const std::string& id);
    static void SetTrackerId(const std::string& id);
    static std::string InstallUID();

    // Its own help pages.
    static void InitFAQ();
    static void ShowFAQ();
    static void ShowCreateTicket();

    static BackOfficeLibrary& Library() { return *Instance()._library; }

    void OnCreate() override;

private:
    static BackOffice& Instance();
    // Passes the call on if the library is in use; otherwise complains in the name of who has asked.
    static bool Call(std::string_view asker, std::string_view purpose, std::string_view operation,
                     const Json::Array& arguments);

    std::unique_ptr<BackOfficeLibrary> _library;
    bool _isBound = false;
    bool _isInitedFAQ = false;
    Event<bool> _initialized;
};

}  // namespace game
