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
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<VideoIntroPlayer> components;
namespace {

constexpr float SkipButtonDelay = 5;  // seconds
constexpr double FadeIn = 0.4, FadeOut = 0.4, ZoomOut = 0.6;

// How far the launch screen's scenery is on its way home, `time` seconds after the film began to fade.
float WayHome(double time) {
    return Apply(Ease::InOutSine, float(std::clamp((time - FadeOut) / ZoomOut, 0., 1.)));
}

}  // namespace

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
    if (const auto* launch = Engine::Scenes().FindComponent<LaunchView>())
        _scenery = launch->Object().FindBelow("scenery");
    _player->Play("Video/QV_VideoClip_Intro.mp4");
}

void VideoIntroPlayer::OnStarted() {
    SoundController::PauseAll();
    Engine::Tweens().Delay(this, SkipButtonDelay, [this] { ToggleSkipButton(true); }).Unscaled();
}

// Shows one subtitle after the other, by the film's own time, which stands still while the game is paused.
void VideoIntroPlayer::OnUpdate() {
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
    if (_scenery && _player->Time() > FadeIn) PlaceScenery(*_scenery, WayHome(silent));
    if (silent > 0) ToggleSkipButton(false);
}

// Moves the launch screen's scenery from where the film shows it, at 0, to its own place, at 1.
void VideoIntroPlayer::PlaceScenery(SceneObject& scenery, float home) {
    const Vec2 screen = scenery.Parent()->Rectangle()->Size();
    // In the film the scenery has the film's shape, and is so large that it covers the whole screen.
    const auto [fits, fills] = std::minmax({screen.X / 16, screen.Y / 9});
    const float scale = Lerp(fills / fits, 1, home);
    scenery.Rectangle()->SetSize(Lerp(Vec2{16, 9} * fits, screen, home));
    scenery.Rectangle()->SetAnchoredPosition({0, (screen.Y - 9 * fills) / 2 * (1 - home)});
    scenery.SetLocalScale({scale, scale});

    // The film's logo is smaller, and stands lower (content/film/Intro.cpp).
    SceneObject& logo = *scenery.FindBelow("logo");
    const float logoScale = Lerp(0.9f, 1, home);
    logo.SetLocalScale({logoScale, logoScale});
    logo.Rectangle()->SetAnchoredPosition({0, Lerp(-402, -330, home)});
}

void VideoIntroPlayer::ToggleSkipButton(bool isEnabled) {
    _skipButtonLabel->SetText(std::string(LocalizationKeys::UI::BTN_SKIP));
    _skipButton->Object().SetActive(isEnabled);
}

void VideoIntroPlayer::FinishVideo() {
    if (_scenery) PlaceScenery(*_scenery, 1);
    End(_onVideoPlayed);
}

// The film's last picture stays on the launch screen, below the menu, and fades there as after the last
// subtitle.
void VideoIntroPlayer::SkipVideo() {
    _player->Stop();
    if (_scenery) {
        SceneObject& film = _player->Object();
        film.SetParent(_scenery->Parent());
        film.SetSiblingIndex(_scenery->SiblingIndex() + 1);
        Tweens& tweens = Engine::Tweens();
        tweens.Fade(&film, 0, FadeOut).Unscaled().OnComplete([film = Ref(&film)] { film->Destroy(); });
        const auto place = [scenery = _scenery](float time) { PlaceScenery(*scenery, WayHome(time)); };
        constexpr float Time = FadeOut + ZoomOut;
        tweens.Between(_scenery, 0.f, Time, Time, place).With(Ease::Linear).Unscaled();
    }
    End(_onVideoSkipped);
}

void VideoIntroPlayer::End(OneListener<>& event) {
    Engine::Input().EndTapSeries();  // the launch goes on below
    event.Invoke();
    Object().Destroy();
}

}  // namespace game
