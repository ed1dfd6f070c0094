#include "mapobjects/StageUpgrade.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "content/audio/SoundController.h"
#include "location/objects/MapObjectBase.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

namespace {

// The price of a step that is under way, which is taken at its end. Nobody can promise the same twice.
class PromisedPrice {
public:
    explicit PromisedPrice(std::vector<ResourceAmountModel> resources) : _resources(std::move(resources)) {
        _all.push_back(this);
    }
    ~PromisedPrice() { std::erase(_all, this); }
    PromisedPrice(const PromisedPrice&) = delete;
    PromisedPrice& operator=(const PromisedPrice&) = delete;

    void Pay(AllGameValuesHandler& values) {
        for (const ResourceAmountModel& price : std::exchange(_resources, {}))
            values.Remove(price.Resource, price.Amount, "", "", 1, true, true);
    }

    static bool CanPromise(const AllGameValuesHandler& values, const std::vector<ResourceAmountModel>& more) {
        return std::ranges::all_of(more, [&](const ResourceAmountModel& price) {
            int wanted = price.Amount;
            for (const PromisedPrice* other : _all) {
                for (const ResourceAmountModel& promised : other->_resources) {
                    if (promised.Resource == price.Resource) wanted += promised.Amount;
                }
            }
            return values.Get(price.Resource) >= wanted;
        });
    }

private:
    std::vector<ResourceAmountModel> _resources;
    static inline std::vector<const PromisedPrice*> _all;
};

}  // namespace

void OfferUpgradeStage(MapObjectBase& object, const UpgradeStage& stage, int finalState,
                       std::function<void()> completed) {
    auto data = std::make_shared<WindowUpgradeMapObjectData>();
    data->MapObjectType = object.Type();
    data->Stage = stage;
    data->CurrentStateId = object.CurrentStateId();
    data->MaxStateId = finalState;
    // A step that is under way, or done by now, is not done once more.
    data->UpgradeCallback = whileAlive(&object, [&object, stage, state = object.CurrentStateId(),
                                                 completed = std::move(completed)] {
        AllGameValuesHandler& values = object.GameValuesManager().All();
        if (object.IsUpgrading() || object.CurrentStateId() != state) return;
        if (!PromisedPrice::CanPromise(values, stage.Resources)) return;
        const auto price = std::make_shared<PromisedPrice>(stage.Resources);
        object.UpgradeToState(stage.NextState, [&values, stage, price, completed](const Guid&, int, int) {
            price->Pay(values);
            if (stage.Reward.Amount > 0) values.Add(stage.Reward.Resource, stage.Reward.Amount, true);
            if (completed) completed();
        });
        SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_UpgradeMapObject_Completed, false);
        SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_UpgradeMapObject_Stage_Completed, false);
    });
    object.WindowsManager().Open(WindowType::UI_Window_UpgradeMapObject, data);
}

}  // namespace game
