/*
 * Lists the letters of the remote and the local inbox, opens one at a time, and claims its gifts
 * or follows its link. The shared state is _letter: ShowPreviews clears it, Open sets it, and the
 * handlers for mail, the action button and the timer test it to know whether a letter is on
 * screen. Open copies what it needs into an OpenLetter, so that the later steps don't depend on
 * the letter's class. Removing a letter only marks it in its inbox; it stays on screen until the
 * player goes back or another window takes over.
 */
#include "windows/daily/WindowInbox.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <utility>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/design/DesignModelExtension.h"
#include "profile/InboxManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/rewards/WindowReward.h"

namespace game {

static const Windows<WindowInboxMediator> windows;
static const Components<InboxItemView, InboxPreviewItemView> components;

using Keys = LocalizationKeys::UI;

// Inbox is a reference to the handler that the letter came from, as reading and removal must be
// marked there. Inbox and Id are given on creation, and TryRead fills in the rest.
struct WindowInboxMediator::OpenLetter {
    InboxHandler& Inbox;
    Guid Id;
    std::string Body, Button, Image;  // keys
    std::vector<ResourceAmountModel> Gifts;
    bool IsEarly = false;  // brings something that only the next configuration or version knows
    std::string Link;
    DeleteCondition Deletion = DeleteCondition::Manual;
    DateTime ExpirationDate;

    // The kinds of letters have the same members.
    template <class Item>
    bool TryRead(const IInboxItem& source, const ManagersGetters& game) {
        // A letter of another class gives null and leaves all the fields untouched, so Open can
        // try one class after another on the same object.
        const auto* item = dynamic_cast<const Item*>(&source);
        if (!item) return false;
        Body = item->Body;
        Button = item->Button;
        Image = item->Image;
        // Decided at compile time for each class. Letters with gifts keep an empty Link and Manual
        // deletion; the others keep an empty Gifts and bring their own link, deletion rule and end
        // date.
        if constexpr (requires { item->Gifts; }) {
            ReadGifts(item->Gifts, game);
            // A single unknown resource holds back the whole letter: of two gifts, one of them
            // None, neither is shown or can be claimed. IsEarly remembers why the list is empty,
            // so that Open doesn't take the letter for a finished one.
            IsEarly = Contains(Gifts, GameValue::None, &ResourceAmountModel::Resource);
            if (IsEarly) Gifts.clear();
        } else {
            Link = item->Link;
            Deletion = item->DeleteCondition;
            ExpirationDate = item->ExpirationDate;
        }
        return true;
    }
    void ReadGifts(const std::vector<ResourceAmount>& gifts, const ManagersGetters&) {
        Gifts = DesignModelExtension::ToModel(gifts);
    }
    // The type of the letter's Gifts picks the overload. These gifts name their resource by id, so
    // its settings must be looked up first.
    void ReadGifts(const std::vector<ResourceReward>& gifts, const ManagersGetters& game) {
        for (const ResourceReward& gift : gifts) {
            Gifts.push_back(DesignModelExtension::ToModel(
                game.DesignModelManager().GameObjectsSettings.GetResourcesSettings(gift.ResourceId, true),
                gift.Amount));
        }
    }
};

// --- the list ---

void InboxPreviewItemView::Bind(Binder& bind) {
    bind("_icon", _icon)("_title", _title)("_button", _button)("_badge", _badge);
}

void InboxPreviewItemView::OnCreate() {
    // Subscribed here and not in Init, because Init runs again whenever the pooled item gets
    // another letter. It only replaces _onClick, so one click never runs the actions of earlier
    // letters.
    _button->CLICK.Add(on<&InboxPreviewItemView::OnClick>(this));
}

void InboxPreviewItemView::Init(const InboxItemData& item, const ManagersGetters& game,
                                std::function<void()> onClick) {
    _icon->SetSprite(game.ResourcesManager().Sprite().Get(item.Item->PreviewImage));
    _title->SetText(StringExtensions::Localize(item.Item->Title, LocalesCategory::UI));
    _badge->SetActive(item.New);
    _onClick = std::move(onClick);
}

void InboxPreviewItemView::OnClick() {
    const auto onClick = _onClick;  // a copy, in case the call gives this item to another letter
    onClick();
}

void InboxItemView::Bind(Binder& bind) {
    bind("_icon", Icon)("_textScroll", TextScroll)("_description", Description);
    bind("_rewardsPool", RewardsPool)("_timer", Timer)("_timerText", TimerText);
    bind("_actionButton", ActionButton)("_actionLabel", ActionLabel)("_backButton", BackButton);
}

void WindowInboxView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_previews", Previews)("_previewScroll", PreviewScroll)("_previewPool", PreviewPool);
    bind("_noLettersLabel", NoLettersLabel)("_letter", Letter)("_letters", Letters);
}

