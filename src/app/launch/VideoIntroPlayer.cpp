#include "app/launch/VideoIntroPlayer.h"

#include <algorithm>

#include "app/launch/LaunchViews.h"
#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<VideoIntroPlayer> components;

constexpr float SkipButtonDelay = 5;  // seconds
constexpr double FadeIn = 0.4, FadeOut = 0.4, ZoomOut = 0.6;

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
    _player->FAILED.Add(on<&VideoIntroPlayer::OnFailed>(this));
    _player->Object().Get<Image>()->SetAlpha(0);  // the film fades in
    _launch = Engine::Scenes().FindComponent<LaunchView>();
    if (_launch) _scenery = _launch->Object().FindBelow("scenery");
    _player->Play("Video/QV_VideoClip_Intro.mp4");
}

void VideoIntroPlayer::OnStarted() {
    SoundController::PauseAll();
    Engine::Tweens().Delay(this, SkipButtonDelay, [this] { ToggleSkipButton(true); }).Unscaled();
}

// Shows one subtitle after the other, by the film's own time, which stands still while the game is paused.
void VideoIntroPlayer::OnUpdate() {
    if (!_launch) return Close();  // "Play" was tapped while the film still faded
    if (!_player->IsPlaying()) return;
    double left = _player->Time();
    const auto isShown = [&](const SubtitleData& subtitle) { return (left -= subtitle.Duration()) < 0; };
    const auto shown = std::ranges::find_if(_subtitleDatas, isShown);
    _subtitlesText->SetText(
        shown == _subtitleDatas.end() ? "" : StringExtensions::Localize(shown->Text, LocalesCategory::UI));

    // The film ends with the launch screen's picture. After the last subtitle it fades, and the same scenery
    // lies behind it at the same size.
    const double silent = shown == _subtitleDatas.end() ? left : 0;
    const double alpha = std::min(_player->Time() / FadeIn, 1 - silent / FadeOut);
    _player->Object().Get<Image>()->SetAlpha(float(std::clamp(alpha, 0., 1.)));
    if (_player->Time() > FadeIn)
        PlaceScenery(Apply(Ease::InOutSine, float(std::clamp((silent - FadeOut) / ZoomOut, 0., 1.))));
    if (silent > 0) ToggleSkipButton(false);
}

// Moves the launch screen's scenery from where the film shows it, at 0, to its own place, at 1.
void VideoIntroPlayer::PlaceScenery(float home) {
    if (!_scenery) return;
    const Vec2 screen = Object().Rectangle()->Size();
    // In the film the scenery has the film's shape, and is so large that it covers the whole screen.
    const auto [fits, fills] = std::minmax({screen.X / 16, screen.Y / 9});
    const float scale = Lerp(fills / fits, 1, home);
    UiRect& scenery = *_scenery->Rectangle();
    scenery.SetSize(Lerp(Vec2{16, 9} * fits, screen, home));
    scenery.SetAnchoredPosition({0, (screen.Y - 9 * fills) / 2 * (1 - home)});
    _scenery->SetLocalScale({scale, scale});

    // The film's logo is smaller, and stands lower (content/film/Intro.cpp).
    SceneObject& logo = *_scenery->FindBelow("logo");
    const float logoScale = Lerp(0.9f, 1, home);
    logo.SetLocalScale({logoScale, logoScale});
    logo.Rectangle()->SetAnchoredPosition({0, Lerp(-402, -330, home)});
}

void VideoIntroPlayer::ToggleSkipButton(bool isEnabled) {
    _skipButtonLabel->SetText(std::string(LocalizationKeys::UI::BTN_SKIP));
    _skipButton->Object().SetActive(isEnabled);
}

// The film falls silent and fades, as after its last subtitle, while the launch goes on below.
void VideoIntroPlayer::SkipVideo() {
    _subtitleDatas = {{{0, float(_player->Time())}, ""}};
    _player->SetVolume(0);
    Object().Get<Canvas>()->TakesTouches = false;
    Engine::Tweens().Delay(this, FadeOut + ZoomOut, on<&VideoIntroPlayer::Close>(this)).Unscaled();
    Engine::Input().EndTapSeries();
    _onVideoSkipped.Invoke();
}

void VideoIntroPlayer::End(OneListener<>& event) {
    Engine::Input().EndTapSeries();  // the launch goes on below
    event.Invoke();
    Close();
}

void VideoIntroPlayer::Close() {
    PlaceScenery(1);
    Object().Destroy();
}

}  // namespace game
