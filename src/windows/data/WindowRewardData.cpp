/*
 * Books the rewards as pending on the first request, and credits them if the window is dropped.
 */
#include "windows/data/WindowRewardData.h"

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/managers/ManagersContexts.h"

namespace game {

void WindowRewardData::OnRequest(ManagersContexts& managers) {
    // The flag is set even for an empty list, so WasRequested holds then too; a second call
    // returns before booking twice.
    if (std::exchange(_isPending, true) || RewardsList.empty()) return;
    managers.FlyingEffectsManager->BufferData().ReplaceOwned(RewardsList);
    managers.FlyingEffectsManager->BufferData().AddPending(RewardsList);
}

void WindowRewardData::OnDropped(ManagersContexts& managers) {
    managers.FlyingEffectsManager->BufferData().CreditPending(RewardsList);
    if (OnRewardClaimed) OnRewardClaimed();
}

}  // namespace game
