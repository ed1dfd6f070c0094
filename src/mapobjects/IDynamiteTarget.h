#pragma once

namespace game {

// A map object that dynamite can damage. The dynamite calls all of this.
class IDynamiteTarget {
public:
    virtual ~IDynamiteTarget() = default;

    virtual void Select() = 0;         // looks like a target
    virtual void Unselect() = 0;       // looks normal again, and is no longer blocked
    virtual void Block() = 0;          // the fuse burns: the player can do nothing with it
    virtual int Strength() const = 0;  // the damage that clears it away
    // Returns how much of the damage was used up.
    virtual int DealDamage(int damage) = 0;
};

}  // namespace game
