/*
 * Shows what the next expansion of a piece of land needs, opens the land when all is there, and
 * exchanges tool boxes for missing tools in a second window. ShowStart makes one tool view for
 * each needed resource, and UpdateItems fills them from the player's current values, so it can be
 * run again whenever those change. A tool reports its type when its redeem button is pressed, and
 * that type goes to the second window together with the booster of the land. There the player only
 * picks a number until the exchange is confirmed. Both windows read the same store of values.
 */
#include "windows/finds/WindowLandExpansion.h"

#include <algorithm>
#include <memory>
#include <string>

#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "mapobjects/finds/MapObjectLandExpansion.h"
#include "net/design/DesignModelExtension.h"
#include "net/design/MapFeatures.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowLandExpansionMediator, WindowLandExpansionRedeemMediator> windows;
static const Components<WindowLandExpansionToolView> components;

namespace {

// Title and description are both looked up by the name of the value, so the tooltip needs no texts
// of its own.
void Explain(WindowTooltipDescriptionItem& item, GameValue value) {
    const std::string_view name = NameOf(value);
    item.SetTitle(TitleOf(name));
    item.SetDescription(DescriptionOf(name));
}

}  // namespace

// --- a tool ---

void WindowLandExpansionToolView::Bind(Binder& bind) {
    bind("_icon", _icon)("_icon", _infoTooltip)("_amountText", _amountText)("_progressBar", _progressBar);
    bind("_completeIcon", _completeIcon)("_redeemButton", _redeemButton)("_hintButton", _hintButton);
    _redeemButton->CLICK.Add(on<&WindowLandExpansionToolView::Redeem>(this));
    _hintButton->CLICK.Add(on<&WindowLandExpansionToolView::Hint>(this));
}

// ShowStart adds its listeners each time it takes a tool from the factory. If they outlived the
// use, a tool taken again would answer one press twice.
void WindowLandExpansionToolView::OnDisable() {
    OnRedeemClickedAction.RemoveAll();
    OnHintClickedAction.RemoveAll();
}

void WindowLandExpansionToolView::SetView(GameValue type, std::shared_ptr<const Sprite> icon, int count,
                                          int needCount) {
    // Anything beyond the need is cut off for display: 7 of 5 reads 5/5 with a full bar, while 2
    // of 5 reads 2/5 and offers the redeem and hint buttons.
    const bool isComplete = count >= needCount;
    _type = type;
    _icon->SetSprite(std::move(icon));
    Explain(*_infoTooltip, type);
    _amountText->SetText(Format("{0}/{1}", std::min(count, needCount), needCount));
    // The upper end is at least 1, so a need of 0 does not give the slider a range without width.
    _progressBar->SetRange(0, float(std::max(needCount, 1)));
    _progressBar->SetValue(float(std::min(count, needCount)));
    _completeIcon->SetActive(isComplete);
    _redeemButton->Object().SetActive(!isComplete);
    _hintButton->Object().SetActive(!isComplete);
}

// --- the land ---

void WindowLandExpansionView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoButton", InfoButton)("_factory", Factory)("_expandButton", ExpandButton);
    bind("_toolBoxIcon", ToolBoxIcon)("_toolBoxIcon", ToolBoxTooltip)("_toolBoxCount", ToolBoxCount);
    bind("_explorationPointsHandler", ExplorationPointsHandler);
    bind("_explorationPointsIcon", ExplorationPointsIcon)("_explorationPointsText", ExplorationPointsText);
}

void WindowLandExpansionMediator::ShowStart() {
    using This = WindowLandExpansionMediator;
    // Without a land, or with nothing left to expand, the window closes before any tool is made or
    // any event is subscribed to.
    if (!Data().Land || !Data().Land->NextExpansion()) return CloseSelf();
    WindowLandExpansionView& view = Target();
    const Link<LandExpansion> next = Data().Land->NextExpansion();
    const SpriteResources& sprites = ResourcesManager().Sprite();
    // The tools are only created and connected here. Their contents come from UpdateItems, which
    // must therefore run after this loop and finds them by the same index.
    for (size_t i = 0; i < next->UnlockResources.size(); ++i) {
        auto* tool = view.Factory->Get<WindowLandExpansionToolView>();
        tool->OnRedeemClickedAction.Add(on<&This::RedeemItem>(this));
        tool->OnHintClickedAction.Add(on<&This::UseHint>(this));
        _tools.emplace_back(tool);
    }
    view.ToolBoxIcon->SetSprite(sprites.Get(NameOf(Data().Land->Booster())));
    Explain(*view.ToolBoxTooltip, Data().Land->Booster());
    view.ExplorationPointsIcon->SetSprite(
        sprites.Get(NameOf(DesignModelExtension::ToGameValue(next->ExplorationPointsResource))));
    UpdateItems();
    Subscribe(view.ExpandButton->CLICK, on<&This::OnExpandClicked>(this));
    Subscribe(view.InfoButton->CLICK, on<&This::OpenInfoWindow>(this));
    Subscribe(GameValuesManager().All().Changed(), on<&This::OnGameValueChanged>(this));
}

void WindowLandExpansionMediator::HideStart() {
    // The views go back to the factory, and the references are dropped with them, so that the next
    // showing does not begin with tools of this one.
    Target().Factory->ReleaseAllInstances();
    _tools.clear();
}

