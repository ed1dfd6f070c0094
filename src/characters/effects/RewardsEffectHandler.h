#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"
#include "core/types/LocationOpenType.h"
#include "engine/base/Math.h"
#include "net/records/Amounts.h"
#include "ui/UIAnchor.h"
#include "ui/UILinkKey.h"

namespace game {

struct FlyingEffectData;

// Where a reward comes from. The id and the action are for analytics.
struct RewardSource {
    LocationOpenType OpenType = LocationOpenType::None;
    std::string TriggerId = {};
    ProductMovementAction Action = ProductMovementAction::Rewarded;
};

// A reward in a window, which flies from there and as large as it is shown there.
struct RewardEffectData {
    ResourceAmountModel Reward;
    UIAnchor From;
    Vec2 ImageSize;
};

// Grants what the player has won: icons fly to the counters of the HUD, and each amount is credited when its
// icon arrives. All icons of one call are a run.
//
//     FlyingEffectsManager().RewardsEffect().PlayEffects(drops, {LocationOpenType::MapObjectDebris, name},
//     *this);
class RewardsEffectHandler : public ManagersBinder {
public:
    using Resources = std::span<const ResourceAmountModel>;
    using Callback = std::function<void()>;

    // Larger amounts that come from debris or treasures fly as several icons. The callback comes half a
    // second after the last icon has arrived, here and below.
    void PlayEffects(Resources resources, const RewardSource& source, const UIAnchor& from,
                     Callback callback = {});
    void PlayRewardWindowEffects(std::span<const RewardEffectData> effects, const RewardSource& source,
                                 Callback callback = {});
    void PlayEffect(GameValue value, int amount, const RewardSource& source, const UIAnchor& from,
                    Callback callback = {});

    // Lets an icon fly that grants nothing; without an end it drops.
    void PlayPiece(GameValue value, int amount, LocationOpenType openType, const UIAnchor& from,
                   const UIAnchor& to = {});

    // A run begins, or has ended; both tell where each of its icons goes.
    Listeners<const std::vector<UILinkKey>&>& OnEffectPlayStart() { return _onEffectPlayStart; }
    Listeners<const std::vector<UILinkKey>&>& OnEffectPlayEnd() { return _onEffectPlayEnd; }
    Listeners<Resources, const RewardSource&>& OnRewarded() { return _onRewarded; }

private:
    struct Icon {
        GameValue Value;
        int Amount;
        Vec2 Start;
        Vec2 ImageSize = {};
        float Delay = 0;
    };

    void Play(Resources resources, const std::vector<Icon>& icons, const RewardSource& source,
              Callback callback);
    UILinkKey TargetOf(GameValue value) const;
    void Fly(GameValue value, FlyingEffectData data) const;

    OneListener<const std::vector<UILinkKey>&> _onEffectPlayStart;
    OneListener<const std::vector<UILinkKey>&> _onEffectPlayEnd;
    OneListener<Resources, const RewardSource&> _onRewarded;
};

}  // namespace game
