/*
 * Puts the localized text of a key into the label when the object is enabled, and again each time
 * the language changes while it stays enabled.
 */
#include "ui/widgets/LocalizedText.h"

#include "content/Localization.h"
#include "content/StringExtensions.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

namespace game {

static const Components<LocalizedText> components;

void LocalizedText::Bind(Binder& bind) {
    bind("key", _key);
}

void LocalizedText::OnEnable() {
    Write();
    Localization::CHANGED().Add(on<&LocalizedText::Write>(this));
}

void LocalizedText::OnDisable() {
    // Undoes the Add in OnEnable, so a disabled text hears nothing.
    Localization::CHANGED().Remove(on<&LocalizedText::Write>(this));
}

void LocalizedText::Write() {
    if (auto* label = Object().Get<Label>()) {
        label->SetText(StringExtensions::Localize(_key, LocalesCategory::Default));
    }
}

}  // namespace game
