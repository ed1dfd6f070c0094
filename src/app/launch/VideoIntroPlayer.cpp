#include "app/launch/VideoIntroPlayer.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<VideoIntroPlayer> components;

constexpr float SkipButtonDelay = 5;  // seconds

void ReadValue(const Json& json, SubtitleData& subtitle) {
    subtitle.Text = json["Text"].AsString();
    subtitle.StartTime = float(json["StartTime"].AsDouble());
    subtitle.EndTime = float(json["EndTime"].AsDouble());
}

void VideoIntroPlayer::Bind(Binder& bind) {
    bind("_player", _player)("_skipButton", _skipButton)("_skipButtonLabel", _skipButtonLabel);
    bind("_subtitlesText", _subtitlesText)("_subtitleDatas", _subtitleDatas);
}

void VideoIntroPlayer::Play() {
    _skipButton->CLICK.Add(on<&VideoIntroPlayer::SkipVideo>(this));
    _player->STARTED.Add(on<&VideoIntroPlayer::OnStarted>(this));
    _player->FINISHED.Add(on<&VideoIntroPlayer::FinishVideo>(this));
    _player->FAILED.Add(on<&VideoIntroPlayer::SkipVideo>(this));
    _player->Play("Video/QV_VideoClip_Intro.mp4");
}

void VideoIntroPlayer::OnStarted() {
    SoundController::PauseAll();
    Engine::Tweens().Delay(this, SkipButtonDelay, [this] { ToggleSkipButton(true); }).Unscaled();
    ShowSubtitles();
}

void VideoIntroPlayer::ShowSubtitles() {
    TweenSequence sequence = Engine::Tweens().Sequence(this);
    for (const SubtitleData& subtitle : _subtitleDatas) {
        sequence.Call([this, &subtitle] {
            _subtitlesText->SetText(StringExtensions::Localize(subtitle.Text, LocalesCategory::UI));
        });
        sequence.Interval(subtitle.Duration());
    }
    sequence.Call([this] { _subtitlesText->SetText(""); });
}

void VideoIntroPlayer::ToggleSkipButton(bool isEnabled) {
    _skipButtonLabel->SetText(std::string(LocalizationKeys::UI::BTN_SKIP));
    _skipButton->Object().SetActive(isEnabled);
}

void VideoIntroPlayer::End(OneListener<>& event) {
    _player->Stop();
    Engine::Input().EndTapSeries();  // the launch goes on below
    event.Invoke();
    Object().Destroy();
}

}  // namespace game
