#pragma once

#include <string>

#include "core/managers/ComponentManagersBinder.h"
#include "core/types/CharacterType.h"
#include "engine/base/Math.h"
#include "net/records/LocationDataSave.h"

namespace game {

enum class NPCType { None, Main, Pet, Static, Follower, Helper };

// Somebody who walks about the location, as far as the location itself deals with them: it makes them from
// the layout and the save, and saves them. Characters (src/characters/) are such components, at the root of
// the template "Prefab/QV_Loc_<character>".
class LocationCharacter : public ComponentManagersBinder {
public:
    virtual CharacterType Type() const = 0;
    virtual Vec3 Position() const = 0;
    virtual bool IsDestroyed() const = 0;
    virtual SavedState GetData() const = 0;

    // `data` is what was saved of the character. A new one from the layout has none.
    virtual void Init(const SavedState& data, const Vec3& position) = 0;
    // For a pet, or a character that a scenario brings in.
    virtual void Init(CharacterType type, NPCType role, const Vec3& position, const std::string& skin) = 0;
    virtual void DestroyCharacter() = 0;
};

}  // namespace game
