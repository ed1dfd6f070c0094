/*
 * Lists the gift boxes that the player owns and hands the chosen one over to placement on the map.
 * ShowStart builds _giftBoxes and the list items side by side, and the handlers use the list's
 * index to find the gift again. Dragging a gift out closes the window and places the object with
 * that finger, while a tap closes it and places the object in view. Both ways describe the cost
 * through PlacementOf.
 */
#include "windows/finds/WindowGiftBox.h"

#include <memory>

#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "core/log/Log.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/location/MapObjectPlacing.h"
#include "windows/location/WindowBuildingPlacement.h"

namespace game {

static const Windows<WindowGiftBoxMediator> windows;

void WindowGiftBoxView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_gifts", Gifts);
}

std::string WindowGiftBoxMediator::GetObjectAssetName(const GiftBox& gift) const {
    const auto& settings = DesignModelManager().GameObjectsSettings;
    // A missing setting gives an empty name instead of an error. ShowStart relies on this to tell
    // which gifts have to be locked.
    const auto nameOf = [](const auto& entry) { return entry ? entry->AssetName : std::string(); };
    switch (gift.Type) {
        case GiftBoxType::Building:
            return nameOf(settings.GetCommonBuildingsSettings(gift.AssetName, false));
        case GiftBoxType::Animal:
            return nameOf(settings.GetAnimalSettings(gift.AssetName));
        case GiftBoxType::Decor:
            return nameOf(settings.GetDecorSettings(gift.AssetName));
        case GiftBoxType::Treasure:
            return nameOf(settings.GetTreasureSettings(gift.AssetName));
    }
    return {};
}

void WindowGiftBoxMediator::ShowStart() {
    _giftBoxes.clear();
    std::vector<DraggableList::Item> items;
    for (const Link<GiftBox>& gift : DesignModelManager().GameObjectsSettings.Settings()->GiftBoxes) {
        const GameValue value = DesignModelExtension::ToGameValue(gift->Resource);
        const std::string object = GetObjectAssetName(*gift);
        // Such a gift is logged once for its kind, even if the player owns none, and still appears
        // in the list, but locked.
        if (object.empty()) {
            MVC::Log::Info(Channel::Info, "[WindowGiftBoxItem] Can't find AssetName for : {0}",
                           gift->AssetName);
        }
        const std::string_view name = NameOf(value);
        // Each box gets an entry of its own: a stock of 3 gives three, a stock of 0 gives none.
        // Both vectors must grow together, or an index would lead to the wrong gift.
        for (int i = 0; i < GameValuesManager().All().Get(value); ++i) {
            _giftBoxes.push_back({value, object});
            items.push_back({.Picture = ResourcesManager().Sprite().Get(name),
                             .IsLocked = object.empty(),
                             .Name = TitleOf(name)});
        }
    }
    Target().Gifts->Show(std::move(items));
    Subscribe(Target().Gifts->OnTakenOut, on<&WindowGiftBoxMediator::OnTakenOut>(this));
    Subscribe(Target().Gifts->OnAsked, on<&WindowGiftBoxMediator::OnAsked>(this));
}

std::shared_ptr<WindowBuildingPlacementData> WindowGiftBoxMediator::PlacementOf(const Gift& gift) const {
    auto placement = std::make_shared<WindowBuildingPlacementData>();
    placement->ResourceType = gift.Value;
    // The price is one unit of the gift's own value, so what is paid for the placement is the box
    // itself.
    placement->Price = 1;
    placement->OpenType = LocationOpenType::WindowGiftBox;
    return placement;
}

void WindowGiftBoxMediator::OnTakenOut(int index, PointerEvent& finger) {
    const Gift gift = _giftBoxes[size_t(index)];
    CloseThen([&](const WindowData&) {
        // The pointer event is passed on, so the placement can follow the finger that took the
        // gift out.
        PlaceFromWindow(LocationManager(), gift.ObjectName, finger, PlacementOf(gift));
    });
}

void WindowGiftBoxMediator::OnAsked(int index, bool isLocked) {
    if (isLocked || Target().Gifts->Held()) return;  // a finger that rests on a gift may still take it along
    const Gift gift = _giftBoxes[size_t(index)];
    // The gift is captured by value, so the callback has its own copy and needs neither this
    // function's variables nor the list.
    CloseThen([this, gift](const WindowData&) {
        PlaceInView(LocationManager(), gift.ObjectName, PlacementOf(gift));
    });
}

}  // namespace game
