#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "location/objects/MapObjectBase.h"
#include "net/records/Amounts.h"

namespace game {

struct PlantData;

// A plot of ground that something is planted in: a crop or a tree. That is a map object of its own, which
// lies in the plot, and which the plot knows by its id. A touch on it is a touch on the plot, which hands it
// on.
class MapObjectFieldBase : public MapObjectBase {
public:
    // Tells that the player can't pay for what was to be planted, on whichever plot.
    static Listeners<>& OnMapObjectPlantFailed();

    MapObjectBase* ContentMapObject() const { return _content.Get(); }
    // Plants what the player is planting at the moment, if that can be paid for.
    void CreateContent();
    // Plants something for nothing.
    void CreateContent(const std::string& plantType);

    std::vector<GameValue> GetReadyProducts() const override;
    bool IsReconstructed() const override { return true; }
    bool IsInUse() const override { return !ContentGuid().IsEmpty(); }
    bool IsCanBeSold() const override { return !IsInUse() && MapObjectBase::IsCanBeSold(); }
    void OnPointerDown(PointerEvent* pointer) override;
    void OnPointerUp(PointerEvent* pointer) override;
    void OnHoldPress() override { IsMovable() ? OfferMove() : TellCantMove(); }
    void OnCantMoveObjectTooltip() override { TellCantMove(); }
    void OnPlanting() override;

    void Bind(Binder& bind) override;

protected:
    // --- for the kinds ---

    virtual Guid ContentGuid() const = 0;
    virtual void SetContentGuid(const Guid& id) = 0;
    // What the player is planting on such plots now; empty when it is nothing.
    virtual std::string CurrentPlantType() const = 0;
    virtual void SetCurrentPlantType(const std::string& type) const = 0;
    virtual std::string CurrentPlantResourceName() const = 0;  // of its seeds
    virtual ResourceAmountModel Price(const std::string& plantType) const = 0;
    virtual std::vector<PlantData> AvailablePlants() const = 0;
    virtual void OnContentCreatedSuccessful() {}  // PostInit calls this even for an empty plot

    void PostInit() override;
    void SetPosition(const Vec3& position) override;
    SceneObject* ContentNode() const override { return _contentTransform.Get(); }
    void OnUpdateLeftRightContentComplete() override;

    void SetContent(MapObjectBase* content);
    void SendProductionCompleteAnalytics(GameValue product) const;

    Ref<SceneObject> _contentTransform;

private:
    void UpdateHeight();
    void StandAboveWindow() const;

    Ref<MapObjectBase> _content;
};

}  // namespace game
