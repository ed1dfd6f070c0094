#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "mapobjects/MapObjectWindowsData.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

enum class GameValue : int;

// What the next step of a restoration costs and gives. It can be done as soon as the player has all of that.
class WindowUpgradeMapObjectView : public BaseWindowView {
public:
    Ref<Button> CompleteButton;
    Ref<Label> ButtonLabel;
    Ref<Image> BuildingIcon;
    Ref<Label> UpgradeStateText;
    Ref<Label> RewardLabelText;
    Ref<Label> RewardCount;
    Ref<Image> RewardIcon;
    Ref<ComponentBasePoolFactory> UpgradeRequirementItemPool;

    void Bind(Binder& bind) override;
};

// A row of the window: a resource, and how much of it there is.
class WindowUpgradeRequirementItem : public Component {
public:
    Ref<Image> ResourceImage;
    Ref<Label> ResourceTitle;
    Ref<Label> RequirementsCounterText;
    Ref<Slider> ProgressResourceSlider;
    Ref<SceneObject> EnoughIcon;

    void Bind(Binder& bind) override;
};

class WindowUpgradeMapObjectMediator
    : public WindowMediator<WindowUpgradeMapObjectView, WindowUpgradeMapObjectData> {
public:
    void ShowStart() override;

private:
    void FillNecessaryResources();
    void OnGameValuesChanged(GameValue, int) { FillNecessaryResources(); }
    void CompleteClick();
};

}  // namespace game
