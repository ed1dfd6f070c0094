#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

class SpriteResources;
struct CurrencyPurchaseResource;

// Shows what the next step of a restoration costs and gives. It can be done as soon as the player has the
// whole price.
class WindowUpgradeMapObjectView : public BaseWindowView {
public:
    Ref<Button> CompleteButton;
    Ref<Label> ButtonLabel;
    Ref<Image> BuildingIcon;
    Ref<Label> UpgradeStateText;
    Ref<SceneObject> Reward;
    Ref<Label> RewardLabelText;
    Ref<Label> RewardCount;
    Ref<Image> RewardIcon;
    Ref<ComponentBasePoolFactory> UpgradeRequirementItemPool;
    Ref<SceneObject> Later;  // what comes after this stage
    Ref<ComponentBasePoolFactory> LaterPool;

    void Bind(Binder& bind) override;
};

// A row of the window: a resource, how much of it there is, and what the player can do about what is missing.
class WindowUpgradeRequirementItem : public Component {
public:
    // `price` is that of what is missing; without one it can only be looked for.
    void Show(const ResourceAmountModel& required, int owned, const CurrencyPurchaseResource& price,
              const SpriteResources& sprites);

    OneListener<GameValue> OnFindClick;  // a tap on the row, or on one of its hint buttons
    OneListener<GameValue> OnBuyClick;

    void Bind(Binder& bind) override;

private:
    void Find();
    void Buy() { OnBuyClick.Invoke(_resource); }

    GameValue _resource{};
    bool _isMissing = false;
    Ref<Button> _itemButton;
    Ref<Image> _resourceImage;
    Ref<Label> _resourceTitle;
    Ref<Label> _requirementsCounterText;
    Ref<Slider> _progressResourceSlider;
    Ref<SceneObject> _enoughIcon;
    Ref<Button> _hintButtonWithBuyButton;
    Ref<Button> _resourceBuyButton;
    Ref<Label> _costText;
    Ref<Image> _buyResourceImage;
    Ref<Button> _hintButtonWithoutBuyButton;
};

class WindowUpgradeMapObjectMediator
    : public WindowMediator<WindowUpgradeMapObjectView, WindowUpgradeMapObjectData> {
public:
    void ShowStart() override;

private:
    void FillNecessaryResources();
    void OnGameValuesChanged(GameValue, int) { FillNecessaryResources(); }
    void FindMissingResource(GameValue resource);
    void BuyResource(GameValue resource);
    void CompleteClick();
};

}  // namespace game
