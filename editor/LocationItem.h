#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/world/IsoWorld.h"
#include "location/loading/LocationLayout.h"

namespace editor {

using namespace game;

// A thing or a person of the layout, as the editor shows it: with the looks of the game's template, but
// without what it does in the game.
class LocationItem : public Component {
public:
    // Null, and an error in the console, when there is no such type.
    static LocationItem* Make(SceneObject& world, const std::string& type);

    Guid Id;  // of a thing
    MapObjectItemDataOriginal Record;
    bool IsCharacter = false;  // then the type is its name, and it has neither states nor sides

    void Show();  // as the record says
    void SetPosition(Vec2Int cell);
    Vec2Int Cell() const { return ToCell(Record.Position); }
    Vec2Int Size() const;  // in tiles, as it is turned
    void SetColor(Color color) const;

private:
    Ref<IsoObject> _isoObject;
    Vec3 _size;  // unturned
};

}  // namespace editor
