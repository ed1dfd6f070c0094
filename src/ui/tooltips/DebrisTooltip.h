#pragma once

#include "ui/tooltips/TooltipMediator.h"

namespace engine {
class CanvasGroup;
}

namespace game {

class ComponentBasePoolFactory;
enum class GameValue : int;

// For UI_Window_CloudEnergy. The anchor is above the debris, where the cloud belongs.
struct DebrisTooltipData : TooltipData {
    int PriceValue = 0;
    GameValue PriceResources{};
    int ReducedPrice = 0;       // with the bonuses that are active
    Vec3 LowPosition;           // the foot of the debris
    bool IsMainTarget = false;  // the one that the player has chosen
    int MaxStatesCount = 1;     // how often it must be hit, and has been
    int CurrentStateCount = 0;
    // Asked to move the camera there when the chosen one is not in full sight.
    std::function<void(Vec2 center)> MoveCamera;
};

// What it costs to clear debris, and how far that is. The cloud slides down, to the foot of the debris at
// most, where the HUD would cover it. It goes with the debris.
class DebrisTooltipMediator : public TooltipMediatorOf<DebrisTooltipData> {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowStart() override;
    void ShowEnd() override;
    void HideStart() override;
    void SetPosition() override;

private:
    void CheckCameraPosition() const;
    Vec2 Size() const;  // as it is seen

    Ref<Label> _defaultPrice;
    Ref<SceneObject> _bonusHandler;
    Ref<CanvasGroup> _canvasGroup;
    Ref<SceneObject> _destroyProgressContainer;
    Ref<ComponentBasePoolFactory> _destroyProgressItemPool;
};

}  // namespace game
