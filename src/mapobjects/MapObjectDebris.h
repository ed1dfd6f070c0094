#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/tween/Tweens.h"
#include "location/objects/MapObjectBase.h"
#include "location/view/ObjectTint.h"
#include "mapobjects/IDynamiteTarget.h"
#include "net/records/Amounts.h"

namespace game {

struct Scenario;
enum class WindowType;

// What is saved of debris.
struct MapObjectDebrisData {
    int Damage = 0;                // paid for the present state so far
    int CollectedRewardValue = 0;  // given for that

    static constexpr auto members() {
        return fields<&MapObjectDebrisData::Damage, &MapObjectDebrisData::CollectedRewardValue>;
    }
};

// What covers the ground until it is cleared away, in one or more states. A first tap shows what that costs,
// a second one sends a worker. At the moment when the work has its effect the player pays, and is rewarded.
// A player who has too little pays what there is; that much of the work is done then.
class MapObjectDebris : public MapObjectBase, public IDynamiteTarget {
public:
    // What is left to pay for the present state.
    int HP() const { return Requirement().Amount - _data.Damage; }
    std::string DebrisTypeName() const;  // as its designer calls it
    // Shows the price over the debris, without selecting it.
    void ShowHintTooltip() { OpenTooltip(false); }

    void Select() override { _tint.Pulsate(Object()); }
    void Unselect() override { SetNone(); }
    void Block() override;
    int Strength() const override { return IsUpgrading() ? 0 : HP(); }
    int DealDamage(int damage) override;

    SavedState GetData() const override;
    bool IsPassableInFog() const override { return true; }
    bool IsUnfinished() const override { return true; }
    bool HasOwnTapSound() const override { return true; }

    void OnPointerDown(PointerEvent*) override { _wasSelected = _state == DebrisState::Selected; }
    void OnPointerUp(PointerEvent*) override;
    void OnHoldPress() override;
    void OnCantMoveObjectTooltip() override { TellCantMove(); }

    void Bind(Binder& bind) override;

protected:
    void InitData(const SavedState& data) override;
    void PostInit() override;
    void OnDispose() override;

private:
    // What the next tap on the debris, or on its cloud, does. If a quest keeps the debris, or the player has
    // nothing to pay with, the tap shows that instead. Each tap on the map deselects everything before the
    // debris hears of it (LocationInputHandler). A story scene or a window deselects it as well.
    enum class DebrisState {
        None,               // selects it: clouds tell what it and its neighbours cost
        Selected,           // sends a worker, and selects a neighbour, so that the player can go on there
        InDestroyProgress,  // nothing: the worker is on his way
        Destroyed,          // nothing: the fuse of dynamite burns
    };

    ResourceAmountModel Requirement() const;
    int StatesAmount() const;
    int Owned() const;                  // how much the player has of the resource that it costs
    std::string BlockingQuest() const;  // the quest that it is kept for; empty when it may be cleared

    // What clearing the present state costs the player. The price and its bonuses are fixed when a worker is
    // sent: workers who were sent to other debris may be there first.
    struct Deal {
        int Price = 0;  // with the bonuses
        bool IsFree = false, HasBonus = false;
    };
    Deal CurrentDeal() const;
    void Agree();
    void EndDeal();

    // --- the player's choice ---

    void TapTooltip();
    void OpenTooltip(bool isSelected);
    void SelectDebrisAround(bool selectFirst);
    void SetNone();
    void SetSelected();
    void SetInDestroyProgress();
    void OnPointerDeselect();
    void OnWindowOpened(WindowType) { OnPointerDeselect(); }
    void OnScenarioRan(const Scenario&) { OnPointerDeselect(); }
    void OpenFastBuy();

    // --- the work ---

    void RemoveDebris();
    // `energy` is what was spent, if that is to be reported.
    void FullDamage(std::optional<int> energy = {});
    void NotFullDamage(int damage, std::optional<int> energy = {});
    void GiveRewards(const std::vector<ResourceAmountModel>& rewards, std::optional<int> energy);

    Ref<SceneObject> _pivotBottomTooltip;  // for the cloud if there is no room above; null: the foot
    MapObjectDebrisData _data;
    std::optional<Deal> _deal;
    int _toldPrice = 0;  // by the cloud, when it was chosen
    DebrisState _state = DebrisState::None;
    bool _wasSelected = false;  // when the finger came down: the tap itself deselects it
    Vec2 _sentFrom;             // where on the screen it was when a worker was sent
    Tween _fastBuyOpenDelay;
    ObjectTint _tint;
    Subscriptions _choice;  // as long as it is chosen or waits for a worker
    Subscriptions _predictions;
};

}  // namespace game
