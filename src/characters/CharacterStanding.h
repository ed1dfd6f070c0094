/*
 * Declares a character without role, movement or strategy, which fulfils the interface of
 * LocationCharacter with a type, a position and a stored state.
 */
#pragma once

#include "location/objects/LocationCharacter.h"

namespace game {

// Somebody who only stands there, with whatever was saved.
class CharacterStanding : public LocationCharacter {
public:
    CharacterType Type() const override { return _type; }
    Vec3 Position() const override;
    bool IsDestroyed() const override { return _isDestroyed; }
    SavedState GetData() const override { return _data; }

    void Init(const SavedState& data, const Vec3& position) override;
    void Init(CharacterType type, NPCType role, const Vec3& position, const std::string& skin) override;
    void DestroyCharacter() override;

    void Bind(Binder& bind) override;  // "_type"

private:
    CharacterType _type = CharacterType::Character_None;
    // Kept as it came and returned by GetData, so nothing in it is interpreted or lost here.
    SavedState _data;
    bool _isDestroyed = false;
};

}  // namespace game
