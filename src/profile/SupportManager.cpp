/*
 * Starts the support client once the player has an auth token, and keeps its account, language and
 * open state in step with the game. Initialize either calls InitializeSupport at once or leaves
 * that to OnAuthComplete. InitializeSupport hands the library its bridge and addresses, then
 * listens to the overlay and to changes of the language. ShowFaq uses the client if it was started
 * and a web page otherwise.
 */
#include "profile/SupportManager.h"

#include "content/Localization.h"
#include "core/Settings.h"
#include "core/device/AppUtils.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Frame.h"
#include "profile/UserManager.h"
#include "sdk/support/Support.h"
#include "sdk/support/lib/EventBase.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"

namespace game {

using KelvorinSDK::Support;

namespace {

// Both ids are taken by value and moved into the bridge, so they must be logged before that.
KelvorinSDK::SupportBridge MakeSupportBridge(std::string userId, std::string deviceId) {
    MVC::Log::Info(Channel::Support, "SupportBridge: userId: {0} deviceId: {1}", userId, deviceId);
    const Device& device = Engine::Device();
    const std::string& platform = device.Platform;
    KelvorinSDK::SupportBridge bridge;
    // Engine "X" 1.0 with application 2.3 on "Android 14" gives "X/1.0 Version/2.3 Android 14".
    bridge.UserAgent = device.EngineName + "/" + device.EngineVersion + " Version/" +
                       device.ApplicationVersion + " " + device.OperatingSystem;
    bridge.AppId = Settings::Text("support/appId");
    bridge.UID = std::move(userId);
    bridge.InitMode = KelvorinSDK::SupportInitMode::UID;
    bridge.DeviceModel = device.Model;
    // The names are compared exactly, and a platform other than these three gives 0.
    bridge.OsPlatform = platform == "Android" ? 1 : platform == "iOS" ? 2 : platform == "Windows" ? 5 : 0;
    bridge.DeviceId = std::move(deviceId);
    return bridge;
}

}  // namespace

void SupportManager::Initialize() {
    BaseManager::Initialize();
    // The library logs letters and the device's id, and players' logs are sent in.
    KelvorinSDK::KelvorinDefaultLogger::isProduction = Defines::PRODUCTION;
    // An empty Guid means that there is no account yet.
    if (UserManager().AuthToken() != Guid()) {
        InitializeSupport();
    } else {
        UserManager().OnAuthComplete().Add(on<&SupportManager::InitializeSupport>(this));
    }
}

void SupportManager::InitializeSupport() {
    // OnAuthComplete also follows a login that failed. Then the next one is waited for.
    if (UserManager().AuthToken() == Guid()) {
        // OnAuthComplete calls a listener once, so this one has to add itself again.
        UserManager().OnAuthComplete().Add(on<&SupportManager::InitializeSupport>(this));
        return;
    }
    if (Settings::Text("support/api").empty()) return;  // there is only the page with the common questions
    const std::string userId = UserManager().UserId().ToString();
    Support::Init(MakeSupportBridge(userId, AppUtils::GetUniqueDeviceID()),
                  {.Api = Settings::Text("support/api"),
                   .Attachments = Settings::Text("support/attachments"),
                   .Emoji = Settings::Text("support/emoji")});
    KelvorinSDK::EventBase::UpdateAccount(userId);
    KelvorinSDK::SupportService& service = *Support::Service();
    service.SupportOverlayOpenEvent.Add(on<&SupportManager::OnOpen>(this));
    service.SupportOverlayCloseEvent.Add(on<&SupportManager::OnClose>(this));
    Localization::CHANGED().Add(on<&SupportManager::SetLanguage>(this));
    // Sets the current language without waiting for a change, and before InitFaq, so that the
    // questions are set up with the language already known.
    SetLanguage();
    Support::InitFaq();
}

void SupportManager::SetLanguage() {
    KelvorinSDK::Localization::SetLanguage(Localization::LanguageCode());
}

void SupportManager::ShowFaq() {
    // Not started covers a player without a token as well as a configuration without
    // "support/api".
    if (Support::IsInited()) {
        Support::ShowFaq();
    } else {
        Engine::Device().OpenAddress(Settings::Text("links/faq"));
    }
}

// The back key that has closed the support client is still down in this frame, and would reach the game, too.
void SupportManager::OnClose() {
    // IsOpen is asked when the posted call runs, instead of storing false. If the client was
    // opened again in the meantime, _isOpen stays true.
    Engine::Frame().Post(whileAlive(this, [this] { _isOpen = Support::IsOpen(); }));
}

void SupportManager::OnDispose() {
    Support::Dispose();
    // How far the start got decides which of these two listeners was added, so both are removed in
    // either case.
    UserManager().OnAuthComplete().Remove(on<&SupportManager::InitializeSupport>(this));
    Localization::CHANGED().Remove(on<&SupportManager::SetLanguage>(this));
}

}  // namespace game
