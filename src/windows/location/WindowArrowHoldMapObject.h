#pragma once

#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

class WindowArrowHoldMapObjectView : public BaseWindowView {
public:
    Ref<SceneObject> ArrowHolder;
    Ref<Image> Fill;

    void Bind(Binder& bind) override;
};

// A ring that fills under the finger that holds a map object. When it is full, the object can be moved.
class WindowArrowHoldMapObjectMediator
    : public WindowMediator<WindowArrowHoldMapObjectView, WindowArrowHoldMapObjectData> {
public:
    void ShowStart() override;
    void HideStart() override { _tween.Kill(); }

private:
    void SetFill(float amount);
    void OnFinish();

    Tween _tween;
    Vec2 _heldAt;  // on the screen
    float _zoom = 0;
};

}  // namespace game
