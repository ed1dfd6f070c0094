#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/ManagersBinder.h"
#include "quests/records/QuestTaskProgress.h"

namespace game {

// Brings a task up to what has happened while nobody was counting: before its quest opened, before an update
// changed it, or elsewhere. Things can be sold, debris doesn't grow again, and islands close. So a task never
// asks for more than is left where the player can still go: what can't be done any more counts as done.
// Nothing that was counted is taken back.
class QuestTaskRecount : public ManagersBinder {
public:
    void Recount(QuestTaskProgress& task) const;

private:
    void Update(ResourceCollectTaskWithProgressProgress& task) const;
    void Update(ResourceSpendTaskWithProgressProgress& task) const;
    void Update(MapObjectRemoveTaskWithProgress& task) const;
    void Update(MapObjectPlaceTaskProgress& task) const;
    void Update(PlacedMapObjectReconstructTaskWithProgress& task) const;
    void Update(SceneMapObjectReconstructTaskWithProgress& task) const;
    void Update(OpenFogTaskProgress& task) const;
    void Update(DebrisRemoveTaskProgress& task) const;
    void Update(LocationSwitchTaskProgress& task) const;
    void Update(EvolutionBuildingReconstructTaskProgress& task) const;

    // How many objects of these types are left on all islands that can be reached. Stops counting at
    // `enough`, and returns that if an island can't be read now.
    int AmountLeft(const std::vector<std::string>& types, int enough) const;
    bool ComesAgain(std::string_view type) const;  // from trees, animals or gifts
    bool IsAtHome() const;
    bool IsMarketExhausted(const std::string& type) const;
    bool IsLost(const ResourceSourceTask& task) const;  // what it is collected from or spent for
    bool IsFriend(GameValue token) const;               // the pet of that token
};

}  // namespace game
