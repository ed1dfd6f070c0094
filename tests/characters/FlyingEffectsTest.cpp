/*
 * Lets rewards fly to their counters in a booted game and checks that each amount is credited
 * exactly once. PlayEffects puts the amounts into a buffer, icons then carry them in parts, and
 * each part moves from the buffer to the balance when it lands. The fixture steps the game by hand
 * and listens to the start and end of effects. Two tests deal with interruption: what was still
 * buffered or pending in the saved data must be credited when a location is next instantiated.
 */
#include <algorithm>
#include <map>

#include "BootedGame.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/FlyingEffectItem.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "core/data/StorageManager.h"
#include "engine/render/Camera.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"
#include "support/Killer.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"

namespace game {
namespace {

using enum GameValue;
using Source = LocationOpenType;

// Counts what it hears.
struct Ear : Tracked {
    // Keeps only the targets of the latest effect, one entry for each part that flies.
    void Start(const std::vector<UILinkKey>& keys) { Targets = keys; }
    void End(const std::vector<UILinkKey>&) { ++Ends; }
    std::vector<UILinkKey> Targets;
    int Ends = 0;
};

// Boots a game for each test and holds pointers into its managers. They are valid only until the
// context is disposed, after which Start has to be called again.
class FlyingEffectsTest : public testing::Test {
protected:
    FlyingEffectsTest() { Start(); }

    // Also serves to restart within a test: it fetches the new managers, subscribes the ear to
    // them and links the counters again.
    void Start() {
        managers = &game.Boot();
        rewards = &managers->FlyingEffectsManager->RewardsEffect();
        buffer = &managers->FlyingEffectsManager->BufferData();
        rewards->OnEffectPlayStart().Add(on<&Ear::Start>(&ear));
        rewards->OnEffectPlayEnd().Add(on<&Ear::End>(&ear));

        // A counter at the upper edge, for every value that this test lets fly.
        SceneObject& counter = managers->UILayersManager->GetLayer(UILayer::HUD).Object().AddChild("counter");
        counter.SetWorldPosition({3, 6});
        // All four keys share one rectangle. Hard currency is left without a counter, which a test
        // below relies on.
        for (const UILinkKey key : {UILinkKey::HUD_Soft_Currency_Icon, UILinkKey::HUD_XP_Icon,
                                    UILinkKey::HUD_Energy_Icon, UILinkKey::HUD_Gift_Button})
            managers->UILinkStorageManager->Link(key, counter.Rectangle());
    }

    // The resources of the configuration, as far as they matter here.
    void Configure() {
        // Each Resource_1001 is swapped for 5 Energy at once.
        const auto model = ReadJson<Link<DesignModel>>(R"({"GameObjectsSettings": {"Resources": [
            {"AssetName": "Resource_1001", "InstantResourceSwapAmount": 5, "InstantResourceSwap": {"AssetName": "Energy"}},
            {"AssetName": "Resource_GB_6001", "Category": 6}]}})");
        managers->DesignModelManager->Parse(*model, "1");
    }

    // The effects still on their way, as their items sit in this layer.
    std::vector<FlyingEffectItem*> Icons() const {
        return managers->UILayersManager->GetLayer(UILayer::HUD_FLYING_EFFECT)
            .Object()
            .GetAllInChildren<FlyingEffectItem>();
    }
    int Balance(GameValue value) const { return managers->GameValuesManager->All().Get(value); }
    void Step(double seconds) {
        // Subtracting 0.05 repeatedly leaves a tiny rounding rest; the limit of 1e-6 keeps it from
        // causing one step too many.
        for (double left = seconds; left > 1e-6; left -= 0.05)
            game.Step(Duration::Seconds(0.05));
    }

    // Declared before the game and so destroyed after it, which keeps the listener alive while the
    // game shuts down.
    Ear ear;
    BootedGame game;
    ManagersContexts* managers = nullptr;
    RewardsEffectHandler* rewards = nullptr;
    GameValuesBufferDataHandler* buffer = nullptr;
};

