/*
 * Builds the handlers that load and play scenarios, and gives the rest of the game access to them.
 * The act handlers and the director get the same event bridge, through which they are linked
 * without knowing each other.
 */
#include "scenarios/ScenariosManager.h"

#include "content/audio/SoundController.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioLoader.h"
#include "scenarios/acts/CameraScenarioHandler.h"
#include "scenarios/acts/DialogueScenarioHandler.h"
#include "scenarios/acts/ScenarioActEventsBridge.h"
#include "scenarios/acts/ScenarioActHandlersContainer.h"
#include "scenarios/acts/TutorialTimerScenarioHandler.h"

namespace game {
namespace {

// Plays the jingle when a story scene is about to begin. It needs no pointer in the manager, as
// nobody asks for it.
class ScenarioSound : public BaseHandler {
    void OnInitialize() override { Subscribe(Scenarios().Director().Ran(), on<&ScenarioSound::OnRan>(this)); }
    void OnRan(const Scenario&) {
        SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Scenario_Start);
    }
};

}  // namespace

ScenariosManager::ScenariosManager() : _actEvents(std::make_unique<ScenarioActEventsBridge>()) {}
// Defined here, where the bridge is a complete type, as its unique_ptr needs to delete it.
ScenariosManager::~ScenariosManager() = default;

void ScenariosManager::InitializeHandlers() {
    _acts = &AddHandler(std::make_unique<ScenarioActHandlersContainer>(*_actEvents));
    // Added before the loader and the sound, because both ask for Director() when they initialize.
    _director = &AddHandler(std::make_unique<ScenarioDirector>(*_actEvents));
    _loader = &AddHandler(std::make_unique<ScenarioLoader>());
    AddHandler(std::make_unique<ScenarioSound>());
}

CameraScenarioHandler& ScenariosManager::Camera() const {
    return _acts->Get<CameraScenarioHandler>();
}

DialogueScenarioHandler& ScenariosManager::Dialogue() const {
    return _acts->Get<DialogueScenarioHandler>();
}

TutorialTimerScenarioHandler& ScenariosManager::TutorialTimer() const {
    return _acts->Get<TutorialTimerScenarioHandler>();
}

}  // namespace game
