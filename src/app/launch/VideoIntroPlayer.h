#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"
#include "scenarios/records/StageActs.h"

namespace game {

void ReadValue(const Json& json, SubtitleData& subtitle);

// Shows the opening film to a new player, who may skip it after a while. Gone when it is over.
class VideoIntroPlayer : public Component {
public:
    void Bind(Binder& bind) override;
    void OnUpdate() override;

    void Play();
    void ToggleSkipButton(bool isEnabled);
    void SetVolume(float volume) { _player->SetVolume(volume); }

    Listeners<>& OnVideoPlayed() { return _onVideoPlayed; }
    Listeners<>& OnVideoSkipped() { return _onVideoSkipped; }  // also when the film can't be shown

private:
    void OnStarted();
    static void PlaceScenery(SceneObject& scenery, float home);
    void FinishVideo();
    void OnFailed() { End(_onVideoSkipped); }
    void SkipVideo();
    void End(OneListener<>& event);

    Ref<SceneObject> _scenery;  // of the launch screen, behind the film
    Ref<VideoPlayer> _player;
    Ref<Button> _skipButton;
    Ref<Label> _skipButtonLabel;
    Ref<Label> _subtitlesText;
    std::vector<SubtitleData> _subtitleDatas;
    OneListener<> _onVideoPlayed;
    OneListener<> _onVideoSkipped;
};

}  // namespace game
