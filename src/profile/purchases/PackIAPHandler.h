#pragma once

#include "core/data/ProfileOwner.h"
#include "core/types/LocationOpenType.h"
#include "net/design/Offers.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace engine {
class Json;
struct Product;
}  // namespace engine

namespace game {

// What the windows and the HUD see of an offer that comes with a message of the marketing service and goes
// when its time is up or when it was bought.
class PackOffer {
public:
    virtual ~PackOffer() = default;

    virtual bool IsPackExist() const = 0;
    // The offer that the window shows; null when there is none.
    virtual Link<SpecialOffer> GetCurrentOfferSettings() const = 0;
    virtual int TimeToUpdate(std::string_view assetName) const = 0;  // seconds left
    virtual int MinTimeToUpdate() const = 0;                         // of all
    bool IsHUDButtonActive() const { return IsPackExist() && IsAnyTimeToUpdateExist(); }

    // Whether the offer's window is still to open by itself. Drops an offer that can't be shown.
    bool IsNeedShowWindow() { return _isNeedShow && IsPackExist() && IsPackExistInAddressableAndServer(); }
    // To be called when the window shows the offer.
    virtual void StartPack() { _isNeedShow = false; }
    // Takes the name, since the offer on the screen may no longer be the current one.
    virtual void Purchase(const std::string& assetName, LocationOpenType openType) const = 0;

    Listeners<>& OnPackUpdated() { return _onPackUpdated; }                // one has come or gone
    Listeners<>& OnPackHudUpdate() { return _onPackHudUpdate; }            // the same, or its time has begun
    Listeners<>& OnSecondTickCallback() { return _onSecondTickCallback; }  // while there is one

protected:
    virtual bool IsAnyTimeToUpdateExist() const = 0;
    virtual bool IsPackExistInAddressableAndServer() = 0;

    bool _isNeedShow = false;
    OneListener<> _onPackUpdated;
    OneListener<> _onPackHudUpdate;
    OneListener<> _onSecondTickCallback;
};

// Keeps such offers in a block of the profile.
template <auto Block>
class PackIAPHandler : public ProfileOwner<BaseDataHandler, Block>, public PackOffer {
public:
    void OnInitialize() override;
    void Parse(const ClientProfile& profile) override;

    Link<SpecialOffer> GetCurrentOfferSettings() const override;
    void Purchase(const std::string& assetName, LocationOpenType openType) const override;

protected:
    virtual void RemoveExpired() = 0;
    // Takes the offer away.
    virtual void Reset(const std::string& assetName) = 0;
    virtual std::string CurrentAssetName() const = 0;
    virtual bool IsOffered(std::string_view assetName) const = 0;

    bool IsPackExistInAddressableAndServer() override;
    void OnPackUpdate();
    void RaiseHudUpdate();
    void SendPromoAvailable() const;
    static int SecondsLeft(DateTime start, Duration duration);
    void ToggleSecondTick();

private:
    void OnPurchaseComplete(const Product& product);
    void OnSecondsTick();
    void OnConfigured();

    Subscriptions _ticking;
};

// The one offer for beginners. Its time begins when the player has seen it.
class StarterPackIAPHandler : public PackIAPHandler<&ClientProfile::StarterPackIAPData> {
public:
    bool IsPackExist() const override { return !Data().AssetName.empty(); }
    int TimeToUpdate(std::string_view assetName) const override;
    int MinTimeToUpdate() const override { return TimeToUpdate(Data().AssetName); }
    void StartPack() override;

    void OnInitialize() override;
    void Parse(const ClientProfile& profile) override;

protected:
    std::string FILE_NAME() const override { return "IAP_StarterPack"; }
    std::string CurrentAssetName() const override { return Data().AssetName; }
    bool IsOffered(std::string_view assetName) const override {
        return IsPackExist() && Data().AssetName == assetName;
    }
    bool IsAnyTimeToUpdateExist() const override { return MinTimeToUpdate() > 0; }
    void RemoveExpired() override;
    void Reset(const std::string&) override;

private:
    void OnStarterPackCompleted(const Json& message);
    void OnMirabeamSdkInitialized() { _isNeedShow = IsPackExist(); }
};

// Offers for everybody, of which a player may have several. Each runs from an hour of the day on, whether or
// not it was seen.
class PromoPackIAPHandler : public PackIAPHandler<&ClientProfile::PromoPackIAPData> {
public:
    bool IsPackExist() const override { return !Data().PromoPack.empty(); }
    int TimeToUpdate(std::string_view assetName) const override;
    int MinTimeToUpdate() const override;

    void OnInitialize() override;
    void Parse(const ClientProfile& profile) override;

protected:
    std::string FILE_NAME() const override { return "IAP_PromoPack"; }
    std::string CurrentAssetName() const override { return Data().CurrentAssetName; }
    bool IsOffered(std::string_view assetName) const override { return Data().PromoPack.Contains(assetName); }
    bool IsAnyTimeToUpdateExist() const override;
    void RemoveExpired() override;
    void Reset(const std::string& assetName) override;

private:
    void OnPromoPackCompleted(const Json& message);
    void Clear();
};

}  // namespace game
