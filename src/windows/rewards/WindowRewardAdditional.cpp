/*
 * Lets the rewards leap out of a spawn point one by one and gather at the item pool, where the
 * layout takes them over. ShowStart schedules one ShowReward per reward and unlocks the background
 * button after ClaimDelay; a tap on it then runs Claim, which starts the flight and closes the
 * window. HideStart runs Claim too, in case the window is left earlier, then stops what is still
 * scheduled or moving and empties the pool.
 */
#include "windows/rewards/WindowRewardAdditional.h"

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/scene/Binder.h"
#include "engine/ui/Layout.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowRewardAdditionalMediator> windows;

namespace {

constexpr float SpawnDelay = 0.1f;
constexpr float ClaimDelay = 3;

}  // namespace

void WindowRewardAdditionalView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_rewardItemsPool", RewardItemsPool)("_informationText", InformationText);
    bind("_backgroundButton", BackgroundButton)("_spawnPoint", SpawnPoint);
}

void WindowRewardAdditionalMediator::ShowStart() {
    Data().OnRequest(Managers());  // not called yet if the window opens above another one
    WindowRewardAdditionalView& view = Target();
    _isClaimed = false;
    view.SetTitle(RewardText(Data().Title, "TITLE_REWARD"));
    view.InformationText->SetText(RewardText(Data().Description, "TXT_REWARD_BOX"));
    Subscribe(view.BackgroundButton->CLICK, on<&WindowRewardAdditionalMediator::Claim>(this));
    // Locked until ClaimDelay has passed, so that a hasty tap doesn't cut the show short.
    view.BackgroundButton->SetInteractable(false);
    // Keeps each delay in _tweens, so that HideStart can cancel those still to come.
    const auto after = [this](float seconds, Tween::Callback callback) {
        _tweens.push_back(Engine::Tweens().Delay(this, seconds, std::move(callback)).Unscaled());
    };
    // The first reward comes after 0.1 s, the third after 0.3 s. The delays rise with the index,
    // so _rewardItems fills in the order of RewardsList, which Claim relies on.
    for (size_t i = 0; i < Data().RewardsList.size(); ++i)
        after(SpawnDelay * float(i + 1), [this, i] { ShowReward(i); });
    after(ClaimDelay, [this] { Target().BackgroundButton->SetInteractable(true); });
}

void WindowRewardAdditionalMediator::ShowReward(size_t index) {
    const WindowRewardAdditionalView& view = Target();
    const ResourceAmountModel& reward = Data().RewardsList[index];
    auto* item = view.RewardItemsPool->Get<RewardResourceItem>();
    // Qualified, because the method's own name hides the free function.
    game::ShowReward(*item, reward, ResourcesManager().Sprite());
    _rewardItems.emplace_back(item);

    SceneObject& cell = item->Object();
    const Vec2 from = view.SpawnPoint->WorldPosition().XY(),
               to = view.RewardItemsPool->Object().WorldPosition().XY();
    const float aside = Random::Shared().Float(-1, 1), up = Random::Shared().Float(1.5f, 3);
    // The layout must let go of the cell while the tween moves it, and takes it back at the end to
    // put it in line.
    cell.Get<LayoutElement>()->SetIgnored(true);
    cell.SetWorldPosition({from.X, from.Y, 0});
    // The path first rises beside the spawn point, then ends beside the pool. From (0, 0) to (0,
    // 5) with aside 0.5 and up 2, it goes through (0.5, 2) to (0.5, 5).
    Engine::Tweens()
        .MoveWorldAlong(&cell, {from + Vec2{aside, up}, to + Vec2{aside, 0}}, 1)
        .With(Ease::InOutQuad)
        .OnComplete([&cell] { cell.Get<LayoutElement>()->SetIgnored(false); });
}

// Called however the player leaves the window.
void WindowRewardAdditionalMediator::Claim() {
    // CloseSelf below can lead back here through HideStart.
    if (std::exchange(_isClaimed, true)) return;
    std::vector<RewardEffectData> effects;
    for (size_t i = 0; i < Data().RewardsList.size(); ++i) {
        // Rewards that haven't leapt out yet fly from the spawn point. With four rewards and the
        // window left after 0.25 s, two items exist, so the last two start there.
        const SceneObject& from = i < _rewardItems.size() ? _rewardItems[i]->Icon() : *Target().SpawnPoint;
        effects.push_back({Data().RewardsList[i], UIAnchor::Control(from), {190, 190}});
    }
    FlyingEffectsManager().BufferData().RemovePending(Data().RewardsList);
    FlyingEffectsManager().RewardsEffect().PlayRewardWindowEffects(effects, Data().Source,
                                                                   Data().OnRewardClaimed);
    CloseSelf();
}

void WindowRewardAdditionalMediator::HideStart() {
    Claim();
    // Otherwise a late ShowReward would take an item from the pool after it was emptied.
    for (Tween& tween : std::exchange(_tweens, {}))
        tween.Kill();
    // The items go back to the pool, so no tween may go on moving them.
    for (const Ref<RewardResourceItem>& item : std::exchange(_rewardItems, {}))
        Engine::Tweens().Kill(&item->Object());
    Target().RewardItemsPool->ReleaseAllInstances();
}

void WindowRewardAdditionalMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Reward_Screen);
}

}  // namespace game
