#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Guid.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "ui/WindowData.h"

namespace game {

class MapObjectDebris;

// What map objects hand over to the windows that they open.

// UI_Window_InfoHoldDebris
struct WindowDebrisInfoMapObjectData : WindowData {
    explicit WindowDebrisInfoMapObjectData(Ref<MapObjectDebris> debris) : Debris(debris) {}
    Ref<MapObjectDebris> Debris;
};

// UI_Window_Inaccessible
struct WindowInaccessibleData : WindowData {
    WindowInaccessibleData(std::string questId, const Guid& mapObject)
        : QuestId(std::move(questId)), MapObjectGuid(mapObject) {}
    std::string QuestId;  // that needs the object, and has not begun yet
    Guid MapObjectGuid;
};

// UI_Window_EnergyFastBuy_SecondStage
struct WindowEnergyFastBuySecondStageData : WindowData {
    explicit WindowEnergyFastBuySecondStageData(int required) : RequiredResourceAmount(required) {}
    int RequiredResourceAmount;
};

// UI_Window_BonusReward
struct WindowBonusRewardData : WindowData {
    explicit WindowBonusRewardData(const Link<TreasureStateBonus>& bonus) : Bonus(bonus) {}
    Link<TreasureStateBonus> Bonus;
};

// UI_Window_ArrowHoldMapObject
struct WindowArrowHoldMapObjectData : WindowData {
    explicit WindowArrowHoldMapObjectData(Ref<MapObjectBase> mapObject) : MapObject(mapObject) {}
    Ref<MapObjectBase> MapObject;
};

// UI_Window_UpgradeMapObject
struct WindowUpgradeMapObjectData : WindowData {
    std::string MapObjectType;
    UpgradeStage Stage;
    std::vector<ResourceAmountModel> Later;  // what the stages after it cost
    std::function<void()> UpgradeCallback;   // when the player has what it costs, and wants it
    int CurrentStateId = 0;
    int MaxStateId = 0;
};

}  // namespace game
