/*
 * Puts static methods in front of one back office library, held by a scene object that survives
 * scene loads. AppOpen or InitSDK marks the library as bound; until then events, ids and support
 * pages are refused with a log line and are not kept for later. The store must be chosen before
 * that, and InitFAQ must succeed before the support pages open. The library's answer to the start
 * comes in through ReceiveInitialize and goes out as the Initialized event.
 */
#include "analytics/backoffice/BackOffice.h"

#include "analytics/backoffice/KelvorinSettings.h"
#include "analytics/backoffice/LevelAttemptInfo.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"

namespace game {
namespace {

constexpr std::string_view Sending = "before sending an event";

Ref<BackOffice> instance;

}  // namespace

BackOffice& BackOffice::Instance() {
    // The result isn't assigned here because OnCreate sets instance itself. An object placed in a
    // scene thus becomes the instance in the same way.
    if (!instance) Engine::Scenes().AddObject("BackOffice").Add<BackOffice>();
    return *instance;
}

void BackOffice::OnCreate() {
    // A second component removes its own object and returns before it creates a library, so the
    // first one and its state stay in use.
    if (instance) {
        Console::Log("[BackOffice][Awake] Warning! Duplicate object for BackOffice!");
        Object().Destroy();
        return;
    }
    instance = this;
    Object().SurviveSceneLoads();
    _library = BackOfficeLibrary::Create();
}

// The gate for calls that need a bound library. The asker and purpose serve only the log: a
// purchase made too early gives "[BackOffice][Purchase] Error: before sending an event, you need
// to call the method "AppOpen"". The result tells whether the call was passed on, not whether the
// library succeeded, and what the library returns is dropped.
bool BackOffice::Call(std::string_view asker, std::string_view purpose, std::string_view operation,
                      const Json::Array& arguments) {
    if (Instance()._isBound) {
        Instance()._library->Call(operation, arguments);
        return true;
    }
    Console::Log(
        Format("[BackOffice][{0}] Error: {1}, you need to call the method \"AppOpen\"", asker, purpose));
    return false;
}

bool BackOffice::IsInitialized() {
    // Goes to the library directly, past the gate in Call, so it can be asked before AppOpen.
    return Instance()._library->Call("isInitialized", {}).AsBool();
}

void BackOffice::SetLogEnable(bool enabled) {
    Instance()._library->Call("setLogEnable", {enabled});
}

void BackOffice::InitSDK() {
    // This opens the gate just as AppOpen does, and from here on SetStore is refused as well.
    Instance()._isBound = true;
    Instance()._library->Call("initSDK", {});
}

Event<bool>& BackOffice::Initialized() {
    return Instance()._initialized;
}

void BackOffice::ReceiveInitialize(std::string_view success) {
    Console::Log("[BackOffice][receiveInitialize]");
    // The answer arrives as text. Case doesn't matter, so "True" counts as success, and anything
    // other than "true" counts as failure.
    guarded("[BackOffice][receiveInitialize]",
            [&] { Instance()._initialized.Invoke(ToLower(success) == "true"); });
}

void BackOffice::AppOpen(const std::string& appId, const std::string& gameUserId, bool upgradeUser,
                         const std::string& previousToken) {
    const Device& device = Engine::Device();
    Instance()._isBound = true;
    // The order of the arguments is fixed by the library's operation and differs from that of this
    // method. The store travels only with this call, and an empty previous token is passed as
    // null.
    Instance()._library->Call(
        "appOpen",
        {appId, gameUserId, device.GraphicsVendor + " " + device.GraphicsName, int(Instance()._store),
         previousToken.empty() ? Json() : Json(previousToken), upgradeUser});
}

void BackOffice::AppOpenWithSettings(const std::string& gameUserId, const std::string& previousToken,
                                     bool upgradeUser) {
    const KelvorinSettings settings = KelvorinSettings::Instance();
    std::string appId = settings.StringApplicationId;
    // Outside production the id gets the ending "QA" unless it has it already: "game" becomes
    // "gameQA", and "gameQA" stays as it is.
    if (!settings.IsProduction && !appId.ends_with("QA")) appId += "QA";
    AppOpen(appId, gameUserId, upgradeUser, previousToken);
}

void BackOffice::SetStore(AndroidStore store) {
    // A store set after binding would no longer reach the library, so it is refused and the
    // earlier choice stays.
    if (Instance()._isBound) {
        Console::Log("[BackOffice][Store] Error: The library is already initialized.");
    } else {
        Instance()._store = store;
    }
}

void BackOffice::SendEvent(std::string_view name, const CustomParams& params) {
    // The parameters are split by type into three maps, in the order doubles, longs, strings. The
    // overload without parameters passes null for each of the three.
    Call("SendEvent", Sending, "sendEvent", {name, params.DoubleMap(), params.LongMap(), params.StringMap()});
}

void BackOffice::SendEvent(std::string_view name) {
    Call("SendEvent", Sending, "sendEvent", {name, Json(), Json(), Json()});
}

void BackOffice::Purchase(double price, const std::string& currency, const std::string& productId,
                          const std::string& transactionId, const Json& triggerId,
                          const Json& triggerSourceId) {
    Call("Purchase", Sending, "purchase",
         {price, currency, productId, transactionId, triggerId, triggerSourceId});
}

void BackOffice::LevelAttempt(const LevelAttemptInfo& info) {
    // An attempt is an ordinary event with a fixed name, so it meets the same gate as other
    // events.
    SendEvent("EventsLevelAttempts", info.ToCustomParams());
}

void BackOffice::SetAbInfo(int ab, int abGroup) {
    Call("SetAbInfo", Sending, "setAbInfo", {ab, abGroup});
}

void BackOffice::SetGameUserId(const std::string& id) {
    Call("GameUserId", Sending, "setGameUserId", {id});
}

void BackOffice::SetTrackerId(const std::string& id) {
    Call("TrackerId", Sending, "setTrackerId", {id});
}

void BackOffice::SetFacebookId(const std::string& id) {
    Call("FacebookId", "before set facebook id", "setFacebookId", {id});
}

void BackOffice::SetFacebookToken(const std::string& token) {
    Call("FacebookToken", "before set facebook token", "setFacebookToken", {token});
}

void BackOffice::SetLanguageInGame(const std::string& language) {
    Call("LanguageInGame", "before set language in game", "setLanguageInGame", {language});
}

void BackOffice::SetPushToken(const std::string& token) {
    Call("PushToken", Sending, "setPushToken", {token});
}

void BackOffice::SetReferrer(const std::string& referrer) {
    Call("Referrer", Sending, "setReferrer", {referrer});
}

void BackOffice::SetKelvorinId(int64_t id, const std::string& currentToken) {
    Call("SetKelvorinId", Sending, "setKelvorinId", {id, currentToken});
}

std::optional<BackOffice::DeviceInfo> BackOffice::GetDeviceInfo() {
    // If the call or the parsing throws a standard exception, the caller gets no value instead of
    // the exception, so the result must be checked before use. An unbound library isn't asked at
    // all.
    try {
        const std::string text =
            Instance()._isBound ? Instance()._library->Call("getDeviceInfo", {}).AsString() : "";
        const Json info = Json::Parse(text);
        return DeviceInfo{info["DeviceId"].AsString(), info["Locale"].AsString(), info["Adid"].AsString()};
    } catch (const std::exception&) {
        Console::Log("Error get deviceInfo");
        return std::nullopt;
    }
}

std::string BackOffice::InstallUID() {
    // Also bypasses the gate, so the id can be asked for before the library is bound.
    return Instance()._library->Call("getInstallUID", {}).AsString();
}

void BackOffice::InitFAQ() {
    // The flag is set only if the call got through. An InitFAQ that came before AppOpen therefore
    // has to be repeated, or ShowFAQ and ShowCreateTicket will go on refusing.
    if (Call("InitFAQ", "before init support", "initSupport", {})) Instance()._isInitedFAQ = true;
}

void BackOffice::ShowFAQ() {
    if (Instance()._isInitedFAQ) {
        Call("ShowFAQ", "before show FAQ", "showFAQ", {});
    } else {
        Console::Log("[BackOffice][ShowFAQ] Error: before show FAQ, you need to call the method \"InitFAQ\"");
    }
}

void BackOffice::ShowCreateTicket() {
    if (Instance()._isInitedFAQ) {
        Call("ShowCreateTicket", "before show Create Ticket page", "showCreateTicket", {});
    } else {
        Console::Log("[BackOffice][ShowCreateTicket] Error: InitFAQ must be called first");
    }
}

}  // namespace game
