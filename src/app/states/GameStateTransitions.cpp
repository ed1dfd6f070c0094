#include "app/states/GameStateTransitions.h"

#include <string_view>

#include "app/states/AfterStartupRenovationAction.h"
#include "core/actions/ActionManager.h"
#include "core/data/ProgressReset.h"
#include "core/data/StorageManager.h"
#include "core/device/Defines.h"
#include "core/device/PlayerPrefsManager.h"
#include "core/managers/Context.h"
#include "core/states/LoadSceneFlow.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/scene/Scenes.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "ui/splash/SplashScreenAction.h"

namespace game {
namespace {

// The objects that outlive a restart.
constexpr std::string_view Exceptions[] = {"UICanvas(Clone)", "NetLogAndConsoleActivator", "KelvorinId",
                                           "BackOffice", "MirabeamSDK"};

constexpr int HiddenEverywhere = 3;

}  // namespace

std::shared_ptr<LoadSceneFlow> BaseGameStateTransition::LoadLocationScene() {
    return std::make_shared<LoadSceneFlow>(Scenes::Renovation,
                                           on<&BaseGameStateTransition::ActionIsRequiredInvoke>(this));
}

void BaseGameStateTransition::SplashScreenHidedInvoke() {
    if (IsSuccess()) _splashScreenHided.Invoke();
}

void BaseGameStateTransition::ActionIsRequiredInvoke() {
    if (IsSuccess()) _transitionActionIsRequired.Invoke();
}

bool InitToStartupTransition::Do() {
    AddAction(LoadLocationScene());
    return true;
}

bool StartupToRenovationTransition::Do() {
    // The launch screen took the splash screen's place.
    SplashScreenHidedInvoke();
    ActionManager().AddAction(std::make_shared<AfterStartupRenovationAction>());
    return true;
}

bool RenovationReloadTransition::Do() {
    const auto self = std::static_pointer_cast<RenovationReloadTransition>(shared_from_this());
    const auto onShowed = [self] {
        if (!self->IsSuccess()) return;
        self->CompleteOn(self->LocationManager().Loader().Initialized());
        self->AddNewQueue(self->LoadLocationScene());
    };
    // A journey or a change of language closes all windows, also those that waited for their turn. So the
    // game checks again which are due.
    const auto onHided = [self] {
        self->SplashScreenHidedInvoke();
        if (self->IsSuccess())
            self->ActionManager().AddAction(std::make_shared<AfterStartupRenovationAction>());
    };
    ActionManager().AddAction(std::make_shared<StateBasedSplashScreenAction>(
        WindowType::UI_Window_LocationTransition, GameState::Renovation, onShowed, onHided));
    return false;
}

bool RestartTransition::Do() {
    const auto self = std::static_pointer_cast<RestartTransition>(shared_from_this());
    const auto onShowed = [self] { self->Restart(); };
    ActionManager().AddAction(std::make_shared<StateBasedSplashScreenAction>(
        WindowType::UI_Window_RestartTransition, GameState::Reset, onShowed));
    return false;
}

void RestartTransition::Restart() {
    if (!IsSuccess()) return;  // another change has taken this one's place
    OnRestart();
    Defines::NEW_USER = false;
    Context::Dispose();
    // The caller may be one of these objects. Their memory stays until the end of the frame, and that of the
    // managers until the next boot is done.
    for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects()) {
        if (!object || object->HideFlags == HiddenEverywhere) continue;
        if (!Contains(Exceptions, object->Name())) object->Destroy();
    }
    Complete();
    Engine::Scenes().Load(std::string(NameOf(Scenes::Startup)), LoadMode::Single);
}

void RestartTransition::OnRestart() {
    StorageManager().TrySave();
}

void ResetTransition::OnRestart() {
    // Otherwise a late save would bring the old progress back.
    StorageManager().Close();
    ProgressReset::ClearLocalFilesWithoutFB();
    PlayerPrefsManager().ClearAll();
}

}  // namespace game
