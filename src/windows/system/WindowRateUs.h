#pragma once

#include <functional>
#include <string>
#include <utility>

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

struct WindowRateUsData : WindowData {
    explicit WindowRateUsData(std::string url = {}, std::function<void()> onRatedUs = {})
        : URL(std::move(url)), OnRatedUs(std::move(onRatedUs)) {}

    std::string URL;                  // the game's page in the store
    std::function<void()> OnRatedUs;  // the player has gone there
};

class WindowRateUsView : public BaseWindowView {
public:
    Ref<Button> RateButton;

    void Bind(Binder& bind) override;
};

// Invites the player to rate the game, and closes when they come back from the store.
class WindowRateUsMediator : public WindowMediator<WindowRateUsView, WindowRateUsData> {
public:
    void ShowStart() override;

private:
    void OpenUrl();
    void OnApplicationFocus(bool focused);

    bool _isOpened = false;
};

}  // namespace game
