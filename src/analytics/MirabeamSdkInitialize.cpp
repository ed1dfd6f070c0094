/*
 * Holds the one marketing service of the program and turns its callbacks into events. The first
 * call of Instance adds the component, whose OnCreate defines the test group variable and both
 * offers and then starts the service. When the service reports its start, the flag is set and the
 * listeners are told.
 */
#include "analytics/MirabeamSdkInitialize.h"

#include "core/Settings.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"

namespace game {
namespace {

constexpr std::string_view ABTestName = "ABGroup";
constexpr int DefaultABGroup = 1;

Ref<MirabeamSdkInitialize> instance;

MarketingService::Keys GetKeys() {
    const Json& settings = Settings::Get("marketing");
    // Either define is enough to select the production key and turn developer mode off. Missing
    // keys are only logged, and the start goes ahead with them.
    const bool isDevelopment = !Defines::PRODUCTION && !Defines::PREDPROD;
    MarketingService::Keys keys{settings["appId"].AsString(),
                                settings[isDevelopment ? "developmentKey" : "productionKey"].AsString(),
                                isDevelopment, Engine::Device().ApplicationVersion};
    if (keys.AppId.empty() || keys.AccessKey.empty()) {
        Console::Error("The marketing service needs an app id, a production key and a development key");
    }
    return keys;
}

}  // namespace

MirabeamSdkInitialize& MirabeamSdkInitialize::Instance() {
    if (!instance) instance = &Engine::Scenes().AddObject("MirabeamSDK").Add<MirabeamSdkInitialize>();
    return *instance;
}

bool MirabeamSdkInitialize::IsInitialized() {
    return bool(instance);
}

int MirabeamSdkInitialize::IdABGroup() {
    // Asking for the group doesn't start the service. Without an instance the answer is 1, the
    // same number that the variable has as its default.
    return instance ? instance->_service->GetVariable(ABTestName) : DefaultABGroup;
}

void MirabeamSdkInitialize::OnCreate() {
    Object().SurviveSceneLoads();
    _service = MarketingService::Create();
    _service->DefineVariable(ABTestName, DefaultABGroup);
    _service->DefineMessage("PromoStarterPack",
                            Json::Object{{"StarterPackAssetName", ""}, {"StarterPackDuration", -1}},
                            whileAlive(this, [this](const Json& values) { _onStarterPack.Invoke(values); }));
    _service->DefineMessage("PromoPackOffer",
                            Json::Object{{"PromoPackAssetName", ""},
                                         {"PromoPackDuration", -1},
                                         {"PromoPackScheduleHour", 0},
                                         {"PromoPackCooldown", 0}},
                            whileAlive(this, [this](const Json& values) { _onPromoPack.Invoke(values); }));
    // Has to come last: variables must be defined before the start, and a message can only be
    // received once its name is known.
    _service->Start(GetKeys(), whileAlive(this, [this] { ABTestCompleted(); }));
}

void MirabeamSdkInitialize::ABTestCompleted() {
    // Set before the event, so that a listener who checks the flag finds it true. The event
    // doesn't come again for a later boot, which has to look at the flag instead.
    _isABTestInitialized = true;
    _onABTestCompleted.Invoke();
    MVC::Log::Info(Channel::ABTest, "==== ABGroup Value = {0}", IdABGroup());
}

}  // namespace game
