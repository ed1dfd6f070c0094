/*
 * Keeps delayed rewards booked as pending from the request for the window until it closes or is
 * dropped, then hands them to the rewards window or credits them directly.
 */
#include "windows/data/WindowDelayedRewardData.h"

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/managers/ManagersContexts.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowRewardData.h"

namespace game {

void WindowDelayedRewardData::OnRequest(ManagersContexts& managers) {
    managers.FlyingEffectsManager->BufferData().ReplaceOwned(Rewards);
    managers.FlyingEffectsManager->BufferData().AddPending(Rewards);
}

void WindowDelayedRewardData::OnDropped(ManagersContexts& managers) {
    managers.FlyingEffectsManager->BufferData().CreditPending(Rewards);
    if (OnClaimed) OnClaimed();
}

void WindowDelayedRewardData::HandOver(ManagersContexts& managers) const {
    // Taken off here because the new WindowRewardData books the same list itself in OnRequest;
    // otherwise it would be pending twice.
    managers.FlyingEffectsManager->BufferData().RemovePending(Rewards);
    managers.WindowsManager->Open(WindowType::UI_Window_Rewards,
                                  std::make_shared<WindowRewardData>(Rewards, Source, OnClaimed));
}

}  // namespace game
