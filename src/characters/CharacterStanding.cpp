/*
 * Places a figure that doesn't act, and hands back the saved state it was given unchanged. A
 * scenario may create it with a type and a skin instead, and then it starts with no saved state.
 */
#include "characters/CharacterStanding.h"

#include "engine/animation/Figure.h"
#include "engine/scene/Binder.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/LocationSaveDataHandler.h"

namespace game {

void CharacterStanding::Bind(Binder& bind) {
    std::string type;
    bind("_type", type);
    // A name that isn't a known type leaves the type as it was.
    _type = ValueOf<CharacterType>(type).value_or(_type);
}

Vec3 CharacterStanding::Position() const {
    return Object().Get<IsoObject>()->Position();
}

void CharacterStanding::Init(const SavedState& data, const Vec3& position) {
    _data = data;
    Object().Get<IsoObject>()->SetPosition(position);
}

void CharacterStanding::Init(CharacterType type, NPCType, const Vec3& position, const std::string& skin) {
    _type = type;
    if (Figure* figure = Object().Get<Figure>()) figure->SetSkin(skin);
    Init({}, position);
}

void CharacterStanding::DestroyCharacter() {
    // Set before saving, so that the character is saved as destroyed.
    _isDestroyed = true;
    LocationManager().LocationSaveData().Save(*this);
    Object().Destroy();
}

}  // namespace game
