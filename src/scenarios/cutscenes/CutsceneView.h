#pragma once

#include <string>

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/base/Event.h"
#include "engine/video/VideoPlayer.h"

namespace game {

// A film that is shown in the middle of a scene. It is made before the scene begins, and hidden until then.
class CutsceneView : public Component {
public:
    Event<> STARTED;
    Event<> ENDED;  // also when the film can't be shown

    virtual void Play(const std::string& fileName) = 0;
    // Removes the film after a few frames, so that the map doesn't show through before the scene goes on.
    void Dispose();
};

// Pictures that an animation moves. Its template has an Animator beside it, with the clip "Play".
class EngineCutsceneView : public CutsceneView {
public:
    void Play(const std::string& fileName) override;

private:
    void OnEnded(const std::string&) { ENDED.Invoke(); }
};

class VideoCutsceneView : public CutsceneView {
public:
    void Play(const std::string& fileName) override;
    void Bind(Binder& bind) override;

private:
    void OnStarted() { STARTED.Invoke(); }
    void OnEnded() { ENDED.Invoke(); }

    Ref<VideoPlayer> _mediaPlayer;
};

}  // namespace game
