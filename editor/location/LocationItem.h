#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/world/IsoWorld.h"
#include "location/loading/LocationLayout.h"

namespace editor {

using namespace game;

enum class LocationItemType { Object, Character };

// Something of the layout that stands on the location: it looks as in the game, but does nothing.
class LocationItem : public Component {
public:
    Event<> Destroyed;

    // The item's entry in the layout. For a character only its place is saved.
    MapObjectItemDataOriginal Record;
    // None while it is not on the map yet: such an item is not saved.
    Guid ItemId;

    virtual LocationItemType ItemType() const = 0;
    const std::string& Type() const { return Record.Type; }
    virtual Vec2Int Size() const;  // in tiles, as it is turned
    Vec2Int Cell() const { return ToCell(Record.Position) + Shift(); }
    bool Flip() const { return Record.Flip; }
    bool IsUnderground() const { return Record.IsUnderground; }

    virtual void Initialize(const MapObjectItemDataOriginal& record);
    void InitializeEditor() { ItemId = Guid::New(); }
    void SetPosition(const Vec3& position);
    void MoveTo(Vec2Int cell);
    virtual void Rotate() {}
    virtual void ChangeUnderground() {}

    void SetColor(Color color);
    // Draws the item in front of all others, while the designer holds it.
    void SetRaised(bool raised);
    // Draws the item half transparent, as a preview that isn't placed yet.
    void ActivateShadow() { SetColor({1, 1, 1, 0.5f}); }
    void DeactivateShadow() { SetColor({}); }

    void OnCreate() override;
    void OnDestroy() override { Destroyed.Invoke(); }

protected:
    Ref<IsoObject> _isoObject;

    void UpdateOrder();
    // The distance from the tile of its position to the tile where it is seen.
    virtual Vec2Int Shift() const { return {}; }

private:
    Color _color;
    bool _isRaised = false;
};

class LocationObject : public LocationItem {
public:
    Guid Id;  // in the layout

    LocationItemType ItemType() const override { return LocationItemType::Object; }

    void Initialize(const MapObjectItemDataOriginal& record) override;
    void Rotate() override { SetFlip(!Record.Flip); }
    void ChangeUnderground() override { SetUnderground(!Record.IsUnderground); }

private:
    void SetFlip(bool flip);
    void SetState();
    void SetUnderground(bool underground);

    Ref<SceneObject> _skin;
    Vec3 _originalSize;  // unturned
};

class LocationCharacter : public LocationItem {
public:
    LocationItemType ItemType() const override { return LocationItemType::Character; }

protected:
    Vec2Int Shift() const override { return {1, 1}; }  // as for all who walk
};

// Makes items from the game's templates.
class EditorViewLoader {
public:
    // Null, and an error in the console, when there is no such type.
    static LocationItem* TryGetView(const std::string& type, SceneObject& parent);
};

}  // namespace editor
