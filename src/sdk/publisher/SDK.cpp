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
        Engine::Scenes().LOADED.Remove(on<&State::OnSceneLoaded>(this));
        TimeKeeper::Reset();
        GetEngineComponent<RuntimeInitPrioritizer>();
        SDK::Start();
    }

    Consent Data{"xg.data", true};
    Consent Age{"xg.coppa", true};
    Consent Ads{"xg.ads", true, {&Age}};
    Properties Facts{Age};
    BinOnce<> Started;
    engine::Event<const std::shared_ptr<const Event>&, const Json&> Tracked;
};

State& state() {
    return Engine::Resident<State>();
}

void Deliver(const std::shared_ptr<const Event>& tracked) {
    const Event& event = *tracked;
    if (typeid(event) == typeid(IapTransactionDidSucceed)) {
        const auto& purchase = static_cast<const IapTransactionDidSucceed&>(event);
        state().Facts.CountPurchase(purchase.Price, purchase.CurrencyCode);
    }
    const Json changes = state().Facts.TakeChanges();
    state().Tracked.Invoke(tracked, changes);
}

}  // namespace

void SDK::StartWithFirstScene() {
    MainThread::Capture();
    Engine::Scenes().LOADED.Add(on<&State::OnSceneLoaded>(&state()));
}

void SDK::Start() {
    if (state().Started.IsComplete()) return;
    Console::Log("xgsdk core is starting");
    AppLaunch launch;
    launch.InstallId = DeviceInfo::InstallId();
    launch.FirstLaunch = DeviceInfo::IsFirstLaunch();
    Track(launch);
    state().Started.OnTrue([] { DeviceInfo::FillProperties(); });
    DeviceRegistration::Start();
    GetEngineComponent<SessionController>();
    // Whatever has waited comes now, in its order.
    state().Started.CompleteTrue();
    Track(CustomEvent("package_versions", PackageVersions::OfLibrary()));
}

const IBinOnce<>& SDK::Started() {
    return state().Started;
}

void SDK::Track(std::shared_ptr<const Event> event) {
    if (!event->IsEnabled()) return;
    state().Started.OnTrue([event = std::move(event)] { Deliver(event); });
}

engine::Event<const std::shared_ptr<const Event>&, const Json&>& SDK::OnEventTracked() {
    return state().Tracked;
}
Properties& SDK::Properties() {
    return state().Facts;
}
Consent& SDK::DataConsent() {
    return state().Data;
}
Consent& SDK::Age13OrAboveConsent() {
    return state().Age;
}
Consent& SDK::AdTargetingConsent() {
    return state().Ads;
}

bool SDK::IsTestMode() {
    return Config::SandboxMode() || Properties().DeviceIsTest.Get();
}

}  // namespace Ambercrest