TEST_F(FlyingEffectsTest, RewardsOfDebrisFlyInParts) {
    const ResourceAmountModel drops[] = {{0, XP, 3}, {0, Soft, 23}};
    bool isDone = false;
    rewards->PlayEffects(drops, {Source::MapObjectDebris}, UIAnchor::Screen({640, 360}),
                         [&] { isDone = true; });
    // The 23 fly as 5, 5, 5, 5 and 3, and the 3 XP as one part, which makes six.
    EXPECT_EQ(ear.Targets.size(), 6u);
    // Parts leave one after another: one icon at first, three after a quarter of a second.
    EXPECT_EQ(Icons().size(), 1u);
    EXPECT_EQ(buffer->GetValue(Soft), 23);
    Step(0.25);
    EXPECT_EQ(Icons().size(), 3u);

    std::vector<int> balances;
    // Ends after 100 steps, or 5 seconds, even if the effect never reports that it is done.
    for (int i = 0; i < 100 && !isDone; ++i) {
        Step(0.05);
        if (balances.empty() || balances.back() != Balance(Soft)) balances.push_back(Balance(Soft));
        // Nothing may vanish or be doubled in flight: what has left the buffer is in the balance
        // within the same step.
        EXPECT_EQ(Balance(Soft) + buffer->GetValue(Soft), 23);
        // The end must be announced before the callback runs.
        EXPECT_TRUE(ear.Ends > 0 || !isDone);
    }
    EXPECT_EQ(balances, (std::vector{0, 5, 10, 15, 20, 23}));
    EXPECT_EQ(Balance(XP), 3);
    EXPECT_EQ(ear.Ends, 1);
    EXPECT_TRUE(isDone);
    EXPECT_TRUE(Icons().empty());
}

TEST_F(FlyingEffectsTest, RewardsArriveFromEverySource) {
    int amount = 0;
    for (const LocationOpenType source : ValuesOf<LocationOpenType>()) {
        rewards->PlayEffect(Soft, 11, {source}, UIAnchor::Screen({640, 360}));
        EXPECT_EQ(Icons().size(), 1u);
        amount += 11;
        Step(4);
        EXPECT_EQ(Balance(Soft), amount) << NameOf(source);
    }
    // One end for each source, so this is the number of LocationOpenType values. A new value
    // changes it, and the 72 below too.
    EXPECT_EQ(ear.Ends, 70);
    EXPECT_EQ(managers->UILayersManager->GetLayer(UILayer::HUD_FLYING_EFFECT).Count(), 0u) << "sparks stay";
    // Nothing to give, or no counter to fly to.
    rewards->PlayEffects({}, {Source::MapObjectDebris}, {});
    rewards->PlayEffect(Hard, 2, {Source::MapObjectDebris}, {});
    Step(2);
    // An effect without rewards and one without a counter still announce their end, which adds
    // two. The hard currency is credited although nothing could show it.
    EXPECT_EQ(ear.Ends, 72);
    EXPECT_EQ(Balance(Hard), 2);
}

TEST_F(FlyingEffectsTest, AHarvestRisesWhereverItGrew) {
    // Icons are to stay at least 2 units below the upper edge of the UI camera's view.
    const float highest = Camera::Ui().View().Top() - 2;
    for (const float height : {100.f, 360.f, 620.f, 800.f}) {  // the last one above the screen
        rewards->PlayEffect(Soft, 1, {Source::MapObjectPlant}, UIAnchor::Screen({640, height}));
        const SceneObject& icon = Icons().at(0)->Object();
        const float start = icon.WorldPosition().Y;
        Step(0.3);
        // An icon rises by 1 unless that takes it above the limit. The one that starts above the
        // screen is therefore expected to come down to the limit.
        EXPECT_NEAR(icon.WorldPosition().Y, std::min(start + 1, highest), 0.1f) << height;
        // Lets the icon finish, so that the next round finds its own at index 0.
        Step(4);
    }
}

