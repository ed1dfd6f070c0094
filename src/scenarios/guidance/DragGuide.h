#pragma once

#include <functional>

#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/LinkedControl.h"

namespace game {

class MovableImage;

// Shows how something is dragged out of a window: while it is there, and the player doesn't drag it.
class DragGuide : public ManagersBinder {
public:
    ~DragGuide() override { Stop(); }

    // Points of the layer of popups, from the thing on. Without any the hand stays away.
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
