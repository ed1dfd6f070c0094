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
    Vec3 LowPosition;           // where the cloud goes if there is no room above
    bool IsMainTarget = false;  // the one that the player has chosen
    int MaxStatesCount = 1;     // how often it must be hit, and has been
    int CurrentStateCount = 0;
    // Called with the centre that the camera should move to, when the chosen debris is not in full sight.
    std::function<void(Vec2 center)> MoveCamera;
};

// What it costs to clear debris, and how much of that is done. Where the HUD would cover the cloud, it slides
// down, at most to the foot of the debris. It closes when the debris is gone.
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
