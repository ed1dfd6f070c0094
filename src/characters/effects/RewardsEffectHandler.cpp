/*
 * Turns rewards into flying icons and credits each amount when its icon lands. PlayEffects,
 * PlayRewardWindowEffects and PlayEffect only prepare a list of resources and a list of icons;
 * Play books the resources in the buffer, tells the listeners and launches the icons. Each landing
 * takes its icon's share out of the buffer again, so the icons of a value must add up to the
 * amount booked for it. PlayPiece goes straight to Fly and touches neither buffer nor listeners.
 */
#include "characters/effects/RewardsEffectHandler.h"

#include <memory>
#include <utility>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/FlyingEffectItem.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/Mapper.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"
#include "net/DesignModelManager.h"
#include "ui/UILayers.h"
#include "ui/UILinkStorageManager.h"

namespace game {
namespace {

constexpr float SpawnDelay = 0.1f;  // between the icons of one amount
constexpr float EndDelay = 0.5f;

// The most that one icon carries; 0: no limit.
int LargestPart(LocationOpenType openType) {
    switch (openType) {
        case LocationOpenType::MapObjectDebris:
            return 5;
        case LocationOpenType::MapObjectTreasure:
            return 10;
        default:
            return 0;
    }
}

}  // namespace

void RewardsEffectHandler::PlayEffects(Resources resources, const RewardSource& source, const UIAnchor& from,
                                       Callback callback) {
    const int part = LargestPart(source.OpenType);
    const Vec2 start = from.Position().value_or(Vec2());
    std::vector<Icon> icons;
    for (const auto& [order, value, amount] : resources) {
        // An amount within the limit gets one icon without a delay, even if it is 0, so no
        // resource is left without an icon to take it out of the buffer.
        if (part == 0 || amount <= part) {
            icons.push_back({value, amount, start});
            continue;
        }
        float delay = 0;
        // A debris amount of 12 gives icons of 5, 5 and 2 that start after 0.1, 0.2 and 0.3
        // seconds. The delay begins anew for each resource, so different resources fly side by
        // side.
        for (int left = amount; left > 0; left -= part)
            icons.push_back({value, std::min(left, part), start, {}, delay += SpawnDelay});
    }
    Play(resources, icons, source, std::move(callback));
}

void RewardsEffectHandler::PlayRewardWindowEffects(std::span<const RewardEffectData> effects,
                                                   const RewardSource& source, Callback callback) {
    std::vector<ResourceAmountModel> resources;
    std::vector<Icon> icons;
    for (const RewardEffectData& effect : effects) {
        resources.push_back(effect.Reward);
        icons.push_back({effect.Reward.Resource, effect.Reward.Amount,
                         effect.From.Position().value_or(Vec2()), effect.ImageSize});
    }
    Play(resources, icons, source, std::move(callback));
}

void RewardsEffectHandler::PlayEffect(GameValue value, int amount, const RewardSource& source,
                                      const UIAnchor& from, Callback callback) {
    // Play takes a span, which only points to this local. That is enough, because Play reads the
    // resources before it returns and its later steps use copies from the icons.
    const ResourceAmountModel resource{0, value, amount};
    Play({&resource, 1}, {{value, amount, from.Position().value_or(Vec2())}}, source, std::move(callback));
}

void RewardsEffectHandler::Play(Resources resources, const std::vector<Icon>& icons,
                                const RewardSource& source, Callback callback) {
    // Booked before any icon starts, so that a reward whose icon never lands, because the game was
    // left, is still found in the buffer at the next start.
    FlyingEffectsManager().BufferData().AddValues(resources);
    // One sound for each resource, not for each icon: 12 split into three icons is heard once.
    for (size_t i = 0; i < resources.size(); ++i)
        SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Fly_Resource_1);
    std::vector<UILinkKey> targets;
    targets.reserve(icons.size());
    for (const Icon& icon : icons)
        targets.push_back(TargetOf(icon.Value));
    _onEffectPlayStart.Invoke(targets);
    // The span is valid only during this call; a listener that needs the rewards later has to copy
    // them.
    _onRewarded.Invoke(resources, source);

