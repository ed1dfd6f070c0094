#pragma once

#include <string>

#include "core/events/OneListener.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// One of the languages.
class WindowSettingsLanguageItem : public Component {
public:
    void SetData(const std::string& language, bool isActive);
    Listeners<std::string>& CHOOSE() { return _choose; }  // with its English name

    void Bind(Binder& bind) override;
    void OnCreate() override;

private:
    void OnToggleChanged(bool on);

    std::string _language;
    Ref<Toggle> _toggle;
    Ref<Label> _label;
    OneListener<std::string> _choose;
};

class WindowSettingsLanguageView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> Items;

    void Bind(Binder& bind) override;
};

// Lets the player choose a language. However the window closes, the location then comes back in it.
class WindowSettingsLanguageMediator : public WindowMediator<WindowSettingsLanguageView> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void OnChoose(std::string language) { _currentLanguage = std::move(language); }

    std::string _currentLanguage;
};

}  // namespace game
