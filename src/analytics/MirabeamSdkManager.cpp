/*
 * Connects the game's managers to the marketing service. One handler starts the service, passes
 * its events on and gives it the user id; the other turns levels, locations, quests, purchases and
 * gems into states, events and attributes. Both reach the service through
 * MirabeamSdkInitialize::Instance(), which creates it if need be, and the service outlives the
 * handlers.
 */
#include "analytics/MirabeamSdkManager.h"

#include <charconv>
#include <optional>

#include "analytics/MirabeamSdkInitialize.h"
#include "engine/base/Text.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/PayerStatusManager.h"

namespace game {
namespace {

MarketingService& Service() {
    return MirabeamSdkInitialize::Instance().Service();
}

// "Location_01_quest_0005" is 1.0005.
std::optional<double> QuestNumber(std::string text) {
    // The steps for "Location_01_quest_0005" are "01_quest_0005", "01.quest_0005", "01.quest0005"
    // and "01.0005". The order matters: the first underscore must become the point before the
    // others are removed. The leading zeros keep quests apart, as 0005 gives 1.0005 and 0050 gives
    // 1.005.
    text = ReplaceAll(text, "Location_", "");
    if (const size_t first = text.find('_'); first != std::string::npos) text[first] = '.';
    text = ReplaceAll(text, "_", "");
    text = ReplaceAll(text, "quest", "");
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number. An id with other letters left in it gives nothing, rather
    // than the number it happens to begin with.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace

void MirabeamSdkManager::InitializeHandlers() {
    _initializeHandler = &AddHandler(std::make_unique<MirabeamSdkInitializeHandler>());
    _trackHandler = &AddHandler(std::make_unique<MirabeamSdkTrackHandler>());
}

bool MirabeamSdkInitializeHandler::IsInitializedABTest() const {
    // IsInitialized is asked first because Instance() would start the service just to answer the
    // question.
    return MirabeamSdkInitialize::IsInitialized() && MirabeamSdkInitialize::Instance().IsABTestInitialized();
}

void MirabeamSdkInitializeHandler::OnInitialize() {
    using Self = MirabeamSdkInitializeHandler;
    // Must be read before the next line, which creates the instance and would make this false on
    // the first boot too.
    const bool isFirst = !MirabeamSdkInitialize::IsInitialized();
    MirabeamSdkInitialize& sdk = MirabeamSdkInitialize::Instance();
    _subscriptions.Add(sdk.OnABTestCompleted(), on<&Self::ABTestCompleted>(this));
    _subscriptions.Add(sdk.OnStarterPack(), on<&Self::StarterPackCompleted>(this));
    _subscriptions.Add(sdk.OnPromoPack(), on<&Self::PromoPackCompleted>(this));
    // Without a token the user id is sent once the login completes. With one it is sent at once,
    // but only on the boot that created the service.
    if (UserManager().AuthToken() == Guid()) {
        _subscriptions.Add(UserManager().OnAuthComplete(), on<&Self::SetUserId>(this));
    } else if (isFirst) {
        SetUserId();
    }
    if (isFirst) _onMirabeamSdkInitialized.Invoke();
}

void MirabeamSdkInitializeHandler::Dispose() {
    // The service's component lives on after this handler, so its events must not keep pointing
    // here.
    _subscriptions.Clear();
}

void MirabeamSdkInitializeHandler::SetUserId() {
    Service().SetUserId(UserManager().UserId().ToString());
}

void MirabeamSdkTrackHandler::OnInitialize() {
    Subscribe(DesignModelManager().OnLoaded(), on<&MirabeamSdkTrackHandler::TrackCDN>(this));
    Subscribe(GameValuesManager().Hard().Changed(), on<&MirabeamSdkTrackHandler::OnHardChanged>(this));
    // The gems may have come with the progress of another device.
    Subscribe(UserManager().OnAuthComplete(), on<&MirabeamSdkTrackHandler::TrackGems>(this));
}

void MirabeamSdkTrackHandler::TrackLevelUp() {
    const int level = GameValuesManager().Level().Value();
    Service().AdvanceTo(NameOf(GameValue::Level), std::to_string(level));
    Service().SetAttribute("Level", level);
}

void MirabeamSdkTrackHandler::TrackLoadLocation(LocationType location) {
    Service().AdvanceTo("Location", NameOf(location));
}

void MirabeamSdkTrackHandler::TrackQuestGet(std::string_view questId) {
    // The service takes a number with an event, not a text, so a quest whose id can't be turned
    // into one isn't reported.
    if (const auto number = QuestNumber(std::string(questId))) Service().Track("QuestGet", *number);
}

void MirabeamSdkTrackHandler::TrackPurchase(double price, std::string_view currency) {
    Service().TrackPurchase("Purchase", price, currency);
    // Both figures are read as they stand now. They include this purchase only if the payer's data
    // was updated before this call.
    Service().SetAttribute("MaxPayment", PayerStatusManager().Data().MaxPayAmount);
    Service().SetAttribute("AVGCheck", PayerStatusManager().Data().AVGCheck);
}

void MirabeamSdkTrackHandler::TrackCDN() {
    Service().SetAttribute("CDN", DesignModelManager().GameObjectsSettings.Settings()->GeneralSettings.CDN);
}

void MirabeamSdkTrackHandler::TrackGems() {
    Service().SetAttribute("GemBalance", GameValuesManager().Hard().Value());
}

}  // namespace game
