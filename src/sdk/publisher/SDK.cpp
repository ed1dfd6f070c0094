/*
 * Holds the library's resident state and leads reported events to their listeners. The first
 * loaded scene calls Start; until that completes Started, Track leaves events waiting on it, and
 * later ones take the same path. Deliver then hands an event on together with the properties
 * changed since the one before. Start therefore sets up registration and sessions before it
 * completes Started.
 */
#include "sdk/publisher/SDK.h"

#include <typeinfo>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Scenes.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/DeviceInfo.h"
#include "sdk/publisher/DeviceRegistration.h"
#include "sdk/publisher/EngineComponent.h"
#include "sdk/publisher/MainThread.h"
#include "sdk/publisher/SessionController.h"
#include "sdk/publisher/TimeKeeper.h"
#include "sdk/publisher/events/PackageVersions.h"
#include "sdk/publisher/purchasing/PurchaseEvents.h"

namespace Ambercrest {
namespace {

struct State : Tracked {
    void OnSceneLoaded(const std::string&) {
        // Unsubscribes first, so that later scenes don't reset the time or start anything again.
        Engine::Scenes().LOADED.Remove(on<&State::OnSceneLoaded>(this));
        TimeKeeper::Reset();
        GetEngineComponent<RuntimeInitPrioritizer>();
        SDK::Start();
    }

    Consent Data{"xg.data", true};
    // Ads and Facts below refer to Age, so it has to be declared before them.
    Consent Age{"xg.coppa", true};
    Consent Ads{"xg.ads", true, {&Age}};
    Properties Facts{Age};
    BinOnce<> Started;
    engine::Event<const std::shared_ptr<const Event>&, const Json&> Tracked;
};

State& GetState() {
    return Engine::Resident<State>();
}

void Deliver(const std::shared_ptr<const Event>& tracked) {
    const Event& event = *tracked;
    if (typeid(event) == typeid(IapTransactionDidSucceed)) {
        const auto& purchase = static_cast<const IapTransactionDidSucceed&>(event);
        // Comes before TakeChanges, so the purchase event carries the new count. Sums whose rate
        // is still being fetched go out with a later event.
        GetState().Facts.CountPurchase(purchase.Price, purchase.CurrencyCode);
    }
    const Json changes = GetState().Facts.TakeChanges();
    GetState().Tracked.Invoke(tracked, changes);
}

}  // namespace

void SDK::StartWithFirstScene() {
    MainThread::Capture();
    Engine::Scenes().LOADED.Add(on<&State::OnSceneLoaded>(&GetState()));
}

void SDK::Start() {
    if (GetState().Started.IsComplete()) return;
    Console::Log("xgsdk core is starting");
    AppLaunch launch;
    launch.InstallId = DeviceInfo::InstallId();
    launch.FirstLaunch = DeviceInfo::IsFirstLaunch();
    Track(launch);
    // Queued behind the launch event, so it runs once that has been delivered.
    GetState().Started.OnTrue([] { DeviceInfo::FillProperties(); });
    DeviceRegistration::Start();
    GetEngineComponent<SessionController>();
    // Events that have waited for the start are reported now, in their order.
    GetState().Started.CompleteTrue();
    Track(CustomEvent("package_versions", PackageVersions::OfLibrary()));
}

const IBinOnce<>& SDK::Started() {
    return GetState().Started;
}

void SDK::Track(std::shared_ptr<const Event> event) {
    // Asked when the event is reported, not when it is delivered.
    if (!event->IsEnabled()) return;
    GetState().Started.OnTrue([event = std::move(event)] { Deliver(event); });
}

engine::Event<const std::shared_ptr<const Event>&, const Json&>& SDK::OnEventTracked() {
    return GetState().Tracked;
}
Properties& SDK::Properties() {
    return GetState().Facts;
}
Consent& SDK::DataConsent() {
    return GetState().Data;
}
Consent& SDK::Age13OrAboveConsent() {
    return GetState().Age;
}
Consent& SDK::AdTargetingConsent() {
    return GetState().Ads;
}

bool SDK::IsTestMode() {
    return Config::SandboxMode() || Properties().DeviceIsTest.Get();
}

}  // namespace Ambercrest
