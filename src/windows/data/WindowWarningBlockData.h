#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"
#include "ui/WindowData.h"

namespace game {

// A message that holds the game until a condition is met, for UI_Window_WarningBlock. Its button has the
// condition checked; the window closes when it is met.
class WindowWarningBlockData : public WindowData {
public:
    using Callback = std::function<void()>;

    WindowWarningBlockData(std::string title, std::string description, std::string button, Callback success,
                           Callback fail = {});

    // Checks the condition when the button was pressed, and answers by OnConditionIsSatisfied, maybe later.
    // Where there is nothing to check, pressing is enough.
    virtual void SendActionCallback() { OnConditionIsSatisfied(true); }
    void OnConditionIsSatisfied(bool isSatisfied);
    // An event which tells that the condition is met before anybody asks; null if there is none.
    virtual Listeners<>* SatisfiedBy() { return nullptr; }
    // Called every few seconds while the window is open, for conditions that no event tells of.
    virtual void Look() {}

    // For the window: called after the opener's callbacks.
    Listeners<>& ON_SUCCESS_ACTION() { return _onSuccessAction; }
    Listeners<>& ON_FAIL_ACTION() { return _onFailAction; }

    std::string TitleLabel;
    std::string DescriptionLabel;
    std::string ActionButtonLabel;

private:
    Callback _success;
    Callback _fail;
    OneListener<> _onSuccessAction;
    OneListener<> _onFailAction;
};

// Waits for the connection to come back, and goes by itself when it has.
class LostConnectionWarningBlockData : public WindowWarningBlockData {
public:
    LostConnectionWarningBlockData(ManagersContexts& context, Callback success, Callback fail = {});

    void SendActionCallback() override;
    Listeners<>* SatisfiedBy() override;
    void Look() override;

private:
    void OnConnected() { OnConditionIsSatisfied(true); }
    void OnNotConnected() { OnConditionIsSatisfied(false); }

    ManagersBinder _managers;
};

// Waits until more than `memory` bytes are free.
class NotEnoughMemoryWarningBlockData : public WindowWarningBlockData {
public:
    NotEnoughMemoryWarningBlockData(ManagersContexts& context, int64_t memory, Callback success,
                                    Callback fail = {});

    void SendActionCallback() override;

private:
    ManagersBinder _managers;
    int64_t _memory;
};

// Part of the game could not be downloaded. `message` tells why, for whoever helps the player.
std::shared_ptr<WindowWarningBlockData> ServerErrorWarningBlockData(const std::string& message,
                                                                    WindowWarningBlockData::Callback success);
std::shared_ptr<WindowWarningBlockData> BundleLoadingWarningBlockData(
    WindowWarningBlockData::Callback success);
std::shared_ptr<WindowWarningBlockData> WrongDeviceTimeWarningBlockData(
    WindowWarningBlockData::Callback success);

}  // namespace game
