/*
 * Runs the window of a workshop, where the player drags a product from a list into the queue of
 * the building. The queue belongs to the building and the mediator keeps no copy: ShowSlots
 * rebuilds the slots from ResourcesOnCraft, so the three slot references hold only until the next
 * ShowSlots or HideStart. A drag arrives as events of the list, which mark the first free slot on
 * the way out and start the craft on release. The building's own events bring new crafts, the
 * ticking time and the end of a craft.
 */
#include "windows/production/WindowCraftBuilding.h"

#include <memory>
#include <utility>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsManager.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/data/OrderWindowsData.h"

namespace game {

static const Windows<WindowCraftBuildingMediator> windows;
static const Components<WindowCraftActiveSlot, WindowCraftWaitSlotItem> components;

// --- slots ---

void WindowCraftWaitSlotItem::Bind(Binder& bind) {
    bind("_icon", _icon)("_defaultIcon", _defaultIcon)("_description", _description);
}

// The blinking ends first, because a tween stopped halfway leaves the icon partly grey and a
// running one would tint it again. Without a product the default icon and the invitation to drag
// take over.
void WindowCraftWaitSlotItem::Show(std::shared_ptr<const Sprite> product) {
    _blinking.Kill();
    _icon->SetTint({});
    _icon->Object().SetActive(product != nullptr);
    _defaultIcon->SetActive(!product);
    _description->Object().SetActive(true);
    _description->SetText(product ? std::string(LocalizationKeys::UI::TXT_RES_WAITING_CRAFT)
                                  : std::string(LocalizationKeys::UI::TXT_CRAFT_DRAG_RES));
    // Comes last because the move leaves product null, and the lines above still test it.
    _icon->SetSprite(std::move(product));
}

// Goes through Show first, which ends an earlier blink and resets the tint, so the new one starts
// from the plain colour. The text is hidden afterwards because Show turns it on.
void WindowCraftWaitSlotItem::Tempt(std::shared_ptr<const Sprite> product) {
    constexpr Color Grey{0.5f, 0.5f, 0.5f};
    Show(std::move(product));
    _description->Object().SetActive(false);
    _blinking = Engine::Tweens().Tint(Ref<Component>(_icon), Grey, 0.5f).Repeat(-1);
}

void WindowCraftActiveSlot::Bind(Binder& bind) {
    bind("_icon", Icon)("_progressBar", ProgressSlider)("_timer", TimerText);
    bind("_skipButton", SkipButton)("_price", SkipCostText)("_currencyIcon", SkipCostIcon);
}

void WindowCraftBuildingView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_products", Products)("_slots", Slots)("_buySlotButton", BuySlotButton);
    bind("_slotPrice", SlotPriceText)("_slotPriceIcon", SlotPriceIcon);
    bind("_workersCounter", WorkersCounter)("_workersText", WorkersText)("_workersButton", WorkersButton);
    bind("_bubble", Bubble)("_flynote", Flynote)("_worker", Worker)("_skinView", SkinViewComponent);
}

// --- the window ---

std::shared_ptr<const Sprite> WindowCraftBuildingMediator::PictureOf(GameValue value) const {
    return ResourcesManager().Sprite().Get(NameOf(value));
}

