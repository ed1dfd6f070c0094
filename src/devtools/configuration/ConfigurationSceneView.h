#pragma once

#include <vector>

#include "core/log/Channel.h"
#include "engine/scene/Component.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace game {

// The scene that a tester sees before the game, with the option --configure: a new player, the device's
// clock, what the log shows, and which data set analytics go to.
class ConfigurationSceneView : public Component {
public:
    void Bind(Binder& bind) override;
    void OnStart() override;

private:
    void PlayButton();
    void SelectAllChannels() { SetChannels(true); }
    void DeselectAllChannels() { SetChannels(false); }
    void SetChannels(bool active);
    void OnDeviceIdClick();
    // The two data sets exclude each other. One that can't be chosen stays off.
    void OnTestData(bool on) { _prodData->SetOnSilently(!on && _prodData->IsInteractable()); }
    void OnProdData(bool on) { _testData->SetOnSilently(!on && _testData->IsInteractable()); }

    Ref<Toggle> _time, _newPlayer, _testData, _prodData;
    Ref<Button> _buttonPlay, _sellectAll, _clearAll, _deviceIdBtn;
    Ref<Label> _applicationId, _deviceId;
    Ref<Toggle> _logToggleItem;             // what a channel's row looks like
    std::vector<Ref<Toggle>> _log_Toggles;  // by channel
};

// The version, build number and kind of a build; a tap hides it, another one shows it. On Windows it starts
// hidden.
class DebugAppVersion : public Component {
public:
    void Bind(Binder& bind) override;
    void OnStart() override;

private:
    void Toggle();

    Ref<Label> _appVersion;
    Ref<Button> _button;
};

}  // namespace game
