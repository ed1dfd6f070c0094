/*
 * Fills the upgrade window's data and carries out the step that the player accepts. Opening the
 * window spends nothing: it only gathers the next step and the prices of those after it. On
 * acceptance the state and the balance are checked again, the price is promised, and the object is
 * told to upgrade. The callback given to that upgrade then pays, adds the reward and calls
 * `completed`.
 */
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

// The price of a step that is under way, which is taken at its end. Until then nobody else can spend it.
class PromisedPrice {
public:
    PromisedPrice(AllGameValuesHandler& values, const std::vector<ResourceAmountModel>& resources)
        : _values(&values), _resources(resources) {
        for (const ResourceAmountModel& price : _resources)
            values.Promise(price.Resource, price.Amount);
    }
    ~PromisedPrice() { Release(); }
    // A copy would take the same promise back a second time.
    PromisedPrice(const PromisedPrice&) = delete;
    PromisedPrice& operator=(const PromisedPrice&) = delete;

    void Pay() {
        for (const ResourceAmountModel& price : Release())
            _values->Remove(price.Resource, price.Amount);
    }

private:
    // Takes the promise back by promising the negative amounts, and hands the list over. A second
    // call, such as the destructor's after Pay, finds the list empty and changes nothing. For a
    // price of 5: promise 5, promise -5, then Pay removes 5.
    std::vector<ResourceAmountModel> Release() {
        if (!_values) return {};
        for (const ResourceAmountModel& price : _resources)
            _values->Promise(price.Resource, -price.Amount);
        return std::exchange(_resources, {});
    }

    Ref<AllGameValuesHandler> _values;
    std::vector<ResourceAmountModel> _resources;
};

}  // namespace

void OfferUpgradeStage(MapObjectBase& object, const std::function<UpgradeStage(int state)>& stageAfter,
                       int finalState, std::function<void()> completed) {
    const UpgradeStage stage = stageAfter(object.CurrentStateId());
    auto data = std::make_shared<WindowUpgradeMapObjectData>();
    data->MapObjectType = object.Type();
    data->Stage = stage;
    data->CurrentStateId = object.CurrentStateId();
    data->MaxStateId = finalState;
    // From state 1 with a next state of 2 and a final state of 4, this collects the prices of 2 to
    // 3 and 3 to 4. A step that doesn't lead forward ends the loop, which would otherwise never
    // finish.
    for (int state = stage.NextState; state < finalState;) {
        const UpgradeStage later = stageAfter(state);
        if (later.NextState <= state) break;
        data->Later.insert(data->Later.end(), later.Resources.begin(), later.Resources.end());
        state = later.NextState;
    }
    // A step that is under way, or done by now, is not done once more.
    data->UpgradeCallback = whileAlive(
        &object, [&object, stage, state = object.CurrentStateId(), completed = std::move(completed)] {
            AllGameValuesHandler& values = object.GameValuesManager().All();
            if (object.IsUpgrading() || object.CurrentStateId() != state) return;
            const auto isThere = [&](const ResourceAmountModel& price) {
                return price.Amount <= values.Get(price.Resource);
            };
            // The balance may have changed while the window was open.
            if (!std::ranges::all_of(stage.Resources, isThere)) return;
            // Shared, because the callback must be copyable and PromisedPrice isn't. If the
            // callback is dropped without being called, the destructor takes the promise back.
            const auto price = std::make_shared<PromisedPrice>(values, stage.Resources);
            object.UpgradeToState(stage.NextState, [&values, stage, price, completed](const Guid&, int, int) {
                price->Pay();
                if (stage.Reward.Amount > 0) values.Add(stage.Reward.Resource, stage.Reward.Amount, true);
                if (completed) completed();
            });
            SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_UpgradeMapObject_Completed);
            SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_UpgradeMapObject_Stage_Completed);
        });
    object.WindowsManager().Open(WindowType::UI_Window_UpgradeMapObject, data);
}

}  // namespace game