    const auto end = [this, targets, callback = std::move(callback)] {
        _onEffectPlayEnd.Invoke(targets);
        if (callback) callback();
    };
    const auto finish = [this, end] { Engine::Tweens().Delay(this, EndDelay, end).Unscaled(); };
    // A run without icons still ends like the others, with the end event and the callback after
    // the delay; no landing would trigger them.
    if (icons.empty()) return finish();

    // Shared by the callbacks, which outlive this call. It starts at the full number, delayed
    // icons included, because Fly may call back at once, and counting up while launching could
    // then end the run too early.
    const auto left = std::make_shared<size_t>(icons.size());
    for (size_t i = 0; i < icons.size(); ++i) {
        const Icon& icon = icons[i];
        const Component* target = UILinkStorageManager().Get(targets[i]);
        FlyingEffectData data{
            .Amount = icon.Amount,
            .StartPosition = icon.Start,
            .FinishPosition = target ? *UIAnchor::Control(target->Object()).Position() : icon.Start,
            .FlyingType = source.OpenType,
            .ImageSize = icon.ImageSize,
            .CallBack = whileAlive(this,
                                   [this, value = icon.Value, amount = icon.Amount, left, finish] {
                                       // Credited before the count goes down, so when the last
                                       // icon ends the run, the whole amount is in the balance.
                                       FlyingEffectsManager().BufferData().RemoveValue(value, amount);
                                       if (--*left == 0) finish();
                                   }),
        };
        if (icon.Delay == 0) {
            Fly(icon.Value, std::move(data));
        } else {
            Engine::Tweens()
                .Delay(this, icon.Delay, [this, value = icon.Value, data] { Fly(value, data); })
                .Unscaled();
        }
    }
}

void RewardsEffectHandler::PlayPiece(GameValue value, int amount, LocationOpenType openType,
                                     const UIAnchor& from, const UIAnchor& to) {
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Fly_Resource_1);
    Fly(value, {.Amount = amount,
                .StartPosition = from.Position().value_or(Vec2()),
                .FinishPosition = to.Position().value_or(Vec2{0, -1}),
                .FlyingType = openType});
}

void RewardsEffectHandler::Fly(GameValue value, FlyingEffectData data) const {
    data.Icon = ResourcesManager().Sprite().Get(NameOf(value));
    auto* item = ResourcesManager().Prefab().TryGetInstance<FlyingEffectItem>(
        PrefabName::QV_UI_HUD_FlyingEffectItem, UILayer::HUD_FLYING_EFFECT);
    if (item) {
        item->InitializeBinder(Managers());
        item->Init(std::move(data));
    } else if (data.CallBack) {
        // Without an item nothing would ever land, so the landing is reported at once: the reward
        // is still credited and the run can end.
        data.CallBack();
    }
}

UILinkKey RewardsEffectHandler::TargetOf(GameValue value) const {
    using enum UILinkKey;
    static const Mapper<GameValue, UILinkKey> targets(HUD_Inventory_Button,
                                                      {{GameValue::Soft, HUD_Soft_Currency_Icon},
                                                       {GameValue::Hard, HUD_Hard_Currency_Icon},
                                                       {GameValue::Energy, HUD_Energy_Icon},
                                                       {GameValue::XP, HUD_XP_Icon},
                                                       {GameValue::ExplorationPoints, HUD_ExplorationPoints},
                                                       {GameValue::Dynamite, HUD_Boom_Button}});
    const auto& settings = DesignModelManager().GameObjectsSettings;
    const Link<Resource> resource = settings.GetResourcesSettings(NameOf(value));
    // The category decides before the table does, as avatars and gift boxes have counters of their
    // own.
    if (resource && resource->Category == Resource::Avatars) return HUD_Avatar_Icon;
    if (resource && resource->Category == Resource::GiftBoxes) return HUD_Gift_Button;
    // A reward that turns into something else flies to the counter of what it grants, so one that
    // grants energy goes to the energy icon. Values missing from the table go to the inventory
    // button.
    return targets[settings.GetInstantResource(value).first];
}

}  // namespace game
