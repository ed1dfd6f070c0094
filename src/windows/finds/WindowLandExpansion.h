/*
 * Lists the tools and points that a piece of land asks for, and exchanges tool boxes for a tool in
 * a second window. The view classes hold references to scene parts, while the mediators keep the
 * state and act on clicks. A tool view reports its two buttons through callbacks and makes no
 * exchange itself. In both mediators the handler for a changed game value ignores its arguments
 * and runs the general update.
 */
#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "core/types/GameValue.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/FindsWindowsData.h"

namespace game {

// One of the tools that open a piece of land.
class WindowLandExpansionToolView : public Component {
public:
    void SetView(GameValue type, std::shared_ptr<const Sprite> icon, int count, int needCount);

    // Receives the tool's own type, so that a single handler can serve every tool in the window.
    OneListener<GameValue> OnRedeemClickedAction;
    OneListener<> OnHintClickedAction;

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    // _type is read at the moment of the click, so it has to be stored before the button is used;
    // until then the listener would get GameValue::None.
    void Redeem() { OnRedeemClickedAction.Invoke(_type); }
    void Hint() { OnHintClickedAction.Invoke(); }

    GameValue _type = GameValue::None;
    Ref<Image> _icon;
    Ref<Label> _amountText;
    Ref<Slider> _progressBar;
    Ref<SceneObject> _completeIcon;
    Ref<Button> _redeemButton;
    Ref<Button> _hintButton;
    Ref<WindowTooltipDescriptionItem> _infoTooltip;
};

class WindowLandExpansionView : public BaseWindowView {
public:
    Ref<Button> InfoButton;
    Ref<ComponentBasePoolFactory> Factory;
    Ref<Button> ExpandButton;
    Ref<Image> ToolBoxIcon;
    Ref<Label> ToolBoxCount;
    Ref<WindowTooltipDescriptionItem> ToolBoxTooltip;
    Ref<SceneObject> ExplorationPointsHandler;  // in place of the button, while there are too few
    Ref<Image> ExplorationPointsIcon;
    Ref<Label> ExplorationPointsText;

    void Bind(Binder& bind) override;
};

// Shows what a piece of land asks for: exploration points and tools. A tool box can become any of the tools.
class WindowLandExpansionMediator : public WindowMediator<WindowLandExpansionView, WindowLandExpansionData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void UpdateItems();
    void OnGameValueChanged(GameValue, int) { UpdateItems(); }
    void RedeemItem(GameValue type);
    void UseHint();
    void OnExpandClicked();
    void OpenInfoWindow();

    std::vector<Ref<WindowLandExpansionToolView>> _tools;
};

// UI_Window_LandExpansion_Redeem
struct WindowLandExpansionRedeemData : WindowData {
    // Both arguments are GameValue, so the compiler accepts them in either order: the value to
    // receive comes first, the booster second.
    WindowLandExpansionRedeemData(GameValue resource, GameValue booster)
        : Resource(resource), Booster(booster) {}

    GameValue Resource;  // that tool boxes become
    GameValue Booster;
};

class WindowLandExpansionRedeemView : public BaseWindowView {
public:
    Ref<Image> BuildingToolIcon;
    Ref<Image> CollectedToolIcon;
    Ref<Label> BuildingToolCountText;
    Ref<Label> CollectedToolCountText;
    Ref<Label> AmountText;
    Ref<Button> IncrementButton;
    Ref<Button> DecrementButton;
    Ref<Button> ExchangeButton;

    void Bind(Binder& bind) override;
};

// Turns tool boxes into a tool, one for one.
class WindowLandExpansionRedeemMediator
    : public WindowMediator<WindowLandExpansionRedeemView, WindowLandExpansionRedeemData> {
public:
    void ShowStart() override;

private:
    int BoosterCount() const;
    // Plus and minus hand over a step, not a new count, so the limits of the choice can be kept in
    // one place.
    void OnPlusClicked() { Choose(1); }
    void OnMinusClicked() { Choose(-1); }
    void Choose(int more);
    void OnGameValueChanged(GameValue, int) { Refresh(); }
    void Refresh();
    void OnCollectClicked();

    // Lives in the mediator between clicks, because Choose is told just the step, 1 or -1, and not
    // the count it starts from.
    int _countToExchange = 0;
};

}  // namespace game
