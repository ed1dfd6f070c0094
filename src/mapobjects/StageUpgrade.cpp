#include "mapobjects/StageUpgrade.h"

#include <memory>

#include "content/audio/SoundController.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/MapObjectWindowsData.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"

namespace game {

void OfferUpgradeStage(MapObjectBase& object, const UpgradeStage& stage, int finalState,
                       std::function<void()> completed) {
    auto data = std::make_shared<WindowUpgradeMapObjectData>();
    data->MapObjectType = object.Type();
    data->Stage = stage;
    data->CurrentStateId = object.CurrentStateId();
    data->MaxStateId = finalState;
    const auto finish = [&object, stage, completed = std::move(completed)](const Guid&, int, int) {
        AllGameValuesHandler& values = object.GameValuesManager().All();
        for (const ResourceAmountModel& price : stage.Resources)
            values.Remove(price.Resource, price.Amount, "", "", 1, true, true);
        if (stage.Reward.Amount > 0) values.Add(stage.Reward.Resource, stage.Reward.Amount, true);
        if (completed) completed();
    };
    // A step that is under way, or done by now, is not done once more.
    data->UpgradeCallback = whileAlive(&object, [&object, finish, state = object.CurrentStateId(), stage] {
        if (object.IsUpgrading() || object.CurrentStateId() != state) return;
        object.UpgradeToState(stage.NextState, finish);
        SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_UpgradeMapObject_Completed, false);
        SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_UpgradeMapObject_Stage_Completed, false);
    });
    object.WindowsManager().Open(WindowType::UI_Window_UpgradeMapObject, data);
}

}  // namespace game
