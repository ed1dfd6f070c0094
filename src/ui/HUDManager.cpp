/*
 * Builds the HUD from the configurations in HUDItems(). Initialize puts the container on the HUD
 * layer and makes one controller for each configuration. LoadItem makes the visible object for a
 * configuration, and Item finds it again through its controller. If the container is missing, the
 * controllers still exist, but LoadItem returns null.
 */
#include "ui/HUDManager.h"

#include <string>

#include "core/data/ConstPath.h"
#include "core/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "ui/UILayersManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/hud/HUDBehavioursHandler.h"
#include "ui/hud/HUDItemConfig.h"
#include "ui/hud/HUDItemController.h"

namespace game {
namespace {

// Indexed by the value of a configuration's Anchor, so the order here must follow that enum.
constexpr const char* Panels[] = {
    "", "_top", "_left", "_right", "_bottomLeftCorner", "_bottomLeft", "_bottomRightCorner", "_bottomRight"};

std::shared_ptr<const Template> Load(std::string_view name) {
    return Template::Load(std::string(ConstPath::HUD_PATH).append(name));
}

}  // namespace

HUDManager::HUDManager() = default;
// Defined here, where HUDItemController is a complete type, as the unique_ptrs in _items need it
// to delete their objects.
HUDManager::~HUDManager() = default;

void HUDManager::InitializeHandlers() {
    // Behaviours() dereferences this pointer unchecked, so it may be called only after this step.
    _behaviours = &AddHandler(std::make_unique<HUDBehavioursHandler>());
}

void HUDManager::Initialize() {
    BaseManager::Initialize();
    if (const auto container = Load("HUDContainer")) {
        _container = &container->Instantiate(&UILayersManager().GetLayer(UILayer::HUD).Object());
    } else {
        MVC::Log::Error(Channel::Error, "HUDContainer not found");
    }
    for (const HUDItemConfig& config : HUDItems())
        _items.push_back(std::make_unique<HUDItemController>(config, Managers()));
}

void HUDManager::OnDispose() {
    _items.clear();
}

BaseHUDMediator* HUDManager::Item(HUDItem item) const {
    for (const auto& controller : _items)
        if (controller->Config().Item == item) return controller->Mediator();
    return nullptr;
}

BaseHUDMediator* HUDManager::LoadItem(const HUDItemConfig& config) {
    const std::string_view name = NameOf(config.Item);
    const auto prefab = Load(name);
    if (!prefab || !_container) {
        MVC::Log::Error(Channel::Exceptions, "Unable to load HUD asset: {0}", name);
        return nullptr;
    }
    SceneObject& panel = *_container->FindBelow(Panels[size_t(config.Anchor)]);
    SceneObject& object = prefab->Instantiate(&panel);
    auto* item = object.Get<BaseHUDMediator>();
    if (!item) {
        MVC::Log::Error(Channel::Exceptions, object, "Prefab {0} doesn't contain view component", name);
        // The instance already sits in its panel, so it has to go when it can't serve as an item.
        object.Destroy();
        return nullptr;
    }
    // Later items read this configuration through Config() to find their own place.
    item->Mediate(config, Managers());

    // Items of the same order stand as in the array of configurations, so the addresses decide.
    const auto isBefore = [&](const SceneObject& other) {
        const auto* neighbour = other.Get<BaseHUDMediator>();
        if (!neighbour || neighbour == item) return false;
        const HUDItemConfig& theirs = neighbour->Config();
        return theirs.Order < config.Order || (theirs.Order == config.Order && &theirs < &config);
    };
    // Counts the siblings that belong before the new item. Between neighbours of order 1 and 3, an
    // item of order 2 gets place 1. The item itself is already among the children and doesn't
    // count, nor do children without a mediator.
    size_t place = 0;
    for (const auto& child : panel.Children())
        place += isBefore(*child);
    object.SetSiblingIndex(place);
    return item;
}

}  // namespace game
