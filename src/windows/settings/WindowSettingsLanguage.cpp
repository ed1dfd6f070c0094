/*
 * Lists the languages as toggles and applies the choice when the window closes. ShowStart takes an
 * item from the pool for each language, and HideStart compares _currentLanguage with the active
 * one.
 */
#include "windows/settings/WindowSettingsLanguage.h"

#include "content/LocalesManager.h"
#include "content/StringExtensions.h"
#include "core/states/GameStateManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowSettingsLanguageMediator> windows;
static const Components<WindowSettingsLanguageItem> components;

void WindowSettingsLanguageItem::Bind(Binder& bind) {
    bind("_toggle", _toggle)("_label", _label);
}

void WindowSettingsLanguageItem::OnCreate() {
    // Added here and not in SetData, which runs again whenever an item is reused and would add the
    // handler twice.
    _toggle->VALUE_CHANGED.Add(on<&WindowSettingsLanguageItem::OnToggleChanged>(this));
}

void WindowSettingsLanguageItem::SetData(const std::string& language, bool isActive) {
    _language = language;
    _label->SetText(StringExtensions::Localize(language, LocalesCategory::Languages));
    _toggle->SetOnSilently(isActive);
}

void WindowSettingsLanguageItem::OnToggleChanged(bool on) {
    // Switching off is ignored, so a move from one language to another reports just the new one.
    if (on) _choose.Invoke(_language);
}

void WindowSettingsLanguageView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_items", Items);
}

void WindowSettingsLanguageMediator::ShowStart() {
    _currentLanguage = LocalesManager().Current();
    for (const std::string& language : LocalesManager().All()) {
        auto* item = Target().Items->Get<WindowSettingsLanguageItem>();
        item->SetData(language, language == _currentLanguage);
        Subscribe(item->CHOOSE(), on<&WindowSettingsLanguageMediator::OnChoose>(this));
    }
}

void WindowSettingsLanguageMediator::HideStart() {
    Target().Items->ReleaseAllInstances();
    // Going back to the first language before closing costs no reload.
    if (_currentLanguage == LocalesManager().Current()) return;
    // Set before the reload, so that the game comes up in the new language.
    LocalesManager().SetLanguage(_currentLanguage);
    GameStateManager().Reload();
}

}  // namespace game
