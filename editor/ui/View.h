#pragma once

#include "core/events/OneListener.h"
#include "engine/scene/Component.h"
#include "engine/ui/Control.h"

namespace editor {

using namespace game;

// What the designer sees of a window or a panel: names its controls, and is active while it shows.
class View : public Component {
public:
    OneListener<> Shown, HideEnd;

    virtual void Show();
    virtual void Hide();

protected:
    // A view that fades overrides these, and calls the end when it is done. One that is shown again while it
    // fades out stays.
    virtual void OnShowStart() { OnShowEnd(); }
    virtual void OnStartHide() { OnHideEnd(); }
    void OnShowEnd() { Shown.Invoke(); }
    void OnHideEnd();

private:
    bool _isHiding = false;
};

class HudView : public View {};

// A window may do without its "close" button.
class WindowView : public View {
public:
    OneListener<> CloseClick;

    void SetCloseButtonActivity(bool active);

    void Bind(Binder& bind) override;
    void Show() override;
    void Hide() override;

private:
    void OnCloseButtonClick() { CloseClick.Invoke(); }

    Ref<Button> _closeButton;
};

}  // namespace editor
