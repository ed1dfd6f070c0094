/*
 * Fills two windows: a scrolling list of a building's collections, and a notice that one of them
 * is complete. The scroller asks the mediator for rows by index, and each row draws its collection
 * from the building. A tap on a row's exchange button brings that index back to GetReward, which
 * swaps the collection and opens the reward window. Changes of the game values redraw the rows and
 * the count. Both windows take the building from their data and close at once if there is none.
 */
#include "windows/market/WindowCollections.h"

#include <memory>
#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/rewards/WindowReward.h"

namespace game {

static const Windows<WindowCollectionsMediator, WindowCollectionCompleteMediator> windows;
static const Components<WindowCollectionsCollectionView, WindowCollectionsCollectionItemView> components;

static std::string TitleOf(const Collection& collection) {
    return StringExtensions::Localize(collection.LocalizationKey, LocalesCategory::Collections);
}

// --- a thing ---

void WindowCollectionsCollectionItemView::Bind(Binder& bind) {
    // The same name is bound twice, to get both the image and the switcher that greys it.
    bind("_icon", _icon)("_icon", _grayscaleSwitcher)("_countText", _countText);
    bind("_completeHandler", _completeHandler);
}

// With a count of 0 the icon is grey and the mark is hidden, though the number is still written;
// from 1 on the icon has its colours and the mark shows.
void WindowCollectionsCollectionItemView::SetData(std::shared_ptr<const Sprite> icon, int count) {
    _icon->SetSprite(std::move(icon));
    _grayscaleSwitcher->Switch(count < 1);
    _countText->SetText(std::to_string(count));
    _completeHandler->SetActive(count > 0);
}

// --- a collection ---

void WindowCollectionsCollectionView::Bind(Binder& bind) {
    bind("_collectionItemsFactory", _collectionItemsFactory)("_collectionNameText", _collectionNameText);
    bind("_rewardCountText", _rewardCountText)("_rewardIcon", _rewardIcon);
    bind("_exchangeButton", _exchangeButton);
    _exchangeButton->CLICK.Add(on<&WindowCollectionsCollectionView::OnClick>(this));
}

// Returns the items to their pool and drops the listener, so that a row used again starts empty.
// GetCellView adds the listener anew each time it fills a row.
void WindowCollectionsCollectionView::OnDisable() {
    _collectionItemsFactory->ReleaseAllInstances();
    CollectClicked.RemoveAll();
}

// The index is a place in the building's list of collections and must be within it, as it is not
// checked here. The reward and the completeness are asked for by the same index.
void WindowCollectionsCollectionView::SetCollectionView(const MapObjectBuildingCollection& building,
                                                        int index) {
    // Kept for OnClick. A row can stand for another collection after scrolling, so this has to be
    // set on every fill.
    _id = index;
    const Collection& collection = *building.Collections()[size_t(index)];
    const SpriteResources& sprites = building.ResourcesManager().Sprite();
    const ResourceAmountModel reward = building.GetReward(index);
    _rewardIcon->SetSprite(sprites.Get(NameOf(reward.Resource)));
    _rewardCountText->SetText("x" + std::to_string(reward.Amount));
    _collectionNameText->SetText(TitleOf(collection));
    // A row can be filled again without having been disabled, and the new items would then be
    // added to the old ones.
    _collectionItemsFactory->ReleaseAllInstances();
    for (const Link<Resource>& resource : collection.Resources) {
        const GameValue value = DesignModelExtension::ToGameValue(resource);
        _collectionItemsFactory->Get<WindowCollectionsCollectionItemView>()->SetData(
            sprites.Get(NameOf(value)), building.GameValuesManager().All().Get(value));
    }
    // The button is hidden, not greyed, until the building reports the collection as complete.
    _exchangeButton->Object().SetActive(building.IsComplete(index));
}

// --- the window ---

void WindowCollectionsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_collectionsAmountText", CollectionsAmountText)("_scroller", Scroller);
    bind("_scrollerCell", ScrollerCell);
}