void WindowCraftBuildingMediator::ShowStart() {
    using This = WindowCraftBuildingMediator;
    // Building() dereferences MapObject, so without one the window has to close before anything
    // below runs.
    if (!Data().MapObject) return CloseSelf();
    WindowCraftBuildingView& view = Target();
    MapObjectBuildingCraft& building = Building();
    view.SetTitle(TitleOf(building.Type()));
    view.Worker->SetSkin(building.CharacterSkin());
    view.Bubble->Hide();
    view.Flynote->ToggleFlynote(false);
    view.SkinViewComponent->Init(building, LocationManager().BuildingSkin(), WindowsManager());

    std::vector<DraggableList::Item> products;
    // The cells must keep the order of PossibleCrafts, because Product(index) looks up the index
    // of a cell in that same vector. A product that is not unlocked is therefore listed as locked;
    // skipping it would shift the ones after it.
    for (const Link<Resource>& product : Data().PossibleCrafts) {
        products.push_back(
            {ResourcesManager().Sprite().Get(product->AssetName),
             !ItemBubble::IsUnlocked(*this, product->UnlockLevel, product->ExplorationPointsResourceAmount)});
    }
    view.Products->Show(std::move(products));
    ShowSlots();
    ShowWork();
    ShowWorkers();

    Subscribe(view.Products->OnPressed, on<&This::OnPressed>(this));
    Subscribe(view.Products->OnAsked, on<&This::OnAsked>(this));
    Subscribe(view.Products->OnLifted, on<&This::OnLifted>(this));
    Subscribe(view.Products->OnTakenOut, on<&This::OnTakenOut>(this));
    Subscribe(view.Products->OnTakenBack, on<&This::OnTakenBack>(this));
    Subscribe(view.Products->OnReleased, on<&This::OnReleased>(this));
    Subscribe(view.Products->OnScrolling, on<&ItemBubble::Hide>(view.Bubble.Get()));
    Subscribe(view.Bubble->OnFind, on<&This::UseHint>(this));
    Subscribe(view.BuySlotButton->CLICK, on<&This::TryAddSlot>(this));
    Subscribe(view.WorkersButton->CLICK, on<&This::OpenWorkerShop>(this));
    Subscribe(building.OnProductionComplete(), on<&This::OnCraftEnd>(this));
    Subscribe(building.OnNewCraftStarted, on<&This::OnQueueChanged>(this));
    Subscribe(building.OnNewCraftAdded, on<&This::OnQueueChanged>(this));
    Subscribe(building.OnSecondTickCallback(), on<&This::ShowTime>(this));
    Subscribe(LocationManager().Workers().OnWorkersCountUpdated(), on<&This::ShowWorkers>(this));

    UILinkStorageManager().Link(UILinkKey::Window_Craft_Close_Button, view.CloseButton);
    UILinkStorageManager().Link(UILinkKey::Window_Craft_BuyAdditionalCell_Button, view.BuySlotButton);
    if (auto* first = view.Products->CellAt(0))
        UILinkStorageManager().Link(UILinkKey::Window_Craft_MovableObject,
                                    Ref<MovableImageWithScroller>(&first->Icon()));
}

// The references are cleared together with the instances: a slot given back to the pool may be
// handed out again, and ShowTime or Deselect must not write to it then.
void WindowCraftBuildingMediator::HideStart() {
    Target().Products->Release();
    Target().Worker->Rest();
    Target().Slots->ReleaseAllInstances();
    _activeSlot = {};
    _freeSlot = _selectedSlot = {};
}

// The queue as the building has it: what is being made, what waits, and the free places.
void WindowCraftBuildingMediator::ShowSlots() {
    WindowCraftBuildingView& view = Target();
    view.Slots->ReleaseAllInstances();
    _activeSlot = {};
    _freeSlot = _selectedSlot = {};
    // The number of a place is also its position in the queue. With 3 places and 2 crafts, place 0
    // gets the active slot, place 1 waits with the picture of queue[1], and place 2 is free
    // because 2 >= 2. With an empty queue there is no active slot, and place 0 is the first free
    // one.
    const std::vector<GameValue>& queue = Building().ResourcesOnCraft();
    for (int i = 0; i < Building().CurrentCraftSlotAmount(); ++i) {
        if (i == 0 && !queue.empty()) {
            _activeSlot = view.Slots->Get<WindowCraftActiveSlot>();
            _activeSlot->Icon->SetSprite(PictureOf(queue.front()));
            const GameValue booster = Building().Booster();
            _activeSlot->SkipButton->Object().SetActive(booster != GameValue::None);
            if (booster != GameValue::None) _activeSlot->SkipCostIcon->SetSprite(PictureOf(booster));
            // The slot comes from a pool and may still carry the listener of an earlier use, which
            // would make one press ask for payment twice.
            _activeSlot->SkipButton->CLICK.RemoveAll();
            _activeSlot->SkipButton->CLICK.Add(on<&WindowCraftBuildingMediator::TrySkipCraft>(this));
            UILinkStorageManager().Link(UILinkKey::Window_Craft_SpeedUp_Button, _activeSlot->SkipButton);
            continue;
        }
        auto* slot = view.Slots->Get<WindowCraftWaitSlotItem>();
        const bool isFree = size_t(i) >= queue.size();
        slot->Show(isFree ? nullptr : PictureOf(queue[size_t(i)]));
        // The first free place stands at queue.size(), which is where a craft added to the end of
        // the queue will appear.
        if (!isFree || _freeSlot) continue;
        _freeSlot = slot;
        UILinkStorageManager().Link(UILinkKey::Window_Craft_CraftSlot, Ref<Image>(&slot->Icon()));
    }
    // The rebuild can come in the middle of a drag, for example when a craft ends. The slot that
    // was blinking is gone then, so the held product is offered to the new free slot.
    if (const DraggableListCell* held = view.Products->Held(); held && view.Products->IsTakenOut())
        Select(held->Index());
    ShowSlotPrice();
    ShowTime();
}

