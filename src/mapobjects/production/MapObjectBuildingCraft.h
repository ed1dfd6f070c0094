#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/production/Producer.h"
#include "net/design/Buildings.h"
#include "net/records/Amounts.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// What is saved of a workshop. The notices about finished work are planned by it.
struct MapObjectBuildingCraftData : MapObjectBuildingData {
    std::vector<GameValue> ResourcesOnCraft;  // ordered; the first is being made
    std::vector<GameValue> ResourcesCrafted;  // wait to be collected, the oldest first
    DateTime StartTime;                       // of the one that is being made
    int CraftSlotsAmount = 0;
    GameValue WorkerType = GameValue::None;  // of those who are at work
    int WorkersAmount = 0;

    static constexpr auto members() {
        using T = MapObjectBuildingCraftData;
        return describe(base<MapObjectBuildingData>(),
                        fields<&T::ResourcesOnCraft, &T::ResourcesCrafted, &T::StartTime,
                               &T::CraftSlotsAmount, &T::WorkerType, &T::WorkersAmount>);
    }
};

// A workshop. What the player orders in its window is paid for at once and made one after the other, also
// while the game is closed; then it waits here until the player taps. As long as there is work, the building
// keeps some of the workers.
class MapObjectBuildingCraft : public MapObjectBuildingBase, public Producer {
public:
    // Ingredients of which there is too little, each with the full amount that is needed.
    using Missing = std::vector<ResourceAmountModel>;

    // --- for its window ---

    OneListener<GameValue> OnNewCraftStarted;
    OneListener<GameValue> OnNewCraftAdded;

    bool IsQueueCapacityFull() const;
    int CurrentCraftSlotAmount() const { return _data.CraftSlotsAmount; }
    const std::vector<GameValue>& ResourcesOnCraft() const { return _data.ResourcesOnCraft; }
    GameValue WorkerType() const;
    int RequiredWorkersAmount() const;
    bool IsWorkerEnough() const;
    std::string CharacterSkin() const;
    std::string CurrentCharacterAnimation() const;
    GameValue Booster() const;  // that pays for a skip
    Duration ProduceTime(GameValue product) const;
    ResourceAmountModel GetSlotBuyData() const;  // what one more slot costs

    // Whether there are the ingredients, the workers and a free slot for it.
    bool CanCraft(GameValue product) const;
    // Orders one, if there are the ingredients and the workers for it. It doesn't ask for a free slot.
    bool TryAddCraft(GameValue product, const std::function<void()>& onWorkersNotEnough,
                     const std::function<void(const Missing&)>& onNotEnoughResources,
                     const std::function<void()>& onCraftAdded);
    // Both take the price. The caller makes sure that the player has it.
    void AddSlot(const std::function<void()>& onSlotAdded);
    void SkipCraft();
    // Takes the oldest product away. Whoever calls this has given it to the player.
    void OnCraftCollected();

    // Catches up with the time. False when nothing was done since the last time.
    bool FinishWork();

    int GetSkipCost() const override;
    int GetTimeLeft() const override;
    DateTime WorkEnd() const override;
    std::vector<ResourceAmountModel> TakeAll() override;

    // --- as a map object ---

    int SerialNumber() const override { return _data.SerialNumber; }
    SavedState GetData() const override { return WriteData(_data); }
    std::vector<GameValue> GetReadyProducts() const override { return _data.ResourcesCrafted; }
    bool IsMapObjectUpgraded() const override;
    bool IsInUse() const override;
    bool IsCanBeSold() const override { return !IsInUse() && MapObjectBuildingBase::IsCanBeSold(); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState& data) override;
    void PostInit() override;
    void OnCollectProducts() override;
    void OnDispose() override;

private:
    const CraftingBuilding& Settings() const;
    bool IsWorking() const { return !_data.ResourcesOnCraft.empty(); }
    bool IsTimeLocked() const;
    void ReleaseWorkers() const;
    Missing MissingFor(const Resource& product) const;

    void OnSecondsTick();
    DateTime NextEnd() const;  // of the one that is being made
    void FinishNext(DateTime end);
    void CompleteCraft(bool isSkipped);
    void TryEnableNextCraft();
    void UpdateCraftedResources();
    void UpdateTooltip();
    void UpdatePlayAnimation() override;

    MapObjectBuildingCraftData _data;
    TooltipRef _mediator;
};

}  // namespace game
