#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "core/records/Table.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/InformationCloud.h"
#include "net/design/MapFeatures.h"
#include "net/records/Amounts.h"

namespace game {

// What is saved of a merchant.
struct MapObjectTraderData {
    DateTime StartTime;       // of the player's first visit
    Table<int, bool> Status;  // whether a proposal is closed, by its order

    static constexpr auto members() {
        return fields<&MapObjectTraderData::StartTime, &MapObjectTraderData::Status>;
    }
};

// A travelling merchant with a list of proposals. Each can be taken once, and some end a while after the
// player's first visit. With the last one he leaves the player a present. A cloud tells when one can be paid.
class MapObjectTrader : public MapObjectBase {
public:
    // --- for its window ---

    OneListener<> OnTimeUpdated;    // every second while a proposal runs out
    OneListener<> OnTraderUpdated;  // a proposal was closed

    std::vector<TraderProposal> GetActiveProposal() const;  // the open ones, in their order
    bool IsTraderCompleted() const { return GetActiveProposal().empty(); }
    std::vector<ResourceAmountModel> SpecialRewards() const;
    DateTime StartTime() const { return _data.StartTime; }
    // Swaps, if that proposal is open and the player can pay. Then the window comes back with its list at
    // this position.
    void CompleteTraderProposal(int order, double listPosition = 0);

    // --- as a map object ---

    SavedState GetData() const override { return WriteData(_data); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState& data) override { _data = ReadData<MapObjectTraderData>(data); }
    void PostInit() override;
    void OnDispose() override;
    void FogUnFaded() override;

private:
    void OpenWindow(double listPosition = 0);
    void UpdateTrader(bool changed);
    void OnSecondTick();
    void CheckReadyTrades();
    void OnValueShown(GameValue, int) { CheckReadyTrades(); }

    MapObjectTraderData _data;
    Link<Trader> _settings;
    InformationCloud _readyCloud;
    Subscriptions _ticking;
};

}  // namespace game
