#pragma once

#include <functional>
#include <string>
#include <utility>

#include "engine/ui/InputField.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// For UI_Window_ProfileEditName.
struct WindowProfileEditNameData : WindowData {
    using Changed = std::function<void(const std::string& name)>;

    explicit WindowProfileEditNameData(std::string userName = {}, Changed onChanged = {},
                                       std::function<void()> onClosed = {})
        : UserName(std::move(userName)), OnChanged(std::move(onChanged)), OnClosed(std::move(onClosed)) {}

    std::string UserName;
    Changed OnChanged;  // with a name that will do
    std::function<void()> OnClosed;
};

class WindowProfileEditNameView : public BaseWindowView {
public:
    Ref<InputField> Input;
    Ref<Button> SaveButton;
    Ref<Flynote> Note;

    void Bind(Binder& bind) override;
};

// Asks for the player's name, and takes none that is too short or rude.
class WindowProfileEditNameMediator
    : public WindowMediator<WindowProfileEditNameView, WindowProfileEditNameData> {
public:
    void ShowStart() override;
    void ShowEnd() override;
    void HideStart() override;

private:
    void SaveName();
    bool CheckName(const std::string& name);
};

}  // namespace game