TEST_F(FlyingEffectsTest, SomeRewardsTurnIntoOthers) {
    Configure();
    rewards->PlayEffect(Resource_1001, 2, {Source::MapObjectAnimal}, {});
    EXPECT_EQ(ear.Targets, std::vector{UILinkKey::HUD_Energy_Icon});
    rewards->PlayEffect(Energy, 10, {Source::MapObjectAnimal}, {});
    // 2 of the resource make 10 Energy, and with the 10 played directly the buffer holds 20. The
    // resource is still listed there under its own name as well.
    EXPECT_EQ(buffer->GetValue(Energy), 20);
    EXPECT_EQ(buffer->GetValue(Resource_1001), 2);
    Step(3);
    EXPECT_EQ(Balance(Energy), 20);
    managers->GameValuesManager->All().Add(Resource_1001, 1, true);
    EXPECT_EQ(Balance(Energy), 25) << "driftwood turns into energy wherever it comes from";
    EXPECT_EQ(Balance(Resource_1001), 0);
    rewards->PlayEffect(Resource_GB_6001, 1, {Source::MapObjectAnimal}, {});
    EXPECT_EQ(ear.Targets, std::vector{UILinkKey::HUD_Gift_Button});
}

TEST_F(FlyingEffectsTest, NothingIsLostOrPaidTwiceWhenTheGameIsKilled) {
    Killer killer;
    const ResourceAmountModel shown[] = {{0, Soft, 40}, {0, Hard, 3}};
    // Amounts that are promised but do not fly yet; the test plays them as an effect later on.
    buffer->AddPending(shown);
    const ResourceAmountModel drops[] = {{0, Soft, 12}};
    rewards->PlayEffects(drops, {Source::MapObjectDebris}, {});
    Step(0.05);  // what a frame has done is kept from its end on
    // The killer strikes inside each save as well as after each step, so the states tried below
    // include saves that were only half written.
    managers->StorageManager->Save().Add(on<&Killer::Strike>(&killer));  // between the files of a save
    const auto steps = [&](double seconds) {
        for (; seconds > 0; seconds -= 0.05, killer.Strike())
            Step(0.05);
    };
    steps(1);
    // No step lies between this and the next call, so a strike after a step finds the amounts
    // either pending or flying.
    buffer->RemovePending(shown);
    rewards->PlayEffects(shown, {Source::WindowLevelUp}, {});
    steps(2.5);
    // 40 that were pending and 12 from the debris.
    EXPECT_EQ(Balance(Soft), 52);

    for (int i = 0; i < killer.Copies; ++i) {
        // The old game is closed before the copy is put back, so nothing that it still writes can
        // land on top of the copy.
        Context::Dispose();
        killer.PutBack(i, game.DataFolder);
        Start();
        // All who count what the player gets are there.
        managers->QuestManager->SetQuestConfiguration({});
        // Announces an instantiated location by hand, without loading one. The cast reaches
        // Invoke, and this is the moment at which leftovers are credited.
        static_cast<OneListener<>&>(managers->LocationManager->Loader().Instantiated()).Invoke();
        // The same totals are due for each copy, whether an amount was pending, in the air or
        // already credited when it was made.
        ASSERT_EQ(Balance(Hard), 3) << "after copy " << i << " of " << killer.Copies;
        ASSERT_EQ(Balance(Soft), 52) << "after copy " << i << " of " << killer.Copies;
        EXPECT_EQ(managers->GameValuesManager->All().GetUI(Soft), Balance(Soft));
        EXPECT_EQ(buffer->GetValue(Soft), 0);
    }
}

TEST_F(FlyingEffectsTest, WhatAnotherDeviceHasLeftIsCreditedAtTheFirstStart) {
    // A profile as it comes from elsewhere: 12 still in the buffer and 3 pending, neither of them
    // in a balance.
    ClientProfile profile;
    profile.GameValuesBufferData = std::make_shared<GameValuesBufferData>();
    profile.GameValuesBufferData->BufferData[Soft] = 12;
    profile.GameValuesBufferData->PendingData[Hard] = 3;
    buffer->Parse(profile);
    managers->QuestManager->SetQuestConfiguration({});
    // The second round must add nothing, since the first one has emptied the buffer.
    for (int load = 0; load < 2; ++load) {
        static_cast<OneListener<>&>(managers->LocationManager->Loader().Instantiated()).Invoke();
        EXPECT_EQ(Balance(Soft), 12);
        EXPECT_EQ(Balance(Hard), 3);
        EXPECT_EQ(buffer->GetValue(Soft), 0);
    }
}

}  // namespace
}  // namespace game
