#pragma once

#include <string_view>

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

// Explains itself on a panel as long as it is held down. In a list, with a "delay" in seconds, a finger that
// scrolls is left alone. With "tap" a short tap opens it, too, until the next one.
class WindowTooltipDescriptionItem : public Component {
public:
    // Without such a text in the template they do nothing.
    void SetTitle(std::string_view title);
    void SetDescription(std::string_view description);

    void Bind(Binder& bind) override;
    void OnEnable() override { _panel->SetActive(false); }
    void OnPointerDown(PointerEvent& finger) override;
    void OnPointerUp(PointerEvent&) override;

private:
    Routine ShowAfterDelay(Ref<PointerEvent> finger);

    float _delay = 0;
    bool _opensByTap = false;
    bool _wasOpen = false;  // before it was pressed
    double _pressTime = 0;
    Ref<SceneObject> _panel;
    Ref<Label> _title;
    Ref<Label> _description;
};

}  // namespace game
