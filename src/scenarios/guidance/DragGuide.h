#pragma once

#include <functional>

#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/LinkedControl.h"

namespace game {

class MovableImage;

// Shows with a hand how something is dragged, as long as it is there and nobody drags it.
class DragGuide : public ManagersBinder {
public:
    ~DragGuide() override { Stop(); }

    // The hand's way from the item on, in points of the popups' layer. Without points there is no hand.
    using Way = std::function<std::vector<Vec2>(const MovableImage& item)>;
    void Start(UILinkKey item, Way way);
    void Stop();
    void Refresh();  // the way has changed

    std::function<void(PointerEvent&)> OnDrag;  // the player drags it

private:
    void OnItemChanged(Component* control);
    void Hide() const;
    void Drag(PointerEvent& event);

    LinkedControl _item;
    Way _way;
    Ref<MovableImage> _movable;
    Ref<DragHandView> _view;
};

}  // namespace game
