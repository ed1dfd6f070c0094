#pragma once

#include "characters/CharacterNPC.h"
#include "characters/LocationCharacterHandler.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationFixture.h"

namespace game {

// The whole game at home, with the hero and two friends: one who helps and one who follows.
class CharactersTest : public testing::Test {
protected:
    CharacterNPC& Get(CharacterType type) { return *game.Locations().Characters().TryGet(type); }
    // A character on a tile has the position of the one before it.
    static Vec2Int TileOf(const CharacterNPC& character) {
        return {int(character.Position().X) + 1, int(character.Position().Y) + 1};
    }
    void Tap(Vec2Int tile) {
        const Vec2 at =
            Camera::Main()->WorldToScreen(IsoWorld::ToPlane({float(tile.X) + 0.5f, float(tile.Y) + 0.5f}));
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        game.Step();
    }
    void Wait(float seconds) {
        for (int i = 0; i < int(seconds / 0.016f); ++i)
            game.Step();
    }

    struct Playing : PlayedGame {
        Playing() {
            Random::Shared().Seed(1);
            Play();
        }
    } game;
    CharacterNPC& hero = Get(CharacterType::Character_Tidewick);
};

}  // namespace game
