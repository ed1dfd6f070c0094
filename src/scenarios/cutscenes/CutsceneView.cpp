/*
 * Plays a film as an animation or as a video, and tells its listeners through STARTED and ENDED.
 * Both kinds activate their hidden object first and subscribe to the player before starting it, so
 * that no event is missed. A film that fails still raises ENDED, because whoever waits for it
 * would otherwise wait forever.
 */
#include "scenarios/cutscenes/CutsceneView.h"

#include "content/AddressablesPath.h"
#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<EngineCutsceneView, VideoCutsceneView> components;

namespace {

Routine DestroySoon(Ref<SceneObject> object) {
    for (int frames = 0; frames < 3; ++frames)
        co_await EndOfFrame();
    object->Destroy();
}

}  // namespace

void CutsceneView::Dispose() {
    // A film that was never activated covers nothing, so it can go without the delay.
    if (Object().IsActive()) {
        StartRoutine(DestroySoon(&Object()));
    } else {
        Object().Destroy();
    }
}

// --- moved pictures ---

void EngineCutsceneView::Play(const std::string&) {
    Object().SetActive(true);
    Animator* director = Object().Get<Animator>();
    if (director) director->ENDED.Add(on<&EngineCutsceneView::OnEnded>(this));
    STARTED.Invoke();
    // Without an Animator or its clip the film ends right after it has started, so listeners get
    // both events in order.
    if (!director || !director->Play("Play")) ENDED.Invoke();
}

// --- videos ---

void VideoCutsceneView::Bind(Binder& bind) {
    bind("_mediaPlayer", _mediaPlayer);
}

void VideoCutsceneView::Play(const std::string& fileName) {
    Object().SetActive(true);
    // The sound setting is read once, when the film starts.
    _mediaPlayer->SetVolume(SoundController::IsSoundOn() ? 1 : 0);
    _mediaPlayer->STARTED.Add(on<&VideoCutsceneView::OnStarted>(this));
    _mediaPlayer->FINISHED.Add(on<&VideoCutsceneView::OnEnded>(this));
    _mediaPlayer->FAILED.Add(on<&VideoCutsceneView::OnEnded>(this));
    _mediaPlayer->Play(AddressablesPath::VideoPath(fileName));
}

}  // namespace game
