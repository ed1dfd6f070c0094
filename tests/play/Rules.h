#pragma once

#include <span>
#include <string>

namespace game {

class PlayedGame;

// What must be true of the game whatever the player has done.
struct Rule {
    enum class Holds {
        Always,
        AtRest,  // no window is open and no scene plays, for some seconds now
    };

    const char* Name;
    Holds When;
    std::string (*Breach)(PlayedGame& game);  // empty when it is kept
};

std::span<const Rule> Rules();
// The names of the broken ones, with what is wrong.
std::string BrokenRules(PlayedGame& game, Rule::Holds when);

// Everything that the player has of values, also what is on its way, and perhaps what a window is still to
// show. The next start of the game credits that, and may ask for windows of its own.
std::string Belongings(bool withPending);

// Of dynamite, which the next start gives back.
bool IsFuseBurning(PlayedGame& game);

}  // namespace game
