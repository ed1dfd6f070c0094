#pragma once

#include "engine/ui/Image.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

class WindowBonusRewardView : public BaseWindowView {
public:
    Ref<Label> Description;
    Ref<Image> Icon;
    Ref<ClickableImage> Panel;  // a tap anywhere closes the window

    void Bind(Binder& bind) override;
};

// Tells which bonus was found in a treasure. The player has it already.
class WindowBonusRewardMediator : public WindowMediator<WindowBonusRewardView, WindowBonusRewardData> {
public:
    void ShowStart() override;
};

}  // namespace game
