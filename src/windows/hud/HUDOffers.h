#pragma once

#include "engine/ui/Label.h"
#include "ui/hud/BaseHUDMediator.h"

namespace game {

class PackOffer;

// The button of the starter pack or the promo pack, with the time that is left.
class MainHUDPackMediator : public BaseHUDMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnShow() override { UpdateTimer(); }
    void OnClick() override;

private:
    bool IsPromo() const;
    PackOffer& Pack() const;
    void UpdateTimer();
    void OnHudUpdate();

    Ref<Label> _timer;
};

}  // namespace game