void WindowLandExpansionMediator::UpdateItems() {
    const Link<LandExpansion> next = Data().Land ? Data().Land->NextExpansion() : Link<LandExpansion>();
    // Once the last expansion is done there is no next one to describe, and the window is left as
    // it is.
    if (!next) return;
    WindowLandExpansionView& view = Target();
    const AllGameValuesHandler& values = GameValuesManager().All();
    const std::vector<ResourceAmountModel> tools = DesignModelExtension::ToModel(next->UnlockResources);
    bool isAllCollected = true;
    // The views were made for the expansion that was next when the window opened. If the next one
    // needs a different number of resources, the shorter list sets the limit.
    for (size_t i = 0; i < std::min(tools.size(), _tools.size()); ++i) {
        const auto& [order, type, amount] = tools[i];
        _tools[i]->SetView(type, ResourcesManager().Sprite().Get(NameOf(type)), values.Get(type), amount);
        isAllCollected &= values.Get(type) >= amount;
    }
    view.ToolBoxCount->SetText(std::to_string(values.Get(Data().Land->Booster())));
    // Two conditions govern the button. Too few exploration points hide it and show the points in
    // its place; with enough points it is visible, but can be pressed only when no tool is
    // missing. An expansion that needs no tools counts as collected.
    view.ExpandButton->SetInteractable(isAllCollected);
    const bool isKnown = Data().Land->IsExplorationPointsEnough();
    view.ExpandButton->Object().SetActive(isKnown);
    view.ExplorationPointsHandler->SetActive(!isKnown);
    view.ExplorationPointsText->SetText(
        Format("{0}/{1}", values.Get(DesignModelExtension::ToGameValue(next->ExplorationPointsResource)),
               next->ExplorationPointsResourceAmount));
}

void WindowLandExpansionMediator::RedeemItem(GameValue type) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OpenWindowAbove(WindowType::UI_Window_LandExpansion_Redeem,
                    std::make_shared<WindowLandExpansionRedeemData>(type, Data().Land->Booster()));
}

void WindowLandExpansionMediator::UseHint() {
    // The window has to be gone first, since the hint points at something on the map behind it.
    CloseThen([this](const WindowLandExpansionData&) {
        LocationManager().Hint().FindMapObjectByType("Building_DeliveryPlatform");
    });
}

void WindowLandExpansionMediator::OnExpandClicked() {
    // The land is taken from the data handed to the callback and checked again, because this runs
    // as part of closing. Whether the tools suffice is not asked here: UpdateItems has already
    // decided that through the state of the button.
    CloseThen([](const WindowLandExpansionData& data) {
        SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Land_Expansion);
        if (data.Land) data.Land->OpenZone();
    });
}

void WindowLandExpansionMediator::OpenInfoWindow() {
    OpenWindowAbove(WindowType::UI_Window_LandExpansion_Info,
                    std::make_shared<WindowPageInfoData>("TXT_INFO_EXPANSION_"));
}

// --- tool boxes ---

void WindowLandExpansionRedeemView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_buildingToolIcon", BuildingToolIcon)("_buildingToolCountText", BuildingToolCountText);
    bind("_collectedToolIcon", CollectedToolIcon)("_collectedToolCountText", CollectedToolCountText);
    bind("_amountText", AmountText)("_incrementButton", IncrementButton);
    bind("_decrementButton", DecrementButton)("_exchangeButton", ExchangeButton);
}

void WindowLandExpansionRedeemMediator::ShowStart() {
    using This = WindowLandExpansionRedeemMediator;
    WindowLandExpansionRedeemView& view = Target();
    // The choice starts from nothing at each showing, so a number picked for another tool is not
    // carried over.
    _countToExchange = 0;
    view.BuildingToolIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(Data().Booster)));
    view.CollectedToolIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(Data().Resource)));
    Subscribe(view.IncrementButton->CLICK, on<&This::OnPlusClicked>(this));
    Subscribe(view.DecrementButton->CLICK, on<&This::OnMinusClicked>(this));
    Subscribe(view.ExchangeButton->CLICK, on<&This::OnCollectClicked>(this));
    Subscribe(GameValuesManager().All().Changed(), on<&This::OnGameValueChanged>(this));
    Refresh();
}

int WindowLandExpansionRedeemMediator::BoosterCount() const {
    return GameValuesManager().All().Get(Data().Booster);
}

void WindowLandExpansionRedeemMediator::Choose(int more) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The choice stays between 0 and the stock of boosters. With 3 in stock and 3 chosen, one more
    // leaves it at 3, and one less than 0 stays 0.
    _countToExchange = std::clamp(_countToExchange + more, 0, BoosterCount());
    Refresh();
}

void WindowLandExpansionRedeemMediator::Refresh() {
    const WindowLandExpansionRedeemView& view = Target();
    // The numbers are a preview at a rate of one to one. With 5 boosters, 10 tools and 2 chosen,
    // the window shows 3 boosters left and 12 tools, though nothing has been spent yet.
    const int left = BoosterCount() - _countToExchange;
    view.AmountText->SetText(std::to_string(_countToExchange));
    view.BuildingToolCountText->SetText(std::to_string(left));
    view.CollectedToolCountText->SetText(
        std::to_string(GameValuesManager().All().Get(Data().Resource) + _countToExchange));
    view.DecrementButton->SetInteractable(_countToExchange > 0);
    // A booster must be left over to add another, so the button goes dead as soon as the whole
    // stock is chosen.
    view.IncrementButton->SetInteractable(left > 0);
    view.ExchangeButton->SetInteractable(_countToExchange > 0);
}

void WindowLandExpansionRedeemMediator::OnCollectClicked() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    AllGameValuesHandler& values = GameValuesManager().All();
    // The stock may have changed since the number was picked, so it is checked once more. If it no
    // longer suffices, nothing is exchanged and the window stays open.
    if (_countToExchange == 0 || !values.IsEnough(Data().Booster, _countToExchange)) return;
    // The boosters are taken before the tools are given, and both use the same number, which keeps
    // the exchange at one to one.
    values.Remove(Data().Booster, _countToExchange);
    values.Add(Data().Resource, _countToExchange, true);
    CloseSelf();
}

}  // namespace game
