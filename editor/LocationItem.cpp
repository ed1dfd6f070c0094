/*
 * Builds editor copies of the game's templates and keeps them looking as their records say. Make
 * puts a stripped copy in the world and attaches the item to it, with only the type filled in.
 * Show then places, turns and dresses it from the record, so a change to the flip, the state or
 * the depth needs another call.
 */
#include "editor/LocationItem.h"

#include <map>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/Drawable.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tinted.h"

namespace editor {
namespace {

constexpr int OrderUnderground = -50;

// The game's template without the components that make it a part of the game.
std::shared_ptr<const Template> LooksOf(const std::string& key) {
    static std::map<std::string, std::shared_ptr<const Template>> known;
    // The entry is null until a template is read, so one that is missing is remembered as well and
    // looked up just once.
    const auto [entry, isNew] = known.try_emplace(key);
    if (!isNew) return entry->second;
    const auto source = Engine::Assets().Resource<Template>(key);
    if (!source) return nullptr;
    Json looks = source->Source();
    // These members go before the text is read back, so the copy is never made with them.
    std::erase_if(looks.Members(), [](const Json::Member& member) {
        return member.first.starts_with("MapObject") || member.first.starts_with("Character");
    });
    return entry->second = Template::Read(looks.Write(), key);
}

}  // namespace

LocationItem* LocationItem::Make(SceneObject& world, const std::string& type) {
    const auto looks = LooksOf("Prefab/QV_Loc_" + type);
    if (!looks) {
        Console::Error("Prefab " + type + " not exist");
        return nullptr;
    }
    SceneObject& object = looks->Instantiate(&world);
    object.SetName(type);
    LocationItem& item = object.Add<LocationItem>();
    item._isoObject = object.Get<IsoObject>();
    // Taken before Show can swap the sides, since later flips are worked out from the unturned
    // size.
    item._size = item._isoObject->Size();
    item.IsCharacter = type.starts_with("Character_");
    item.Record.Type = type;
    return &item;
}

void LocationItem::Show() {
    _isoObject->SetPosition(Record.Position);
    if (IsCharacter) return;
    _isoObject->SetSize(Record.Flip ? Vec3{_size.Y, _size.X, _size.Z} : _size);
    SceneObject& skin = *Object().FindChild("_skinNode");
    skin.SetLocalScale({Record.Flip ? -1.f : 1.f, 1});
    // The looks of the state shown before must go, or both would be seen at once.
    skin.DestroyChildren();
    const std::string state = "Prefab/QV_Loc_" + Record.Type + "_State_" + std::to_string(Record.StateId);
    if (const auto looks = LooksOf(state)) {
        looks->Instantiate(&skin);
    } else {
        Console::Error("Addressable Prefab " + state + " not exist");
    }
    auto* group = Object().Get<SortingGroup>();
    // The group is added when first needed and after that only switched, so a thing can come back
    // above ground.
    if (Record.IsUnderground && !group) group = &Object().Add<SortingGroup>();
    if (group) group->SetOrder(OrderUnderground);
    if (group) group->SetEnabled(Record.IsUnderground);
}

void LocationItem::SetPosition(Vec2Int cell) {
    Record.Position = {float(cell.X), float(cell.Y), 0};
    _isoObject->SetPosition(Record.Position);
}

Vec2Int LocationItem::Size() const {
    if (IsCharacter) return {1, 1};
    // A thing of 2 by 3 covers 3 by 2 when flipped, as in Show.
    return Record.Flip ? Vec2Int{int(_size.Y), int(_size.X)} : Vec2Int{int(_size.X), int(_size.Y)};
}

void LocationItem::SetColor(Color color) const {
    Object().Visit([&](const SceneObject& object) {
        for (const auto& component : object.Components())
            if (auto* tinted = dynamic_cast<Tinted*>(component.get())) tinted->SetTint(color);
    });
}

}  // namespace editor
