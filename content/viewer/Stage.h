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
// On the map at home, as the player sees it.
void ShowWindow(ManagersContexts& game, WindowType type);
// An object in all its states on a meadow. False when there is no such type.
bool ShowMapObject(ManagersContexts& game, const std::string& type);

// A thing that stands at home, brought to the middle of the screen. Null when there is none.
MapObjectBase* VisitAtHome(ManagersContexts& game, std::string_view type);
template <class T>
T* VisitAtHome(ManagersContexts& game, std::string_view type) {
    return dynamic_cast<T*>(VisitAtHome(game, type));
}

// What a window is shown with. One that needs something to show has a sample in the file of its folder in
// content/viewer/samples/. Without one it opens with nothing, or by a tap on the thing that it is called
// after.
using Sample = std::function<std::shared_ptr<WindowData>(ManagersContexts& game)>;
class Samples {
public:
    Samples(std::initializer_list<std::pair<WindowType, Sample>> samples);

    static std::shared_ptr<WindowData> For(WindowType type, ManagersContexts& game);
};

}  // namespace game
