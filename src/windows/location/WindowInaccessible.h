#pragma once

#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

class WindowInaccessibleView : public BaseWindowView {
public:
    Ref<Label> InfoText;
    Ref<Image> Icon;
    Ref<Button> OkButton;

    void Bind(Binder& bind) override;
};

// Tells which quest something on the map is kept for.
class WindowInaccessibleMediator : public WindowMediator<WindowInaccessibleView, WindowInaccessibleData> {
public:
    void ShowStart() override;
};

}  // namespace game
