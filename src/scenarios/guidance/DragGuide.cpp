/*
 * Follows one linked control and, while it is there as a MovableImage, loops a hand from it along
 * the points the caller's way gives. The watch reports each change of the control, the handlers
 * move from the old image to the new one, and Refresh shows the hand anew. A drag hides the hand,
 * and its end brings it back.
 */
#include "scenarios/guidance/DragGuide.h"

#include <utility>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"
#include "ui/widgets/MovableImage.h"

namespace game {

void DragGuide::Start(UILinkKey item, Way way) {
    _way = std::move(way);
    _item.InitializeBinder(Managers());
    _item.Watch(item, [this](Component* control) { OnItemChanged(control); });
}

void DragGuide::Stop() {
    _item.Stop();
    // Stopping the watch reports nothing, so the handlers come off the image here.
    OnItemChanged(nullptr);
    if (_view) _view->Object().Destroy();
}

void DragGuide::OnItemChanged(Component* control) {
    if (_movable) {
        _movable->OnImageBeginDrag().Remove(on<&DragGuide::Hide>(this));
        _movable->OnImageEndDrag().Remove(on<&DragGuide::Refresh>(this));
        _movable->OnImageDrag().Remove(on<&DragGuide::Drag>(this));
    }
    _movable = dynamic_cast<MovableImage*>(control);
    if (_movable) {
        _movable->OnImageBeginDrag().Add(on<&DragGuide::Hide>(this));
        _movable->OnImageEndDrag().Add(on<&DragGuide::Refresh>(this));
        _movable->OnImageDrag().Add(on<&DragGuide::Drag>(this));
    }
    Refresh();
}

void DragGuide::Refresh() {
    Hide();
    // Called here just to see whether there are points; the hand asks again for each drag.
    if (!_movable || _way(*_movable).empty()) return;
    if (!_view) {
        _view = ResourcesManager().Prefab().TryGetInstance<DragHandView>(PrefabName::QV_UI_DragHand,
                                                                         UILayer::POPUP);
        if (!_view) return;
    }
    _view->SetIcon(*_movable);
    _view->Show(
        [this] { return _movable ? GuidancePoints(*this, UILayer::POPUP).Control(*_movable) : Vec2(); },
        [this] { return _movable ? _way(*_movable) : std::vector<Vec2>(); });
}

void DragGuide::Hide() const {
    if (_view) _view->Hide();
}

void DragGuide::Drag(PointerEvent& event) {
    if (OnDrag) OnDrag(event);
}

}  // namespace game
