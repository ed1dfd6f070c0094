/*
 * Plays the films of cutscene acts while other sounds are paused. Before a scene begins,
 * OnNewScenario makes its films and keeps each in an action under the id of its act; OnRunAct
 * takes the action out and runs it. The film's STARTED event sets the player view going, and ENDED
 * or a skip completes the action, which then cleans up.
 */
#include <unordered_map>

#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/EngineCutsceneResources.h"
#include "content/resources/PrefabResources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/cutscenes/CutscenePlayer.h"
#include "scenarios/cutscenes/CutsceneView.h"
#include "ui/UILayers.h"

namespace game {
namespace {

// The film of an act, from the start of its scene until it has been shown. Everything else is silent while it
// runs. A video brings its own sound; moved pictures have none, and are given that of the opening.
class CutsceneAction : public ScenarioActActionOf<CutsceneDataPackage> {
public:
    explicit CutsceneAction(CutsceneView* film) : _film(film) {}
    // Covers a film that was made but never run, for which OnComplete doesn't come.
    ~CutsceneAction() override { Clear(); }

private:
    void OnRun() override {
        if (!_film) return Complete();  // gone with the location in which it was made
        const bool isEngine = Data->Type == CutsceneType::Engine;
        auto& prefabs = ResourcesManager().Prefab();
        _player =
            isEngine ? prefabs.TryGetInstance<CutscenePlayer>(PrefabName::QV_UI_EngineCutscenePlayer,
                                                              UILayer::TOOLTIP)
                     : prefabs.TryGetInstance<CutscenePlayer>(PrefabName::QV_UI_VideoCutscenePlayer, nullptr);
        if (_player) _player->OnSkip().Add(on<&CutsceneAction::OnEnded>(this));
        SoundController::PauseAll();
        _isSilent = true;
        // Both are added before Play, so that a film that starts or ends within that call is
        // noticed too.
        _film->STARTED.Add(on<&CutsceneAction::OnStarted>(this));
        _film->ENDED.Add(on<&CutsceneAction::OnEnded>(this));
        _film->Play(Data->FileName);
    }
    void OnStarted() {
        // Has to come before PlaySound, or the sound of the opening would be paused with the rest.
        SoundController::PauseAll();
        if (Data->Type == CutsceneType::Engine) SoundController::PlaySound(Sound);
        if (_player) _player->Play(*Data);
    }
    void OnEnded() { Complete(); }
    void OnComplete() override { Clear(); }

    // Reached from OnComplete and again from the destructor. The exchanges empty the film and the
    // flag, so the second time neither is dealt with again.
    void Clear() {
        if (_player) _player->Object().Destroy();
        if (Ref<CutsceneView> film = std::exchange(_film, nullptr)) film->Dispose();
        // An action that never paused the sounds must not resume them, since another film may be
        // running in silence.
        if (!std::exchange(_isSilent, false)) return;
        SoundController::StopSound(Sound);
        SoundController::ResumeAll();
    }

    static constexpr auto Sound = SoundsCutSceneName::QV_Sound_CS_Intro_Scene;
    Ref<CutsceneView> _film;
    Ref<CutscenePlayer> _player;
    bool _isSilent = false;
};

class CutsceneScenarioHandler : public ScenarioHandlerOf<CutsceneDataPackage> {
    // All films of a scene are made before it begins, so that none keeps the player waiting.
    void OnNewScenario(const Scenario& scenario) override {
        // Actions that the last scene didn't run go here, and their destructors dispose of the
        // films.
        _films.clear();
        for (const ScenarioAct& act : scenario.Acts) {
            const auto data = std::dynamic_pointer_cast<const CutsceneDataPackage>(act.Data);
            CutsceneView* film = data ? Load(*data) : nullptr;
            if (!film) continue;
            // It would otherwise be on show while earlier acts are played.
            film->Object().SetActive(false);
            auto& action = _films[act.Id] = std::make_shared<CutsceneAction>(film);
            action->Data = data;
        }
    }
    CutsceneView* Load(const CutsceneDataPackage& data) const {
        if (data.Type == CutsceneType::Video) {
            return ResourcesManager().Prefab().TryGetInstance<VideoCutsceneView>(
                PrefabName::QV_UI_VideoPlayer, nullptr);
        }
        CutsceneView* film = nullptr;
        // The lambda writes to a local variable, so it has to be called before Get returns.
        // Without a source the film stays null, and no action is made for the act.
        ResourcesManager().EngineCutscene().Get(data.FileName, [&](const auto& source) {
            if (source) film = source->Instantiate().template Get<EngineCutsceneView>();
        });
        return film;
    }

    void OnRunAct(CutsceneDataPackage&, const ScenarioAct& act) override {
        // Taken out of the map, so that from here on the handler's list of actions keeps it alive
        // and it can't run twice. An act without a film is completed at once.
        const auto film = _films.extract(act.Id);
        // Waits whatever the act says: without waiting, the action would complete right after
        // OnRun and clear away the film that has just begun.
        film ? RunAction(film.mapped(), act, true) : Complete(act.Id);
    }
    void OnDispose() override { _films.clear(); }

    std::unordered_map<Guid, std::shared_ptr<CutsceneAction>> _films;
};

const ScenarioHandlers<CutsceneScenarioHandler> handlers;

}  // namespace
}  // namespace game
