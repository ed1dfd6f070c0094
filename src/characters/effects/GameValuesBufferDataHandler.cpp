#include "characters/effects/GameValuesBufferDataHandler.h"

#include <exception>

#include "core/log/Log.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {

// An entry that drops to 0 is gone.
void GameValuesBufferDataHandler::Change(Values& values, GameValue gameValue, int amount) {
    if ((values[gameValue] += amount) <= 0) values.Remove(gameValue);
}

void GameValuesBufferDataHandler::AddValues(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards)
        Change(Data().BufferData, reward.Resource, reward.Amount);
    DataUpdated(true);
}

void GameValuesBufferDataHandler::RemoveValue(GameValue gameValue, int amount) {
    if (!Data().BufferData.Find(gameValue)) {
        // A profile from the server has taken its place meanwhile.
        MVC::Log::Info(Channel::Info, "Buffer Data not contains value for: {0}", NameOf(gameValue));
        return;
    }
    Change(Data().BufferData, gameValue, -amount);
    Credit(gameValue, amount, true);
}

void GameValuesBufferDataHandler::Credit(GameValue gameValue, int amount, bool isSeen) {
    const auto [granted, each] = DesignModelManager().GameObjectsSettings.GetInstantResource(gameValue);
    // Marked before, so that the save of the new balance takes the buffer with it.
    DataUpdated();
    AllGameValuesHandler& values = GameValuesManager().All();
    values.Add(granted, amount * each, isSeen);
    if (!isSeen) values.UpdateUIValue(granted);
}

int GameValuesBufferDataHandler::GetValue(GameValue gameValue) const {
    const Values& buffer = Data().BufferData;
    if (gameValue != GameValue::Energy) {
        const int* amount = buffer.Find(gameValue);
        return amount ? *amount : 0;
    }
    int energy = 0;
    for (const auto& [value, amount] : buffer) {
        const auto [granted, each] = DesignModelManager().GameObjectsSettings.GetInstantResource(value);
        if (granted == GameValue::Energy) energy += amount * each;
    }
    return energy;
}

void GameValuesBufferDataHandler::AddPending(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards)
        Change(Data().PendingData, reward.Resource, reward.Amount);
    DataUpdated(true);
}

void GameValuesBufferDataHandler::RemovePending(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards)
        Change(Data().PendingData, reward.Resource, -reward.Amount);
    DataUpdated();
}

void GameValuesBufferDataHandler::CreditPending(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards) {
        if (!Data().PendingData.Find(reward.Resource)) continue;  // as above
        Change(Data().PendingData, reward.Resource, -reward.Amount);
        Credit(reward.Resource, reward.Amount, false);
    }
}

void GameValuesBufferDataHandler::CheckRemainingResources() {
    try {
        for (Values* values : {&Data().BufferData, &Data().PendingData}) {
            while (!values->empty()) {
                const auto [gameValue, amount] = *values->begin();
                values->Remove(gameValue);
                Credit(gameValue, amount, false);
            }
        }
    } catch (const std::exception& error) {
        MVC::Log::Error(Channel::Info, "[GameValuesBufferDataHandler]: Can't get remaining resources: {0}",
                        error.what());
    }
}

}  // namespace game