void WindowCraftBuildingMediator::ShowSlotPrice() {
    WindowCraftBuildingView& view = Target();
    const bool isFull = Building().IsQueueCapacityFull();
    view.BuySlotButton->Object().SetActive(!isFull);
    if (isFull) return;
    view.BuySlotButton->Object().SetAsLastSibling();
    const ResourceAmountModel price = Building().GetSlotBuyData();
    view.SlotPriceText->SetText(std::to_string(price.Amount));
    view.SlotPriceIcon->SetSprite(PictureOf(price.Resource));
}

void WindowCraftBuildingMediator::ShowTime() {
    if (!_activeSlot || Building().ResourcesOnCraft().empty()) return;
    const int left = Building().GetTimeLeft();
    const double whole = Building().ProduceTime(Building().ResourcesOnCraft().front()).TotalSeconds();
    _activeSlot->TimerText->SetText(TimeFormatManager().FormatLeft(left));
    _activeSlot->SkipCostText->SetText(std::to_string(Building().GetSkipCost()));
    // The bar shows what is left and so runs down: 15 of 60 seconds gives 0.25. The division is
    // not cut to an integer because whole is a double, and a craft that takes no time gives 0
    // instead of dividing by zero.
    _activeSlot->ProgressSlider->SetValue(whole > 0 ? float(left / whole) : 0);
}

// Kept apart from ShowSlots, which also runs when a craft is merely added behind others. Callers
// add this one on opening, when the first craft enters the queue and when one ends.
void WindowCraftBuildingMediator::ShowWork() {
    if (Building().ResourcesOnCraft().empty()) {
        Target().Worker->Rest();
    } else {
        Target().Worker->Work(Building().CurrentCharacterAnimation(),
                              PictureOf(Building().ResourcesOnCraft().front()));
    }
}

void WindowCraftBuildingMediator::ShowWorkers() {
    // The left number cannot exceed the right one. With 3 required, enough workers give 3/3, while
    // a single free worker gives a red 1 before /3 and brings up the button to the worker shop. A
    // building that requires none hides the counter.
    const int required = Building().RequiredWorkersAmount();
    const bool isEnough = Building().IsWorkerEnough();
    const int free = std::min(LocationManager().Workers().WorkersCount(Building().WorkerType()), required);
    const std::string amount =
        isEnough ? std::to_string(required) : "<color=red>" + std::to_string(free) + "</color>";
    Target().WorkersCounter->SetActive(required > 0);
    Target().WorkersText->SetText(amount + "/" + std::to_string(required));
    Target().WorkersButton->Object().SetActive(!isEnough);
}

// --- from the list to the queue ---

void WindowCraftBuildingMediator::OpenBubble(int index) {
    const DraggableListCell* cell = Target().Products->CellAt(index);
    if (!cell) return;
    const Resource& product = Product(index);
    const auto ingredients = SortedByOrder(product.CraftResources);
    Target().Bubble->Show(*this,
                          {.Name = product.AssetName,
                           .Product = GameValueOf(product.AssetName),
                           .Time = product.ProduceTime,
                           .Ingredients = DesignModelExtension::ToModel(ingredients),
                           .UnlockLevel = product.UnlockLevel,
                           .ExplorationPoints = product.ExplorationPointsResourceAmount},
                          cell->Object());
}

// The flag for a locked cell makes no difference: OpenBubble passes on the unlock level and the
// points, so the bubble can tell what is still to be reached.
void WindowCraftBuildingMediator::OnAsked(int index, bool) {
    OpenBubble(index);
}

void WindowCraftBuildingMediator::OnLifted(int) {
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Craft_Resource_Dragged);
}

void WindowCraftBuildingMediator::OnTakenOut(int index, PointerEvent&) {
    Target().Bubble->Hide();
    Select(index);
}

void WindowCraftBuildingMediator::Select(int index) {
    // With no free place this becomes empty as well, which OnReleased takes to mean that the queue
    // has no room.
    _selectedSlot = _freeSlot;
    if (_selectedSlot) _selectedSlot->Tempt(ResourcesManager().Sprite().Get(Product(index).AssetName));
}

void WindowCraftBuildingMediator::Deselect() {
    // The exchange empties the member, so a second call does nothing. The slot can be shown as
    // free because Select picks no other kind.
    if (const auto slot = std::exchange(_selectedSlot, {})) slot->Show(nullptr);
}