void WindowCollectionsMediator::ShowStart() {
    // This has to come first, since ShowCount uses the building without a check.
    if (!Data().MapObject) return CloseSelf();
    // The source is set before the reload, which needs it for the number, the size and the content
    // of the rows.
    Target().Scroller->SetSource(this);
    Target().Scroller->Reload();
    ShowCount();
    Subscribe(GameValuesManager().All().UIChanged(), on<&WindowCollectionsMediator::Update>(this));
}

// Needs a building, which both callers make sure of. With 2 of 5 collections complete, the title
// is followed by 2/5.
void WindowCollectionsMediator::ShowCount() {
    Target().CollectionsAmountText->SetText(std::string(LocalizationKeys::UI::TITLE_COLLECTIONS_COMPLETED) +
                                            " " +
                                            std::to_string(Data().MapObject->CompletedCollectionCount()) +
                                            "/" + std::to_string(Data().MapObject->Collections().size()));
}

int WindowCollectionsMediator::GetNumberOfCells(ScrollList&) {
    // Without a building the list has no rows, so GetCellView is not asked to draw one from
    // nothing.
    return Data().MapObject ? int(Data().MapObject->Collections().size()) : 0;
}

float WindowCollectionsMediator::GetCellViewSize(ScrollList&, int) {
    // All rows are as high as the template cell, whatever they contain.
    return Target().ScrollerCell->Object().Rectangle()->Size().Y;
}

Component* WindowCollectionsMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* row = list.GetCell(Target().ScrollerCell);
    row->SetCollectionView(*Data().MapObject, dataIndex);
    row->CollectClicked.Add(on<&WindowCollectionsMediator::GetReward>(this));
    return row;
}

void WindowCollectionsMediator::Update(GameValue, int) {
    if (!Data().MapObject) return;
    // Keeping the position leaves the player at the collection just swapped instead of jumping
    // back to the start.
    Target().Scroller->ReloadKeepingPosition();
    ShowCount();
}

void WindowCollectionsMediator::GetReward(int index) {
    const Ref<MapObjectBuildingCollection> building = Data().MapObject;
    // Completeness is tested again at the tap, so a row that is out of date cannot start a swap.
    if (!building || !building->IsComplete(index)) return;
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Collection_Exchange);
    // The reward data is taken before the swap, so that it describes the collection as it stood
    // until then. The window opens only after the swap is made.
    const auto reward = building->RewardWindowData(index);
    building->ApplyCollection(index);
    OpenWindowAbove(WindowType::UI_Window_Rewards, reward);
}

// --- the news ---

void WindowCollectionCompleteView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_description", DescriptionText)("_resourceIcon", ResourceIcon);
    bind("_resourceCounter", ResourceCounter)("_applyButton", ApplyButton);
}

void WindowCollectionCompleteMediator::ShowStart() {
    if (!Data().MapObject) return CloseSelf();
    const MapObjectBuildingCollection& building = *Data().MapObject;
    // Despite its name, the Collection field is an index into the building's list, used for the
    // reward here and for the title below.
    const ResourceAmountModel reward = building.GetReward(Data().Collection);
    WindowCollectionCompleteView& view = Target();
    view.DescriptionText->SetText(LocalizationKeys::UI::TXT_COLLECTION_COMPLETE(
        TitleOf(*building.Collections()[size_t(Data().Collection)])));
    view.ResourceIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(reward.Resource)));
    view.ResourceCounter->SetText("x" + std::to_string(reward.Amount));
    Subscribe(view.ApplyButton->CLICK, on<&WindowCollectionCompleteMediator::Apply>(this));
}

void WindowCollectionCompleteMediator::Apply() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The lambda captures nothing and gets the window's data as its argument, so it does not
    // depend on this mediator.
    CloseThen([](const WindowCollectionCompleteData& data) {
        // Acts as if the player had tapped the building, which then decides by itself what to
        // open. There is no real pointer event, so the handler gets null.
        if (data.MapObject) data.MapObject->OnPointerUp(nullptr);
    });
}

}  // namespace game
