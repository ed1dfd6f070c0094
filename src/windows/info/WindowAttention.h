#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class IAutoWindowTrigger;

// A message, or a question that the player can only agree to or leave, for UI_Window_Attention and
// UI_Window_EventTasks_RefreshTask. A question opens above the window that asks.
struct WindowAttentionData : WindowData {
    explicit WindowAttentionData(std::string title = {}, std::string description = {},
                                 std::string buttonText = {}, std::function<void()> applyCallback = {})
        : Title(std::move(title)),
          Description(std::move(description)),
          ButtonText(std::move(buttonText)),
          ApplyCallback(std::move(applyCallback)) {}

    std::string Title;
    std::string Description;
    std::string ButtonText;
    std::function<void()> ApplyCallback;  // after the popup has closed, if the player has agreed
};

class WindowAttentionView : public BaseWindowView {
public:
    Ref<Label> Description;
    Ref<Button> ApplyButton;
    Ref<Label> ApplyButtonLabel;

    void Bind(Binder& bind) override;
};

class WindowAttentionMediator : public WindowMediator<WindowAttentionView, WindowAttentionData> {
public:
    void ShowStart() override;

private:
    void Apply();
};

// Tells the player that nothing can be saved, once each time that this begins.
std::unique_ptr<IAutoWindowTrigger> SaveFailedAutoWindowTrigger();

}  // namespace game