void WindowInboxMediator::ShowStart() {
    // Every letter view is wired up in advance, since Open picks one of them by the letter's type.
    for (const Ref<InboxItemView>& letter : Target().Letters) {
        Subscribe(letter->BackButton->CLICK, on<&WindowInboxMediator::ShowPreviews>(this));
        Subscribe(letter->ActionButton->CLICK, on<&WindowInboxMediator::OnAction>(this));
    }
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
              on<&WindowInboxMediator::OnSecondTick>(this));
    Subscribe(NetManager().Inbox().Items().Received(), on<&WindowInboxMediator::OnMail>(this));
    ShowPreviews();
    Target().PreviewScroll->SetNormalizedPosition({0, 1});  // to the new letters
}

// Updates the list, unless the player is reading a letter.
void WindowInboxMediator::OnMail(const GetInboxResponse&) {
    if (!_letter) ShowPreviews();
}

void WindowInboxMediator::ShowPreviews() {
    _letter.reset();
    Target().SetTitle(std::string(Keys::TITLE_MAIL));
    Target().Letter->Object().SetActive(false);
    Target().Previews->SetActive(true);
    // Get takes these instances again below, and HideUnusedInstances hides what is left. When five
    // letters become three, three rows are filled anew and two disappear.
    Target().PreviewPool->PutInstancesToPool();

    struct Entry {
        InboxItemData Item;
        InboxHandler* Inbox;
    };
    std::vector<Entry> letters;
    for (InboxHandler* inbox :
         std::initializer_list<InboxHandler*>{&InboxManager().Remote(), &InboxManager().Local()}) {
        for (InboxItemData& item : inbox->Items())
            letters.push_back({std::move(item), inbox});
    }
    // New ones first, and the latest of them.
    std::ranges::stable_sort(letters, std::greater(), [](const Entry& entry) {
        // Compares New first and the date only between equals, so an unread letter from May comes
        // before a read one from June. Full ties stay in the order of collection, remote before
        // local.
        return std::pair(entry.Item.New, entry.Item.Item->CreatedOn);
    });
    // From below, so that letters keep their rows when new mail comes: the player may press one of them.
    for (const Entry& entry : letters | std::views::reverse) {
        // The callback holds its own copy of the entry, because the vector is gone by the time the
        // player clicks.
        Target().PreviewPool->Get<InboxPreviewItemView>(0)->Init(
            entry.Item, *this, [this, entry] { Open(entry.Item, *entry.Inbox); });
    }
    Target().PreviewPool->HideUnusedInstances();
    Target().NoLettersLabel->SetActive(letters.empty());
}

// --- a letter ---

