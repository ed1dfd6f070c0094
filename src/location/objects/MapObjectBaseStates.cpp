// The looks of a map object in its states, in fog and in both views of the location.
#include <algorithm>
#include <charconv>

#include "content/AddressablesPath.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/objects/MapObjectStates.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/view/LocationHideModeHandler.h"

namespace game {
namespace {

constexpr std::string_view StatePrefix = "State_";

// A negative next state means there is none, so 0 is still a real target: 2 alone gives "State_2",
// 2 and 3 give "State_2_3", 2 and 0 give "State_2_0".
std::string NameOfState(int state, int nextState = -1) {
    std::string name(StatePrefix);
    name += std::to_string(state);
    if (nextState >= 0) name += "_" + std::to_string(nextState);
    return name;
}

// The number after "State_", which is the first of two in a transition.
int FirstNumber(std::string_view name) {
    // Parsing stops at the first character that is no digit, so "State_12_13" gives 12. Without a
    // digit there the number stays 0.
    int number = 0;
    if (name.starts_with(StatePrefix)) name.remove_prefix(StatePrefix.size());
    std::from_chars(name.data(), name.data() + name.size(), number);
    return number;
}

// "State_2" has one underscore and "State_2_3" has two.
bool IsTransition(std::string_view name) {
    return std::ranges::count(name, '_') > 1;
}

}  // namespace

MapObjectStateBase* MapObjectBase::CurrentMapObjectState() const {
    return _state.Get();
}

// Transitions are left out, and so are the names in _statesNameSkin. The result is 0 if nothing is
// listed.
int MapObjectBase::GetMaximumDefaultState() const {
    int highest = 0;
    for (const std::string& name : _statesName) {
        if (!IsTransition(name)) highest = std::max(highest, FirstNumber(name));
    }
    return highest;
}

// --- states ---

void MapObjectBase::UpgradeToState(int nextId, UpgradeCallback callback, bool skip) {
    // A transition that still runs is completed first. That moves _currentStateId on, so the
    // comparison and the new transition below start from the state it led to.
    FinishUpgrade();
    if (skip || nextId == _currentStateId) {
        CompleteUpgrade(nextId, callback);
    } else {
        SetState(_currentStateId, nextId, std::move(callback));
    }
}

// Shows the look of that name and hides the others. A negative next state makes it a plain change
// of look; otherwise the look is a transition, which must end in CompleteUpgrade.
void MapObjectBase::SetState(int stateId, int nextStateId, UpgradeCallback callback) {
    const std::string target = NameOfState(stateId, nextStateId);
    const auto has = [&](const std::vector<std::string>& names) { return Contains(names, target); };
    // Looks that were destroyed leave empty references, which the loop below would dereference.
    std::erase_if(_instantiatedStates, [](const auto& state) { return !state; });
    _state = nullptr;
    MapObjectStateBase* next = nullptr;
    for (const auto& state : _instantiatedStates) {
        if (!next && state->StateName() == target) {
            next = state.Get();
        } else {
            state->Object().SetActive(false);
        }
    }
    // A name in neither list loads nothing and logs nothing. A transition without a look then
    // completes at once below.
    if (has(_statesName) || has(_statesNameSkin)) {
        if (next) {
            next->Object().SetActive(true);
        } else if (const auto look = Template::Load(AddressablesPath::StateName(_type, target))) {
            next = look->Instantiate(_skinNode.Get()).Get<MapObjectStateBase>();
            if (next) {
                next->Initialize(target, *this);
                _instantiatedStates.emplace_back(next);
            }
        }
        if (!next) Console::Error(_type + " has no template for " + target);
    }
    if (next) {
        _state = next;
        // A new instance doesn't know the side yet, so it is applied after every change of look.
        UpdateLeftRightContent();
        if (nextStateId < 0) UpdatePlayAnimation();
    }
    if (nextStateId < 0) return;

    // A transition to the first state is shown, but nobody waits for it.
    if (!next || nextStateId == 0 || !LocationManager().HideMode().IsDefaultMode()) {
        // This calls SetState again, but without a next state, so the recursion ends there.
        CompleteUpgrade(nextStateId, callback);
        return;
    }
    // This must be set before the animation starts: a clip without length calls back at once, and
    // FinishUpgrade does nothing while _upgrade is empty.
    _upgrade = {nextStateId, std::move(callback), next};
    next->PlayTransitionAnimation(whileAlive(this, [this] { FinishUpgrade(); }));
    OnStateChanged();
}

void MapObjectBase::FinishUpgrade() {
    if (!_upgrade) return;
    // _upgrade is emptied before anything else runs, so a callback that starts another upgrade
    // can't complete this one twice.
    const Upgrade upgrade = *std::exchange(_upgrade, std::nullopt);
    // This cancels the pending call at the clip's end, which could otherwise cut short the next
    // transition.
    if (upgrade.Transition) upgrade.Transition->StopAllAnimation();
    CompleteUpgrade(upgrade.NextId, upgrade.Callback);
}

// The new id is set before the look changes, and the callback and the event come last, when the
// look is changed and old ones are deleted. The callback gets the new id before the old one.
void MapObjectBase::CompleteUpgrade(int stateId, const UpgradeCallback& callback) {
    const int oldState = std::exchange(_currentStateId, stateId);
    SetState(stateId);
    OnStateChanged();
    DeleteUnusedSkin(stateId);
    if (IsAnyMapStateExist()) {
        SaveProgress();
    } else if (!_isDestroyed) {
        // The flag lets the removal start just once, even if a further upgrade completes while the
        // object waits to be destroyed.
        _isDestroyed = true;
        EndEdit();  // the player may be moving it
        PathHandler().CharactersPath().RemoveMapObjectFromGrid(*this);
        StartRoutine(DestroyAfterTransition());
    }
    if (callback) callback(_id, _currentStateId, oldState);
    DataHandler().OnMapObjectUpgrade.Invoke(*this);
}

// The object stays for a frame, since listeners may still ask it something, and until its particles are gone.
Routine MapObjectBase::DestroyAfterTransition() {
    do {
        co_await NextFrame();
    } while (Object().GetInChildren<MapObjectStateTransitionParticle>());
    Object().Destroy();
}

void MapObjectBase::DeleteUnusedSkin(int state) {
    // Looks are judged by their first number. At state 2, "State_1" and "State_1_2" are destroyed
    // while "State_2_3" stays for the next upgrade. State 0 and those above LastNormalState delete
    // nothing.
    if (state <= 0 || state > LastNormalState) return;
    std::erase_if(_instantiatedStates, [&](const Ref<MapObjectStateBase>& instance) {
        if (!instance) return true;
        const int number = FirstNumber(instance->StateName());
        if (number >= state && number <= LastNormalState) return false;
        instance->Object().Destroy();
        return true;
    });
}

void MapObjectBase::UpdateLeftRightContent() {
    UpdateLeftRightContentFlip();
    if (_state) _state->UpdateSide(_flip);
    OnUpdateLeftRightContentComplete();
}

void MapObjectBase::UpdateLeftRightContentFlip() {
    // A negative width mirrors whatever hangs under the node, including looks that are
    // instantiated later.
    _skinNode->SetLocalScale({_flip ? -1.f : 1.f, 1});
}

// --- animations ---

void MapObjectBase::PlayIdleAnimation() {
    if (_state) _state->PlayIdleAnimation();
}
void MapObjectBase::PlayActionAnimation() {
    if (_state) _state->PlayActionAnimation();
}
void MapObjectBase::PlayActionAnimationOnce(std::function<void()> callback) {
    if (_state) _state->PlayActionAnimationOnce(std::move(callback));
}
void MapObjectBase::PlayDoneAnimation() {
    if (_state) _state->PlayDoneAnimation();
}

void MapObjectBase::UpdateAnimationForOneFrame(std::function<void()> callback) {
    // The callback is a parameter, not a capture, because the coroutine keeps its parameters while
    // it waits, whereas the lambda is gone when this method returns.
    const auto wait = [](std::function<void()> done) -> Routine {
        co_await EndOfFrame();
        if (done) done();
    };
    StartRoutine(wait(std::move(callback)));
}

// --- fog ---

void MapObjectBase::FogControllerInVisible() {
    // Unlike the other fog methods, this one doesn't set the state from the saved data.
    UpdateFogShowMode(false);
    SetInteractable(false);
}

void MapObjectBase::FogControllerFade() {
    // The state comes first, since Fade works on the look that _state refers to at that moment.
    SetStateFromDataBase();
    SetInteractable(false);
    if (_state) _state->Fade();
    UpdateFogShowMode(false);
}

void MapObjectBase::FogControllerUnFade() {
    SetStateFromDataBase();
    SetInteractable(true);
    if (_state) _state->UnFade();
    UpdateFogShowMode(true);
    FogUnFaded();
}

void MapObjectBase::FogControllerDefault() {
    SetStateFromDataBase();
    UpdateFogShowMode(true);
}

}  // namespace game
