#pragma once

#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

class WindowDebrisInfoMapObjectView : public BaseWindowView {
public:
    Ref<Label> DurabilityLabel;
    Ref<Image> ResourceIcon;
    OneListener<> OnLateUpdateNotice;  // every frame, after the camera has moved

    void Bind(Binder& bind) override;
    void OnLateUpdate() override { OnLateUpdateNotice.Invoke(); }
    LateOrder GetLateOrder() const override { return LateOrder::FollowsWorld; }
};

// Shows what the debris under the finger is, and what it costs and gives, until the finger is lifted.
class WindowDebrisInfoMapObjectMediator
    : public WindowMediator<WindowDebrisInfoMapObjectView, WindowDebrisInfoMapObjectData> {
public:
    void ShowStart() override;

private:
    void FillDebrisInfo(const MapObjectDebris& debris);
    void TryHide();
    void SetPosition();
};

}  // namespace game
