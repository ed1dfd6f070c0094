#pragma once

#include <memory>
#include <string_view>

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace game {

class BaseWindowMediator;
class ManagersContexts;

// Stands on the root of a window's template and holds the nodes that the window's mediator works with. A
// window's own view names its nodes and does little else; see src/windows.
class BaseWindowView : public Component {
public:
    ~BaseWindowView() override;

    // What every window may have; a template need not have any of it.
    Ref<Button> CloseButton;
    Ref<Label> Title;
    Ref<engine::CanvasGroup> CanvasGroup;
    Ref<UiRect> WindowCore;  // what is seen of the window

    // Without a title in the template it does nothing.
    void SetTitle(std::string_view title);
    void IsVisibleButtonClose(bool visible);

    // Makes the mediator, once.
    BaseWindowMediator& InitWindow(ManagersContexts& context);

    // Shows the window in front of its siblings with its animation "Appear". Calls `shown` after
    // `delayedTime`, however long the animation is; at once if there is neither that nor a CanvasGroup.
    void Show(const Tween::Callback& shown);
    void Hide();

    void Bind(Binder& bind) override;  // "delayedTime" and the nodes above, "_closeButton" and so on
    void OnDestroy() override;

protected:
    virtual std::unique_ptr<BaseWindowMediator> CreateMediator() const = 0;

private:
    float _delayedTime = 0.5f;
    Ref<Animator> _windowAnimator;
    Tween _appearing;
    std::unique_ptr<BaseWindowMediator> _mediator;
};

}  // namespace game
