// A panel that explains something goes as soon as the player taps anywhere else:
//
//     "HidesOnTapElsewhere": {"_area": "_cell"}
//
// Taps on the area, by default the panel itself, leave it open. The area should hold what opens the panel.
#include "core/Game.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

class HidesOnTapElsewhere : public Component {
public:
    void Bind(Binder& bind) override { bind.Optional("_area", _area); }

    void OnUpdate() override {
        const UiRect& area = _area ? *_area : *Object().Rectangle();
        for (const Touch& touch : Engine::Input().Touches())
            if (touch.Phase == TouchPhase::Began && !area.ContainsScreen(touch.Position))
                Object().SetActive(false);
    }

private:
    Ref<UiRect> _area;
};

static const Components<HidesOnTapElsewhere> components;

}  // namespace game
