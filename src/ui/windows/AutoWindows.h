#pragma once

#include <memory>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/BaseHandler.h"
#include "ui/WindowData.h"
#include "ui/WindowType.h"
#include "ui/WindowsManager.h"

namespace game {

// The trigger of a window that opens by itself. An AutoWindowTrigger watches a value.
class IAutoWindowTrigger : public BaseHandler {
public:
    virtual void Activate() = 0;

    void OnInitialize() override;

protected:
    virtual void AllScenariosComplete() = 0;
    bool IsScenarioRunning() const;
};

// Watches a value and opens the window when its condition is met, or, while a scenario keeps the player
// waiting, after that.
template <class T>
class AutoWindowTrigger : public IAutoWindowTrigger {
public:
    void Activate() override { Source().Add(on<&AutoWindowTrigger::TryTrigger>(this)); }
    void Dispose() override {
        IAutoWindowTrigger::Dispose();
        Source().Remove(on<&AutoWindowTrigger::TryTrigger>(this));
    }

protected:
    virtual Listeners<T>& Source() = 0;
    virtual bool Condition(const T& value) = 0;
    virtual WindowType Window() const = 0;
    virtual std::shared_ptr<WindowData> Data() { return nullptr; }

private:
    void TryTrigger(T value) {
        _value = value;
        if (Condition(value) && !IsScenarioRunning()) WindowsManager().Open(Window(), Data());
    }
    void AllScenariosComplete() override { TryTrigger(_value); }

    T _value{};
};

// Keeps the triggers, and activates them when the game has come into sight for the first time.
class AutoWindowsHandler : public BaseHandler {
public:
    // To be called before the managers initialise.
    void Add(std::unique_ptr<IAutoWindowTrigger> trigger) { _triggers.push_back(std::move(trigger)); }

    void OnInitialize() override;
    void Dispose() override;

private:
    void OnSplashScreenHided();

    std::vector<std::unique_ptr<IAutoWindowTrigger>> _triggers;
};

}  // namespace game
