#pragma once

#include "mapobjects/production/Producer.h"

namespace game {

class MapObjectFieldBase;

// What grows on a plot: it goes from state to state, in equal steps, until it is ripe. Time counts from its
// start, so it has grown while the game was closed. One unit of its booster brings it forward.
class MapObjectPlantBase : public MapObjectBase, public Producer {
public:
    // --- for the kinds ---

    virtual bool IsPlantGrown() const = 0;
    virtual GameValue CurrentProduct() const = 0;
    virtual int CurrentProductAmount() const = 0;

    int GetSkipCost() const override { return 1; }
    int GetTimeLeft() const override;  // until it is ripe; negative after that
    DateTime WorkEnd() const override;
    void OpenWindowPlantSpeedUp();
    void Ripen();  // at once
    // Ripens if it is due. The steps come one a second, which takes a while after the device has slept:
    // nobody should wait for that, or pay to speed it up.
    void RipenIfDue();

    void OnPointerUp(PointerEvent*) override;
    void OnHoldPress() override;

protected:
    virtual int CurrentMinState() const = 0;  // grows from this one
    virtual int CurrentMaxState() const = 0;  // to this one, in which it is ripe
    virtual Duration CurrentGrowTime() const = 0;
    virtual GameValue BoosterSkip() const = 0;
    virtual Duration BoostTime() const = 0;
    virtual DateTime& StartTime() = 0;
    virtual DateTime FirstStartTime() const;  // of one that was planted just now
    virtual int NextPlantRadius() const = 0;  // where another one is looked for that could be brought forward
    virtual void OnRipeTap() = 0;
    virtual int StagesTotal() const { return 1; }
    virtual int StagesLeft() const { return 1; }

    void PostInit() override;
    void OnDispose() override { StopTicking(); }

    MapObjectFieldBase* Plot() const;
    // Brings it to where the time puts it, and lets it grow on.
    void Grow();

private:
    DateTime StartTime() const { return const_cast<MapObjectPlantBase*>(this)->StartTime(); }
    DateTime NextStateTime() const;
    void OnSecondTick();
    void UpgradePlant(int state);
    void TrySkipGrowTime(const std::function<void()>& close);
    void OnSkipSuccessful();
};

}  // namespace game
