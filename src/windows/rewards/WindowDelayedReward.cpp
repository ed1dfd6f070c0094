/*
 * Runs two reward windows: one shows the rewards as pooled items under a text, the other shows
 * what was exchanged and what was given for it in two lists of rows. The claim button only closes
 * the window; the rewards are handed over when it starts to hide. For the lists, the mediator
 * gives each scroll delegate its resources, and the list then asks the delegate for the number,
 * height and content of its rows.
 */
#include "windows/rewards/WindowDelayedReward.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowDelayedRewardExchangeMediator, WindowDelayedRewardMediator> windows;
static const Components<WindowDelayedRewardCellView, WindowDelayedRewardScrollDelegate> components;

namespace {

// Has to match the number of slots bound in a row. With fewer slots some resources would never be
// shown, with more some would appear twice.
constexpr int CellsPerRow = 3;

}  // namespace

// --- what was earned ---

void WindowDelayedRewardView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_informationText", InformationText)("_claimButton", ClaimButton);
    bind("_itemPoolFactory", ItemPoolFactory);
}

void WindowDelayedRewardMediator::ShowStart() {
    const std::string& text = Data().BodyText;
    // The text from the data is localized just like the default, so it has to be a key too.
    Target().InformationText->SetText(StringExtensions::Localize(
        text.empty() ? "TXT_DELAYED_REWARD_ACTIVITY_INFO" : text, LocalesCategory::UI));
    ShowRewards(*Target().ItemPoolFactory, Data().Rewards, ResourcesManager().Sprite());
    Subscribe(Target().ClaimButton->CLICK, on<&WindowDelayedRewardMediator::Close>(this));
}

void WindowDelayedRewardMediator::HideStart() {
    Target().ItemPoolFactory->ReleaseAllInstances();
    // Done here rather than on the click, so the hand-over is tied to the window hiding and not to
    // the button.
    Data().HandOver(Managers());
}

// --- what was exchanged ---

void WindowDelayedRewardCellView::Bind(Binder& bind) {
    bind("_items", _items);
}

void WindowDelayedRewardCellView::SetData(const std::vector<ResourceAmountModel>& resources, size_t start,
                                          SpriteResources& sprites) {
    for (size_t i = 0; i < _items.size(); ++i) {
        // Slots past the end are hidden, as a reused row may still show old items: with 7
        // resources and a start of 6, only the first slot stays.
        const bool isShown = start + i < resources.size();
        _items[i]->Object().SetActive(isShown);
        if (isShown) ShowReward(*_items[i], resources[start + i], sprites);
    }
}

void WindowDelayedRewardScrollDelegate::Bind(Binder& bind) {
    bind("_scroller", _scroller)("_row", _row);
}

void WindowDelayedRewardScrollDelegate::SetData(std::vector<ResourceAmountModel> resources,
                                                SpriteResources& sprites) {
    // Resources and sprites are stored before the list gets its source, because every answer to
    // the list is taken from them.
    _resources = std::move(resources);
    _sprites = &sprites;
    _scroller->SetSource(this);
}

int WindowDelayedRewardScrollDelegate::GetNumberOfCells(ScrollList&) {
    // Rounds up, so a partly filled row counts: 7 resources give 3 rows, 6 give 2, and none give
    // 0.
    return (int(_resources.size()) + CellsPerRow - 1) / CellsPerRow;
}

float WindowDelayedRewardScrollDelegate::GetCellViewSize(ScrollList&, int) {
    return _row->Object().Rectangle()->Size().Y;
}

Component* WindowDelayedRewardScrollDelegate::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* row = list.GetCell(_row);
    // Row 2 starts at resource 6. The row gets the whole vector and finds the end by itself.
    row->SetData(_resources, size_t(dataIndex) * CellsPerRow, *_sprites);
    return row;
}

void WindowDelayedRewardExchangeView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_informationText", InformationText)("_claimButton", ClaimButton);
    bind("_exchangeScroller", ExchangeScroller)("_rewardsScroller", RewardsScroller);
}

void WindowDelayedRewardExchangeMediator::ShowStart() {
    const std::string location = TitleOf(NameOf(Data().LocationType), LocalesCategory::UI);
    Target().SetTitle(LocalizationKeys::UI::TITLE_LOCATION_CLOSED(location));
    Target().InformationText->SetText(LocalizationKeys::UI::TXT_DELAYED_REWARD_INFO(location));
    // Each delegate gets its own copy, so the window's data stays complete for HandOver.
    Target().ExchangeScroller->SetData(Data().ExchangeResources, ResourcesManager().Sprite());
    Target().RewardsScroller->SetData(Data().Rewards, ResourcesManager().Sprite());
    Subscribe(Target().ClaimButton->CLICK, on<&WindowDelayedRewardExchangeMediator::Close>(this));
}

}  // namespace game
