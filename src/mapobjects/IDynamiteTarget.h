#pragma once

namespace game {

// What dynamite can damage.
class IDynamiteTarget {
public:
    virtual ~IDynamiteTarget() = default;

    virtual void Select() = 0;         // looks like a target
    virtual void Unselect() = 0;       // and no longer, nor is it blocked
    virtual void Block() = 0;          // the fuse burns: the player can do nothing with it
    virtual int Strength() const = 0;  // the damage that clears it away
    // How much of the damage it took.
    virtual int DealDamage(int damage) = 0;
};

}  // namespace game