void WindowInboxMediator::Open(const InboxItemData& item, InboxHandler& inbox) {
    const IInboxItem& source = *item.Item;
    auto letter = std::make_shared<OpenLetter>(OpenLetter{.Inbox = inbox, .Id = source.Id});
    // The first class that fits ends the chain. If none does, the method returns before _letter is
    // set, so the list stays on screen and the letter isn't marked as read.
    if (!letter->TryRead<SupportInfoInboxItem>(source, *this) &&
        !letter->TryRead<SupportRewardInboxItem>(source, *this) &&
        !letter->TryRead<InboxContentUpdateInfo>(source, *this) &&
        !letter->TryRead<InboxNewsFeedReward>(source, *this) &&
        !letter->TryRead<InboxNewsFeedInfo>(source, *this))
        return Console::Error(Format("Inbox item {0} failed to create mediator", NameOf(source.Type())));
    _letter = letter;
    inbox.MarkAsRead(letter->Id);

    // The first view is the fallback for types without a view of their own, so Letters must not be
    // empty. If several names match, the last one wins.
    Target().Letter = Target().Letters.front();
    for (const Ref<InboxItemView>& own : Target().Letters)
        if (own->Object().Name() == NameOf(source.Type())) Target().Letter = own;
    Target().Previews->SetActive(false);
    Target().SetTitle(StringExtensions::Localize(source.Title, LocalesCategory::UI));
    const InboxItemView& view = *Target().Letter;
    view.Object().SetActive(true);
    view.Icon->SetSprite(ResourcesManager().Sprite().GetSpriteFromTextureMail(letter->Image));
    view.Description->SetText(StringExtensions::Localize(letter->Body, LocalesCategory::UI));
    view.TextScroll->SetNormalizedPosition({0, 1});
    view.ActionLabel->SetText(StringExtensions::Localize(letter->Button, LocalesCategory::UI));
    view.ActionButton->Object().SetActive(!letter->Gifts.empty() || !letter->Link.empty());
    view.RewardsPool->Object().SetActive(!letter->Gifts.empty());
    ShowRewards(*view.RewardsPool, letter->Gifts, ResourcesManager().Sprite());
    // A letter that never expires has an end date that is too far away for a countdown.
    view.Timer->SetActive(letter->Deletion == DeleteCondition::ByExpiration &&
                          DateHelper::SecondsLeft(letter->ExpirationDate) < std::numeric_limits<int>::max());
    // Fills in the countdown now, instead of leaving old text until the next tick.
    OnSecondTick();

    // Nothing is left to claim or to follow. A Manual letter with a link therefore waits for
    // OnAction, a ByExpiration one for its timer, and an early one stays for later, while an Auto
    // letter is removed as soon as it is opened.
    const bool isDone = letter->Gifts.empty() && letter->Link.empty() && !letter->IsEarly;
    if (letter->Deletion == DeleteCondition::Auto || (letter->Deletion == DeleteCondition::Manual && isDone))
        Remove();
}

void WindowInboxMediator::OnAction() {
    if (!_letter) return;
    if (!_letter->Gifts.empty()) return Claim();
    // A letter with an end date stays in the inbox after its link is opened, and can be read again
    // until the time is up.
    if (_letter->Deletion == DeleteCondition::Manual) Remove();
    Engine::Device().OpenAddress(_letter->Link);
}

// The letter goes within the frame in which its gifts become the player's, so they are given once.
void WindowInboxMediator::Claim() {
    // Emptied before anything else, so another press can't get here with the same gifts.
    const std::vector<ResourceAmountModel> gifts = std::exchange(_letter->Gifts, {});
    Remove();
    auto reward = std::make_shared<WindowRewardData>(
        gifts, RewardSource{LocationOpenType::Inbox, std::string(NameOf(LocationOpenType::Inbox))});
    reward->Back = whileAlive(this, [this] { WindowsManager().Open(WindowType::UI_Window_Inbox); });
    WindowsManager().ForceOpen(WindowType::UI_Window_Rewards, reward);
}

void WindowInboxMediator::OnSecondTick() {
    if (!_letter || _letter->Deletion != DeleteCondition::ByExpiration) return;
    // With 5 seconds left only the text changes. At 0 or below the timer is hidden and Deletion
    // becomes Manual, which makes later ticks return at the top, so the expiry is handled once.
    // The letter stays open for the player to finish.
    const int left = DateHelper::SecondsLeft(_letter->ExpirationDate);
    Target().Letter->TimerText->SetText(TimeFormatManager().FormatLeft(left));
    if (left > 0) return;
    Target().Letter->Timer->SetActive(false);
    _letter->Deletion = DeleteCondition::Manual;
    Remove();
}

// Needs an open letter. _letter itself is kept, which OnAction relies on when it reads the link
// afterwards.
void WindowInboxMediator::Remove() {
    _letter->Inbox.MarkAsRemove(_letter->Id);
}

}  // namespace game
