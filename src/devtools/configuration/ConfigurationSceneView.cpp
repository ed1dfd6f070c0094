/*
 * Lets a tester choose the settings of a run and then starts the game, and shows a label with the
 * build's version. OnStart builds a toggle for each log channel and connects the buttons. Nothing
 * chosen takes effect until PlayButton, which copies the toggles into Defines and the logger and
 * then loads the startup scene. The version label is a component of its own that outlives that
 * load.
 */
#include "devtools/configuration/ConfigurationSceneView.h"

#include "core/data/ConstPath.h"
#include "core/data/ProgressReset.h"
#include "core/device/AppUtils.h"
#include "core/device/BuildConstant.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "core/log/RenovationLoggerExtension.h"
#include "core/records/Enum.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<ConfigurationSceneView, DebugAppVersion> components;

void ConfigurationSceneView::Bind(Binder& bind) {
    bind("_time", _time)("_newPlayer", _newPlayer)("_testData", _testData)("_prodData", _prodData);
    bind("_buttonPlay", _buttonPlay)("_sellectAll", _sellectAll)("_clearAll", _clearAll);
    bind("_deviceIdBtn", _deviceIdBtn)("_applicationId", _applicationId)("_deviceId", _deviceId);
    bind("_logToggleItem", _logToggleItem);
}

void ConfigurationSceneView::OnStart() {
    using Self = ConfigurationSceneView;
    _deviceId->SetText("Device ID: " + AppUtils::GetUniqueDeviceID());
    _applicationId->SetText("Application ID: " + Engine::Device().ApplicationVersion);
    for (const Channel channel : RenovationLoggerExtension::GetAllChannels()) {
        // The bound item serves as the pattern: its copies become siblings of it, get a channel's
        // name and are switched on. The pattern itself isn't put into _log_Toggles.
        SceneObject& row = Template::Copy(_logToggleItem->Object(), _logToggleItem->Object().Parent());
        row.GetInChildren<Label>(true)->SetText(std::string(NameOf(channel)) + ":");
        row.SetActive(true);
        _log_Toggles.emplace_back(row.Get<engine::Toggle>());
    }
    _testData->VALUE_CHANGED.Add(on<&Self::OnTestData>(this));
    _prodData->VALUE_CHANGED.Add(on<&Self::OnProdData>(this));
    _buttonPlay->CLICK.Add(on<&Self::PlayButton>(this));
    _sellectAll->CLICK.Add(on<&Self::SelectAllChannels>(this));
    _clearAll->CLICK.Add(on<&Self::DeselectAllChannels>(this));
    _deviceIdBtn->CLICK.Add(on<&Self::OnDeviceIdClick>(this));
}

void ConfigurationSceneView::SetChannels(bool active) {
    for (const Ref<engine::Toggle>& toggle : _log_Toggles)
        toggle->SetOn(active);
}

void ConfigurationSceneView::OnDeviceIdClick() {
    Engine::Device().SetClipboard(AppUtils::GetUniqueDeviceID());
}

void ConfigurationSceneView::PlayButton() {
    Defines::NEW_USER = _newPlayer->IsOn();
    // Local files are cleared before the startup scene is loaded, so the new player doesn't begin
    // with the old progress.
    if (Defines::NEW_USER) ProgressReset::ClearLocalFiles();
    Defines::TIME_CHEAT = _time->IsOn();
    std::vector<Channel> active;
    // The index is taken as the channel, which holds as long as GetAllChannels lists the channels
    // in the order of their numbers, from 0 and without gaps.
    for (size_t i = 0; i < _log_Toggles.size(); ++i)
        if (_log_Toggles[i]->IsOn()) active.push_back(Channel(i));
    // Set up before the two messages below, which already go through the log.
    RenovationLoggerExtension::Init(active);
    // The production toggle alone decides: with both toggles off, the flag is false, just as with
    // test data chosen.
    Defines::BACKOFFICE_DATA_PROD = _prodData->IsOn();

    MVC::Log::Info(
        Channel::Core, "\nAPPLICATION VERSION: {0}; \nBUNDLES VERSION: {1}; \nAPPLICATION BUILD NUMBER: {2};",
        Engine::Device().ApplicationVersion, ConstPath::BundleVersion, BuildConstant::BUILD_NUMBER);
    MVC::Log::Info(Channel::Core, "\nCREATE NEW USER {0}; \nTIME_CHEAT {1}; \nBACKOFFICE_DATA_PROD {2}; ",
                   Defines::NEW_USER, Defines::TIME_CHEAT, Defines::BACKOFFICE_DATA_PROD);
    // Loading may take a while, and a second click would start it again.
    _buttonPlay->SetInteractable(false);
    Engine::Scenes().Load("Startup", LoadMode::Single);
}

void DebugAppVersion::Bind(Binder& bind) {
    bind("_appVersion", _appVersion)("_button", _button);
}

void DebugAppVersion::OnStart() {
    Object().SurviveSceneLoads();
    // PREDPROD is asked first, so a build with both flags shows PP. Version 1.4.0 with build
    // number 57 and neither flag reads "1.4.0_57 (D)".
    const char* kind = Defines::PREDPROD ? "PP" : Defines::PRODUCTION ? "P" : "D";
    _appVersion->SetText(
        Format("{0}_{1} ({2})", Engine::Device().ApplicationVersion, BuildConstant::BUILD_NUMBER, kind));
    _button->CLICK.Add(on<&DebugAppVersion::Toggle>(this));
    // Toggle flips the state and doesn't set it, so this hides the label provided that the
    // template has it switched on.
    if (Engine::Device().Platform == "Windows") Toggle();
}

void DebugAppVersion::Toggle() {
    _appVersion->Object().SetActive(!_appVersion->Object().IsActiveSelf());
}

}  // namespace game
