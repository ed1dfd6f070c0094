#pragma once

namespace game {

// What dynamite can damage.
class IDynamiteTarget {
public:
    virtual ~IDynamiteTarget() = default;

    virtual void Select() = 0;         // looks like a target
    virtual void Unselect() = 0;       // looks normal again, and is no longer blocked
    virtual void Block() = 0;          // the fuse burns: the player can do nothing with it
    virtual int Strength() const = 0;  // the damage that clears it away
    // Gives how much of the damage was used up.
    virtual int DealDamage(int damage) = 0;
};

}  // namespace game
