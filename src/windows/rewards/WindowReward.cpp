/*
 * Shows a list of rewards, sends their icons flying from where they stand and reports the claim
 * when the effect ends. ShowStart fills the window from Data(); a tap or a timer then leads to
 * ClaimAndLeave, which starts the flight through Claim. The window closes at once, or stays, faded
 * out, until OnClaimed closes it. HideStart calls Claim as well, so closing by another route
 * starts the flight too, and _isClaimed keeps it from starting twice.
 */
#include "windows/rewards/WindowReward.h"

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "ui/windows/WindowsDarkening.h"

namespace game {

static const Windows<WindowRewardMediator> windows;

namespace {

constexpr float FadeTime = 0.1f;
constexpr float ClaimDelay = 1;

}  // namespace

void WindowRewardView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_rewardItemsPool", RewardItemsPool)("_informationText", InformationText);
    bind("_claimButton", ClaimButton)("_backgroundButton", BackgroundButton)("_textElements", TextElements);
}

void WindowRewardMediator::ShowStart() {
    ++_showing;
    _isClaimed = Data().RewardsList.empty();
    if (_isClaimed) {
        // Copied before CloseSelf, so that the call below doesn't depend on what closing does to
        // Data().
        const auto callback = Data().OnRewardClaimed;
        CloseSelf();
        if (callback) callback();
        return;
    }
    // Asked before OnRequest is called on the next line, since afterwards the data would count as
    // requested.
    _isLeftAtOnce = Data().Back || !Data().WasRequested();
    Data().OnRequest(Managers());

    WindowRewardView& view = Target();
    // The last Claim may have left the group faded to 0, or still fading.
    Engine::Tweens().Kill(view.CanvasGroup);
    Engine::Tweens().Fade(view.CanvasGroup, 1, FadeTime);
    view.SetTitle(RewardText(Data().Title, "TITLE_REWARD"));
    view.InformationText->SetText(RewardText(Data().Description, "TXT_REWARD_BOX"));
    view.TextElements->SetActive(Data().IsWaitTap);
    for (const ResourceAmountModel& reward : Data().RewardsList) {
        auto* item = view.RewardItemsPool->Get<RewardResourceItem>();
        ShowReward(*item, reward, ResourcesManager().Sprite());
        _rewardItems.emplace_back(item);
    }
    // A lone reward appears at the box it came from, if that has a position; two or more, or one
    // without a box, use the default Vec2().
    const auto box = Data().RewardsList.size() == 1 ? Data().Box.Position() : std::nullopt;
    view.RewardItemsPool->Object().SetLocalPosition(box ? view.Object().ToLocal(*box) : Vec2());
    Subscribe(view.ClaimButton->CLICK, on<&WindowRewardMediator::ClaimAndLeave>(this));
    Subscribe(view.BackgroundButton->CLICK, on<&WindowRewardMediator::ClaimAndLeave>(this));
    if (!Data().IsWaitTap) {
        _tween = Engine::Tweens()
                     .Delay(this, ClaimDelay, on<&WindowRewardMediator::ClaimAndLeave>(this))
                     .Unscaled();
    }
}

// If another window is waiting, it opens at once, while the icons still fly.
void WindowRewardMediator::ClaimAndLeave() {
    Claim();
    if (!_isLeftAtOnce && !WindowsManager().IsQueueExist()) return;
    WindowsManager().Darkening().TakeOver(*this, Target().BackgroundButton->Object().Get<Image>()->GetTint());
    CloseSelf();
}

void WindowRewardMediator::Claim() {
    // Reached by tap, by timer and from HideStart; whichever comes first does the work.
    if (std::exchange(_isClaimed, true)) return;
    _tween.Kill();
    std::vector<RewardEffectData> effects;
    for (size_t i = 0; i < _rewardItems.size(); ++i) {
        const SceneObject& icon = _rewardItems[i]->Icon();
        effects.push_back({Data().RewardsList[i], UIAnchor::Control(icon), icon.Rectangle()->Size()});
    }
    Engine::Tweens().Kill(Target().CanvasGroup);
    Engine::Tweens().Fade(Target().CanvasGroup, 0, FadeTime);
    FlyingEffectsManager().BufferData().RemovePending(Data().RewardsList);
    // The number and the callback are captured now, because Data() may hold the next rewards when
    // the effect ends.
    FlyingEffectsManager().RewardsEffect().PlayRewardWindowEffects(
        effects, Data().Source,
        whileAlive(this, [this, showing = _showing, callback = Data().OnRewardClaimed] {
            OnClaimed(showing, callback);
        }));
}

void WindowRewardMediator::OnClaimed(int showing, const std::function<void()>& callback) {
    // If the effect of showing 1 ends during showing 2, the window stays open, but the callback of
    // showing 1 still runs.
    if (showing == _showing && Status() == StatusWindow::Open) {
        CloseSelf();
        PlayCloseButtonSound();
    }
    if (callback) callback();
}

void WindowRewardMediator::HideStart() {
    // Must come before the items are released, as their icons are where the flight starts.
    Claim();
    Target().RewardItemsPool->ReleaseAllInstances();
    _rewardItems.clear();
    if (const auto back = std::exchange(Data().Back, nullptr)) back();
}

void WindowRewardMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Reward_Screen);
}

}  // namespace game
