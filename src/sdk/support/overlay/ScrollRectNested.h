#pragma once

#include "engine/ui/ScrollView.h"

namespace KelvorinSDK {

// A scroll view that lies in another one and moves the same way. At an end of its content the drag goes on in
// the other, and comes back when the finger turns round.
class ScrollRectNested : public engine::ScrollView {
public:
    // "_parentScrollRect": the other; "_minLimit", "_maxLimit": where the ends begin, as normalized positions
    void Bind(engine::Binder& bind) override;
    void OnPotentialDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;

private:
    bool IsEscaping(engine::Vec2 delta);

    engine::Ref<engine::ScrollView> _parentScrollRect;
    engine::Vec2 _minLimit{0.001f, 0.001f}, _maxLimit{0.999f, 0.999f};
    bool _isParentScrolled = false;
};

}  // namespace KelvorinSDK
