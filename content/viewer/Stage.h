#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string_view>
#include <utility>

#include "core/managers/ManagersContexts.h"
#include "location/objects/MapObjectBase.h"
#include "ui/WindowData.h"
#include "ui/WindowType.h"

namespace game {

// What the viewer can put on the screen.

// Icons, pictures of the map, texts of every language, and a button for each channel of sound.
void ShowBoard(ManagersContexts& game);
// Shows a window over the map at home, as the player sees it.
void ShowWindow(ManagersContexts& game, WindowType type);
// Shows an object in all its states on a meadow. False when there is no such type.
bool ShowMapObject(ManagersContexts& game, const std::string& type);

// Moves the camera to a thing that stands at home. Null when there is none.
MapObjectBase* VisitAtHome(ManagersContexts& game, std::string_view type);
template <class T>
T* VisitAtHome(ManagersContexts& game, std::string_view type) {
    return dynamic_cast<T*>(VisitAtHome(game, type));
}

// Makes the data that a window is shown with. Samples are in content/viewer/samples/, sorted by subject. A
// window without one opens without data, or by a tap on the thing that it is called after.
using Sample = std::function<std::shared_ptr<WindowData>(ManagersContexts& game)>;
class Samples {
public:
    Samples(std::initializer_list<std::pair<WindowType, Sample>> samples);

    static std::shared_ptr<WindowData> For(WindowType type, ManagersContexts& game);
};

}  // namespace game