void WindowCraftBuildingMediator::OnReleased(int index) {
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Craft_Resource_Droped);
    Target().Bubble->Hide();
    // With a slot selected the craft is tried. A product taken out without one found the queue
    // full, and the player is told so. If it was not taken out, the release ends with the sound
    // and the hidden bubble.
    if (_selectedSlot) {
        CreateNewCraft(index);
    } else if (Target().Products->IsTakenOut()) {
        Target().Flynote->OpenFlynote(std::string(LocalizationKeys::UI::TXT_FLYNOTE_NO_EMPTY_SLOT));
    }
}

void WindowCraftBuildingMediator::CreateNewCraft(int index) {
    const auto onWorkersNotEnough = [this] {
        Deselect();
        Target().Flynote->OpenFlynote(std::string(LocalizationKeys::UI::TXT_FLYNOTE_WORKERS_ENOUGH));
    };
    const auto onNotEnoughResources = [this, index](const MapObjectBuildingCraft::Missing& missing) {
        Deselect();
        // Time may pass before this runs, and by then the building may be gone or the last free
        // place taken, so both are tested again.
        const auto retry = [this, index] {
            if (Data().MapObject && _freeSlot) CreateNewCraft(index);
        };
        if (BuyMissing(*this, missing, LocationOpenType::MapObjectBuildingCraft, retry)) return;
        OpenBubble(index);
        Target().Flynote->OpenFlynote(std::string(LocalizationKeys::UI::TXT_ENOUGH_RESOURCES));
    };
    // Each refusal ends in Deselect, so the slot stops blinking. Success needs no such call,
    // because ShowSlots replaces the slots and clears the selection.
    if (Building().TryAddCraft(GameValueOf(Product(index).AssetName), onWorkersNotEnough,
                               onNotEnoughResources, [this] { Deselect(); })) {
        ShowSlots();
        if (Building().ResourcesOnCraft().size() == 1) ShowWork();  // otherwise the worker is busy already
        ShowWorkers();
    }
}

// --- the end of a wait ---

// Collects the product right away: it flies to the player from its slot.
void WindowCraftBuildingMediator::OnCraftEnd() {
    const std::vector<GameValue> ready = Building().GetReadyProducts();
    if (ready.empty()) return;
    // The anchor is taken before ShowSlots gives the active slot back to the pool. Without an
    // active slot the product flies from the building itself.
    const UIAnchor from = _activeSlot ? UIAnchor::Control(_activeSlot->Icon->Object())
                                      : UIAnchor(static_cast<const MapObjectBase&>(Building()));
    FlyingEffectsManager().RewardsEffect().PlayEffect(
        ready.front(), 1,
        {LocationOpenType::MapObjectBuildingCraft,
         AnalyticsManager().AnalyticsDataHandler().GetResourceName(ready.front())},
        from);
    // Has to come before the redraw, since ShowSlots and ShowWork read the queue from the building
    // again.
    Building().OnCraftCollected();
    ShowSlots();
    ShowWork();
}

void WindowCraftBuildingMediator::TrySkipCraft() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (Building().ResourcesOnCraft().empty()) return;
    // The callback holds the building and not the window, and whileAlive ties it to the building,
    // so skipping does not need this window to be open still.
    ConfirmPayment(*this,
                   {.Amount = Building().GetSkipCost(),
                    .Currency = Building().Booster(),
                    .SpeedUpUser = Ref<Tracked>(&Building()),
                    .OpenType = LocationOpenType::MapObjectBuildingCraft},
                   whileAlive(&Building(), [&building = Building()] { building.SkipCraft(); }));
}

// --- slots and workers ---

void WindowCraftBuildingMediator::TryAddSlot() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Target().Bubble->Hide();
    const ResourceAmountModel price = Building().GetSlotBuyData();
    // AddSlot is given ShowSlots to call, which draws the new place and ends in ShowSlotPrice, so
    // the button then shows the next price or disappears at full capacity.
    ConfirmPayment(*this,
                   {.Amount = price.Amount,
                    .Currency = price.Resource,
                    .Question = StringExtensions::Localize("TXT_BUY_SLOT", LocalesCategory::UI),
                    .OpenType = LocationOpenType::MapObjectBuildingCraft},
                   whileAlive(&Building(), [this] { Building().AddSlot([this] { ShowSlots(); }); }));
}

void WindowCraftBuildingMediator::OpenWorkerShop() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OpenWindowAbove(
        WindowType::UI_Window_WorkerShop,
        std::make_shared<WindowWorkerShopData>(Building().WorkerType(), Ref<MapObjectBase>(&Building())));
}

void WindowCraftBuildingMediator::UseHint(GameValue resource) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The windows go first, because the hint leads the player to something in the location behind
    // them.
    WindowsManager().CloseAll();
    LocationManager().Hint().FindResource(resource);
}

}  // namespace game
