/*
 * Keeps the starter pack and the promo packs from the marketing service's message until their time
 * is up or they are bought. A message writes an offer into the profile block, and every arrival or
 * removal ends in OnPackUpdate, which reports the change, tells the listeners and the HUD, and
 * starts or stops the one-second clock. The clock, a purchase, a new configuration and a failed
 * display check all take an offer away through Reset. The template holds what both kinds share.
 * The classes below it decide when time starts and whether one or several offers can be held.
 */
#include "profile/purchases/PackIAPHandler.h"

#include <algorithm>
#include <limits>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/MirabeamSdkManager.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "engine/base/Json.h"
#include "engine/store/Store.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/design/Choices.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "ui/HUDManager.h"
#include "ui/hud/HUDBehavioursHandler.h"

namespace game {
namespace {

// Marketing people type these by hand. Ten years are as good as for ever.
Duration DurationIn(const Json& message, std::string_view name) {
    // The limit is 315,360,000 seconds, which still fits the int that SecondsLeft returns. It
    // applies to negative values as well.
    constexpr double Longest = 10 * 365 * 86400.0;
    return Duration::Seconds(std::clamp(message[name].AsDouble(), -Longest, Longest));
}

}  // namespace

// --- what the packs have in common ---

template <auto Block>
void PackIAPHandler<Block>::OnInitialize() {
    this->Subscribe(this->AmbercrestSdkManager().IAPHandler().OnPurchaseComplete(),
                    on<&PackIAPHandler::OnPurchaseComplete>(this));
    this->Subscribe(this->DesignModelManager().SERVER_DATA_CHANGED(),
                    on<&PackIAPHandler::OnConfigured>(this));
    ToggleSecondTick();
}

// Every completed purchase arrives here, so products that aren't held as an offer are ignored. A
// promo pack needn't be the current one to be taken away.
template <auto Block>
void PackIAPHandler<Block>::OnPurchaseComplete(const Product& product) {
    if (IsOffered(product.Id)) Reset(product.Id);
}

// A new configuration may not know an offer any more that still has time left.
template <auto Block>
void PackIAPHandler<Block>::OnConfigured() {
    // Reset makes the next promo pack current, so the loop goes on until the configuration knows
    // the current one or none is left.
    while (IsPackExist() && !GetCurrentOfferSettings())
        Reset(CurrentAssetName());
}

template <auto Block>
void PackIAPHandler<Block>::Parse(const ClientProfile& profile) {
    ProfileOwner<BaseDataHandler, Block>::Parse(profile);
    // The configuration may still be another version's, which doesn't know the offer.
    if (this->NetManager().Configs().IsConfirmed()) OnConfigured();
    // The loaded profile may have brought the first pack or lost the last one, so the clock is
    // adjusted even if nothing was reset.
    ToggleSecondTick();
}

// Searches the configured special offers by the current asset name, in their order. The link is
// empty when none matches, and callers must test it.
template <auto Block>
Link<SpecialOffer> PackIAPHandler<Block>::GetCurrentOfferSettings() const {
    for (const auto& offer :
         SortedByOrder(this->DesignModelManager().GameObjectsSettings.Settings()->SpecialOffers)) {
        if (offer->AssetName == CurrentAssetName()) return offer;
    }
    return {};
}

template <auto Block>
bool PackIAPHandler<Block>::IsPackExistInAddressableAndServer() {
    // A copy, because Reset changes the name stored in the profile.
    const std::string name = CurrentAssetName();
    const Link<SpecialOffer> offer = GetCurrentOfferSettings();
    const std::string prefab = offer ? AddressablesPath::UIPath(offer->PrefabName) : "no offer";
    if (offer && this->AddressablesManager().Loader().AddressableGameObjectExists(prefab)) return true;
    MVC::Log::Info(Channel::Log, "========== The pack {0} can't be shown with {1}", name, prefab);
    // Only the current offer is dropped. When another promo pack moves up, this call still returns
    // false, and the next one checks that pack.
    Reset(name);
    return false;
}

template <auto Block>
void PackIAPHandler<Block>::Purchase(const std::string& assetName, LocationOpenType openType) const {
    // The offer may have run out while its window was open, so the name is checked again before
    // the purchase starts.
    if (IsOffered(assetName)) this->AmbercrestSdkManager().IAPHandler().OnPurchase(assetName, openType);
}

template <auto Block>
void PackIAPHandler<Block>::OnPackUpdate() {
    this->DataUpdated(true);
    _onPackUpdated.Invoke();
    RaiseHudUpdate();
    // The first pack starts the clock here, and the removal of the last one stops it.
    ToggleSecondTick();
}

template <auto Block>
void PackIAPHandler<Block>::RaiseHudUpdate() {
    _onPackHudUpdate.Invoke();
    this->HUDManager().Behaviours().CheckAppearance();
}

template <auto Block>
void PackIAPHandler<Block>::SendPromoAvailable() const {
    const Link<SpecialOffer> offer = GetCurrentOfferSettings();
    if (!offer) return;
    this->AnalyticsManager().AnalyticsHandler().PromoAvailable(offer->DesignName, offer->AssetName,
                                                               offer->BasicPrice);
}

// Zero means not started or over, and the value turns negative after the end. The cast cuts
// fractions, so 0.9 seconds left already count as 0. Callers that remove offers must therefore
// check the start time themselves.
template <auto Block>
int PackIAPHandler<Block>::SecondsLeft(DateTime start, Duration duration) {
    return start == DateTime() ? 0 : int((start + duration - DateHelper::TimeUtcNow()).TotalSeconds());
}

// Listens to the clock as long as there is something to count down.
template <auto Block>
void PackIAPHandler<Block>::ToggleSecondTick() {
    if (!IsPackExist()) return _ticking.Clear();
    // Also ends the nested call that comes when the tick below removes an expired pack and Reset
    // leads back here.
    if (!_ticking.IsEmpty()) return;
    _ticking.Add(this->GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                 on<&PackIAPHandler::OnSecondsTick>(this));
    // Called at once, so that an offer that ran out while the game was closed doesn't wait for the
    // next second.
    OnSecondsTick();
}

template <auto Block>
void PackIAPHandler<Block>::OnSecondsTick() {
    // Nothing expires before the time is confirmed. Until then the listeners still get their
    // ticks.
    if (DateHelper::IsConfirmed()) RemoveExpired();
    if (IsPackExist()) _onSecondTickCallback.Invoke();
}

// The template's bodies are in this file, so each profile block that uses them must be
// instantiated here.
template class PackIAPHandler<&ClientProfile::StarterPackIAPData>;
template class PackIAPHandler<&ClientProfile::PromoPackIAPData>;

// --- the starter pack ---

void StarterPackIAPHandler::OnInitialize() {
    using This = StarterPackIAPHandler;
    PackIAPHandler::OnInitialize();
    MirabeamSdkInitializeHandler& marketing = MirabeamSdkManager().InitializeHandler();
    Subscribe(marketing.OnStarterPackCompleted(), on<&This::OnStarterPackCompleted>(this));
    Subscribe(marketing.OnMirabeamSdkInitialized(), on<&This::OnMirabeamSdkInitialized>(this));
}

// The pack is usually due from the marketing service's start on, but another device's progress comes later.
void StarterPackIAPHandler::Parse(const ClientProfile& profile) {
    PackIAPHandler::Parse(profile);
    _isNeedShow = IsPackExist();
}

int StarterPackIAPHandler::TimeToUpdate(std::string_view assetName) const {
    return IsOffered(assetName) ? SecondsLeft(Data().StartTime, Data().Duration) : 0;
}

void StarterPackIAPHandler::StartPack() {
    PackIAPHandler::StartPack();
    // Time starts only at the first showing. Opening the window again must not set the countdown
    // back.
    if (!IsPackExist() || Data().StartTime != DateTime()) return;
    Data().StartTime = DateHelper::TimeUtcNow();
    DataUpdated(true);
    // The offer has neither come nor gone, so only the HUD hears of it and not the listeners of
    // OnPackUpdated.
    RaiseHudUpdate();
    SendPromoAvailable();
}

void StarterPackIAPHandler::OnStarterPackCompleted(const Json& message) {
    MVC::Log::Info(Channel::Log, "========== OnStarterPack  OnStarterPackCompleted IsStarterPackExist = {0}",
                   IsPackExist());
    // A pack that is already held keeps its name, duration and start, whatever the new message
    // says. It only becomes due to be shown again.
    if (!IsPackExist()) {
        Data() = {.AssetName = message["StarterPackAssetName"].AsString(),
                  .Duration = DurationIn(message, "StarterPackDuration")};
        MVC::Log::Info(Channel::Log, "========== OnStarterPack  OnStarterPackCompleted Data.AssetName = {0}",
                       Data().AssetName);
        OnPackUpdate();
    }
    // Asked again because a message without a name leaves the data without a pack.
    if (IsPackExist()) _isNeedShow = true;
}

void StarterPackIAPHandler::RemoveExpired() {
    // An unseen pack has no start time and reports 0 seconds left, so without that check it would
    // be removed before the player saw it.
    if (IsPackExist() && Data().StartTime != DateTime() && MinTimeToUpdate() <= 0) Reset(Data().AssetName);
}

void StarterPackIAPHandler::Reset(const std::string&) {
    MVC::Log::Info(Channel::Log, "========== OnStarterPack  ResetStarterPack = ");
    Data() = {};
    OnPackUpdate();
}

// --- promo packs ---

void PromoPackIAPHandler::OnInitialize() {
    PackIAPHandler::OnInitialize();
    Subscribe(MirabeamSdkManager().InitializeHandler().OnPromoPackCompleted(),
              on<&PromoPackIAPHandler::OnPromoPackCompleted>(this));
}

void PromoPackIAPHandler::Parse(const ClientProfile& profile) {
    PackIAPHandler::Parse(profile);
    MVC::Log::Info(Channel::Log, "========== OnPromoPack  Parse = {0}", Data().PromoPack.size());
}

int PromoPackIAPHandler::TimeToUpdate(std::string_view assetName) const {
    const PromoPackData* pack = Data().PromoPack.Find(assetName);
    return pack ? SecondsLeft(pack->StartTime, pack->Duration) : 0;
}

int PromoPackIAPHandler::MinTimeToUpdate() const {
    // Without this, an empty list would return the largest int as the time left.
    if (!IsPackExist()) return 0;
    int least = std::numeric_limits<int>::max();
    for (const auto& [name, pack] : Data().PromoPack)
        least = std::min(least, SecondsLeft(pack.StartTime, pack.Duration));
    return least;
}

bool PromoPackIAPHandler::IsAnyTimeToUpdateExist() const {
    return std::ranges::any_of(Data().PromoPack,
                               [this](const auto& entry) { return TimeToUpdate(entry.first) > 0; });
}

void PromoPackIAPHandler::OnPromoPackCompleted(const Json& message) {
    constexpr double TakeBackAll = -999;
    const std::string& name = message["PromoPackAssetName"].AsString();
    MVC::Log::Info(Channel::Log, "========== OnPromoPackCompleted = {0}", name);
    if (name.empty()) return;
    const double seconds = message["PromoPackDuration"].AsDouble();
    MVC::Log::Info(Channel::Log, "========== PromoPack promoDuration = {0}", seconds);
    // Compared with the raw number, before DurationIn turns it into a duration. Clear drops all
    // packs and also the cooldown, whichever pack the message names.
    if (seconds == TakeBackAll) return Clear();

    const Duration duration = DurationIn(message, "PromoPackDuration");
    const int64_t hour = message["PromoPackScheduleHour"].AsInt();
    if (hour < 0 || hour > 23) return;
    const DateTime now = DateHelper::TimeUtcNow();
    const DateTime start = DateHelper::StartOfDay(now) + Duration::Hours(double(hour));
    MVC::Log::Info(Channel::Log, "==========PromoPack startTime = {0}, seconds left = {1}", start,
                   (start + duration - now).TotalSeconds());
    // With hour 20 and a duration of three hours, a message at 22:00 is accepted with one hour
    // left, while one at 19:00 or 23:00 is ignored. Zero and negative durations fail here too.
    if (start > now || start + duration <= now) return;

    PromoPackIAPData& data = Data();
    // A pack that is already held becomes current and due again but keeps its stored times. It is
    // handled before the cooldown, which only holds back new packs.
    if (data.PromoPack.Contains(name)) {
        data.CurrentAssetName = name;
        DataUpdated(true);
        _isNeedShow = true;
        return;
    }
    // One cooldown serves all promo packs. If a pack accepted at 10:00 brings a cooldown of two
    // hours, another one is refused until 12:00, even if the first was bought meanwhile.
    const bool isCoolingDown =
        data.CooldownStartTime != DateTime() && data.CooldownStartTime + data.Cooldown > now;
    if (isCoolingDown) return;
    data.CurrentAssetName = name;
    data.PromoPack.Set(name, {.StartTime = start, .Duration = duration});
    data.CooldownStartTime = now;
    data.Cooldown = DurationIn(message, "PromoPackCooldown");
    // Looks up the offer by the current name, so it has to follow the assignment above.
    // OnPackUpdate comes later because its first tick may already remove a pack.
    SendPromoAvailable();
    OnPackUpdate();
    _isNeedShow = true;
}

void PromoPackIAPHandler::Clear() {
    Data() = {};
    OnPackUpdate();
}

void PromoPackIAPHandler::RemoveExpired() {
    // The names are collected first, since Reset removes entries from the container that the loop
    // walks through.
    std::vector<std::string> expired;
    for (const auto& [name, pack] : Data().PromoPack) {
        if (pack.StartTime != DateTime() && TimeToUpdate(name) <= 0) expired.push_back(name);
    }
    for (const std::string& name : expired)
        Reset(name);
}

void PromoPackIAPHandler::Reset(const std::string& assetName) {
    PromoPackIAPData& data = Data();
    data.PromoPack.Remove(assetName);
    // The first remaining pack becomes current, or none. The cooldown stays, unlike in Clear.
    data.CurrentAssetName = data.PromoPack.empty() ? "" : (*data.PromoPack.begin()).first;
    OnPackUpdate();
}

}  // namespace game
