/*
 * Builds location items from the game's templates and keeps what is shown in step with each item's
 * Record. TryGetView instantiates a stripped template and adds the component for a character or a
 * thing. Initialize has to follow before anything else is called, because it fills the Record and
 * finds the skin. Later changes of place, flip and underground write the Record first and then the
 * scene.
 */
#include "editor/location/LocationItem.h"

#include <map>
#include <memory>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/Drawable.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tinted.h"

namespace editor {
namespace {

constexpr int OrderUnderground = -50, EDIT_SORTING_ORDER = 5;

// The game's template without the components that make it a part of the game.
std::shared_ptr<const Template> LooksOf(const std::string& key) {
    static std::map<std::string, std::shared_ptr<const Template>> known;
    const auto [entry, isNew] = known.try_emplace(key);
    // A template that wasn't found stays in the map as null, so it is looked up only once.
    if (!isNew) return entry->second;
    const auto source = Engine::Assets().Resource<Template>(key);
    if (!source) return nullptr;
    Json looks = source->Source();
    std::erase_if(looks.Members(), [](const Json::Member& member) {
        return member.first.starts_with("MapObject") || member.first.starts_with("Character");
    });
    return entry->second = Template::Read(looks.Write(), key);
}

}  // namespace

// --- all ---

void LocationItem::OnCreate() {
    _isoObject = Object().Get<IsoObject>();
}

void LocationItem::Initialize(const MapObjectItemDataOriginal& record) {
    Record = record;
    _isoObject->SetPosition(record.Position);
}

Vec2Int LocationItem::Size() const {
    const Vec3 size = _isoObject->Size();
    // Fractions are cut off, but an item takes at least one tile each way: a size of 0.5 by 2.7
    // gives {1, 2}.
    return {std::max(1, int(size.X)), std::max(1, int(size.Y))};
}

void LocationItem::SetPosition(const Vec3& position) {
    Record.Position = position;
    _isoObject->SetPosition(position);
}

void LocationItem::MoveTo(Vec2Int cell) {
    // The reverse of Cell(). A character has the shift {1, 1}, so for the cell {5, 3} its position
    // becomes {4, 2}, and Cell() gives {5, 3} again.
    const Vec2Int position = cell - Shift();
    SetPosition({float(position.X), float(position.Y), 0});
}

void LocationItem::SetColor(Color color) {
    // An unchanged colour skips the walk through all children. A new item starts with Color(), so
    // setting that first changes nothing.
    if (color == std::exchange(_color, color)) return;
    Object().Visit([&](const SceneObject& object) {
        for (const auto& component : object.Components())
            if (auto* tinted = dynamic_cast<Tinted*>(component.get())) tinted->SetTint(color);
    });
}

void LocationItem::SetRaised(bool raised) {
    _isRaised = raised;
    UpdateOrder();
}

void LocationItem::UpdateOrder() {
    // Being raised wins over being underground. An underground item has the order 5 while it is
    // held and -50 once it is let go. Any other item gets a group when first raised, and it is
    // only disabled afterwards.
    const bool isOwn = _isRaised || IsUnderground();
    auto* group = Object().Get<SortingGroup>();
    if (isOwn && !group) group = &Object().Add<SortingGroup>();
    if (!group) return;
    group->SetOrder(_isRaised ? EDIT_SORTING_ORDER : OrderUnderground);
    group->SetEnabled(isOwn);
}

// --- things ---

void LocationObject::Initialize(const MapObjectItemDataOriginal& record) {
    LocationItem::Initialize(record);
    _skin = Object().FindChild("_skinNode");
    // Read before SetFlip, which overwrites the size.
    _originalSize = _isoObject->Size();
    SetFlip(record.Flip);
    SetState();
    SetUnderground(record.IsUnderground);
}

void LocationObject::SetFlip(bool flip) {
    Record.Flip = flip;
    // Computed from the unturned size, so repeated turns don't add up: {2, 3, 1} becomes {3, 2, 1}
    // and then {2, 3, 1} again.
    _isoObject->SetSize(flip ? Vec3{_originalSize.Y, _originalSize.X, _originalSize.Z} : _originalSize);
    _skin->SetLocalScale({flip ? -1.f : 1.f, 1});
}

void LocationObject::SetState() {
    const std::string key = "Prefab/QV_Loc_" + Record.Type + "_State_" + std::to_string(Record.StateId);
    if (const auto looks = LooksOf(key)) {
        // The look of the state becomes a child of the skin, so a flip mirrors it too.
        looks->Instantiate(_skin.Get());
    } else {
        Console::Error("Addressable Prefab " + key + " not exist");
    }
}

void LocationObject::SetUnderground(bool underground) {
    Record.IsUnderground = underground;
    UpdateOrder();
}

// --- their making ---

LocationItem* EditorViewLoader::TryGetView(const std::string& type, SceneObject& parent) {
    const auto looks = LooksOf("Prefab/QV_Loc_" + type);
    if (!looks) {
        Console::Error("Prefab " + type + " not exist");
        return nullptr;
    }
    SceneObject& object = looks->Instantiate(&parent);
    object.SetName(type);
    // The name alone decides: a type that is also a CharacterType is a character, and anything
    // else is a thing.
    if (ValueOf<CharacterType>(type)) return &object.Add<LocationCharacter>();
    return &object.Add<LocationObject>();
}

}  // namespace editor
