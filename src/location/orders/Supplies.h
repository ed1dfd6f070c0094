#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/managers/ManagersBinder.h"
#include "core/types/GameValue.h"
#include "net/records/Amounts.h"

namespace game {

// What the player can get hold of: what he has, what lies about where he is, what his pets bring, and what
// his fields, animals and buildings make of that, less what he is asked for already. Drawn requests ask for
// nothing else.
//
//     Supplies supplies(*this);
//     if (supplies.Take(GameValue::Resource_3005, 2)) ...  // there could be two loaves
class Supplies : public ManagersGetters {
public:
    explicit Supplies(const ManagersGetters& game);

    // Sets this amount aside, with all that it takes to make it. False when the resource can't be had; a part
    // of it or of its ingredients may then be set aside all the same.
    bool Take(GameValue resource, int amount) { return Take(resource, amount, 0); }
    // Takes all of these, `times` times over.
    bool Take(const std::vector<ResourceAmountModel>& amounts, int times = 1);

private:
    bool Take(GameValue resource, int amount, int depth);
    bool Grows(const std::string& resource) const;
    bool IsFoundByPets(const std::string& resource) const;
    bool IsUnlocked(int level, int explorationPoints = 0) const;
    template <class Building>
    bool IsRestored(const Building& building) const;

    std::map<GameValue, int> _stock;  // owned or still in debris, and not set aside
};

}  // namespace game
