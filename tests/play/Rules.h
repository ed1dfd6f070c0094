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
    std::string (*Breach)(PlayedGame& game);  // says what is wrong; empty if nothing is
};

std::span<const Rule> Rules();
// The names of the broken rules, with what is wrong.
std::string BrokenRules(PlayedGame& game, Rule::Holds when);

// What the player has of all values but energy and free workers, which come back by themselves. Includes what
// still flies, and if wanted what a window is yet to show: the next start credits that, but may owe more.
std::string Belongings(bool withPending);

// Whether any dynamite is lit: the next start gives it back.
bool IsFuseBurning(PlayedGame& game);

}  // namespace game
