#pragma once

#include <functional>

#include "core/managers/ManagersBinder.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"

namespace game {

// The black bars above and below a scene.
class BlackBarsView : public Component {
public:
    using Callback = std::function<void()>;

    void Show(float duration, Callback done);
    // It is gone before `done` is called.
    void Hide(float duration, Callback done);

    void Bind(Binder& bind) override;

private:
    void Slide(float top, float bottom, float duration, Callback done);

    Ref<SceneObject> _topBar;
    Ref<SceneObject> _botBar;
    TweenSequence _sequence;
};

// Makes the bars when they are needed. `done` is called even if there are none.
class BlackBarsHolder : public ManagersBinder {
public:
    ~BlackBarsHolder() override { Hide(0); }

    void Show(float duration, BlackBarsView::Callback done = nullptr);
    void Hide(float duration, BlackBarsView::Callback done = nullptr);

private:
    Ref<BlackBarsView> _view;
};

}  // namespace game
