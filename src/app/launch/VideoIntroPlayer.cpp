#include "app/launch/VideoIntroPlayer.h"

#include <algorithm>

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<VideoIntroPlayer> components;

constexpr float SkipButtonDelay = 5;  // seconds
constexpr double FadeIn = 0.4, Shrink = 0.5, FadeOut = 0.5;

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
}

// Shows one subtitle after the other, by the film's own time, which stands still while the game is paused.
void VideoIntroPlayer::OnUpdate() {
    if (!_player->IsPlaying()) return;
    double left = _player->Time();
    const auto isShown = [&](const SubtitleData& subtitle) { return (left -= subtitle.Duration()) < 0; };
    const auto shown = std::ranges::find_if(_subtitleDatas, isShown);
    _subtitlesText->SetText(
        shown == _subtitleDatas.end() ? "" : StringExtensions::Localize(shown->Text, LocalesCategory::UI));

    // The film comes out of the launch screen, and shrinks back into it after the last subtitle: it ends with
    // the same picture.
    const double silent = shown == _subtitleDatas.end() ? left : 0;
    PlaceFilm(Apply(Ease::InOutSine, float(std::min(silent / Shrink, 1.))));
    // On a high screen the film's logo doesn't meet that of the launch screen, so the film fades sooner.
    const Vec2 screen = Object().Rectangle()->Size();
    const double stays = screen.Y > 0.6f * screen.X ? 0 : Shrink;
    const double alpha = std::min(_player->Time() / FadeIn, 1 - (silent - stays) / FadeOut);
    _player->Object().Get<Image>()->SetAlpha(float(std::clamp(alpha, 0., 1.)));
}

// 0: the film fills the screen. 1: it fits into the screen and stands on the lower edge, as the launch
// screen's picture does.
void VideoIntroPlayer::PlaceFilm(float fitted) {
    constexpr Vec2 Shape{16, 9};
    const Vec2 screen = Object().Rectangle()->Size();
    const auto [fits, fills] = std::minmax({screen.X / Shape.X, screen.Y / Shape.Y});
    const Vec2 size = Shape * Lerp(fills, fits, fitted);
    UiRect& film = *_player->Object().Rectangle();
    film.SetSize(size);
    film.SetAnchoredPosition({0, (size.Y - screen.Y) / 2 * fitted});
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
