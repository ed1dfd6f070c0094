#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "engine/render/Sprite.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

class MapObjectBase;

// The skins that the player owns: other looks for buildings, in every location. A skin comes as a resource,
// which turns into the skin on arrival. It is the player's for good, or for a time that begins when a
// building first puts it on; at its end the building takes back its own look.
class LocationBuildingSkinHandler : public ProfileBlockHandler<&ClientProfile::LocationBuildingSkinData> {
public:
    LocationBuildingSkinHandler() : ProfileBlockHandler("LocationBuildingSkin") {}

    // --- what there is. A skin is known by its building's type and its id, the building's state with it ---

    std::vector<GameValue> SkinResourceList() const;
    Link<BuildingSkin> BuildingSkinSetting(GameValue skinResource) const;
    std::string GetBuildingSkinIcon(std::string_view building, int skinId) const;
    // Null when the skin has none.
    std::shared_ptr<const Sprite> GetIconSkin(std::string_view building, int skinId) const;
    std::shared_ptr<const Sprite> GetIconSkinDefault(std::string_view building) const;

    // --- what the player owns ---

    std::vector<int> GetBuildingSkinStates(std::string_view building) const;  // ascending
    // Null when the player does not own it, or no longer.
    const SkinData* GetSkinData(std::string_view building, int skinId) const;
    bool IsSkinExistInData(std::string_view building, int skinId) const {
        return GetSkinData(building, skinId) != nullptr;
    }
    // Whole seconds until a skin that has begun is gone. 0 for one that stays.
    int TimeToUpdate(std::string_view building, int skinId) const;
    int AmountNewSkin(const MapObjectBase& building) const;  // those never looked at
    bool IsCanEditSkin(const MapObjectBase& building) const;

    // --- dressing a building ---

    void PreviewSkin(MapObjectBase& building, int skinId);
    void PreviewSkinDefault(MapObjectBase& building);
    void ResetSkin(MapObjectBase& building);  // ends a preview
    void UpgradeToSkin(MapObjectBase& building, int skinId);
    void UpgradeToSkiDefault(MapObjectBase& building);

    Listeners<>& OnSkinDataUpdated() { return _onSkinDataUpdated; }  // a skin changed or went
    // Every second while the player has skins that will go.
    Listeners<>& OnSecondTickCallback() { return _onSkinTimeUpdated; }

    void Parse(const ClientProfile& profile) override;
    void OnInitialize() override;

protected:
    void OnDispose() override;

private:
    SkinData* FindSkin(std::string_view building, int skinId);
    void OnChanged(GameValue resource, int amount);
    void OpenSkin(const BuildingSkin& setting);
    void OnSkinUpdate();

    bool HasLimitedSkin() const;
    void TryStartTimer();
    void OnSecondsTick();
    void RemoveExpired();

    Subscriptions _ticking;  // while there is a skin that will go
    OneListener<> _onSkinDataUpdated;
    OneListener<> _onSkinTimeUpdated;
};

}  // namespace game
