/*
 * Keeps at most one cloud for a map object and replaces it when the type changes. Callers may call
 * Show as often as they like, since a call that changes nothing returns at once.
 */
#include "mapobjects/InformationCloud.h"

#include <string>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/MapObjectBase.h"
#include "ui/TooltipManager.h"

namespace game {

void InformationCloud::Show(MapObjectBase& object, std::optional<CloudInformationType> type) {
    // Nothing to do if this type is already on screen, or if no cloud is wanted and none is open.
    if (type ? type == _type && _tooltip : !_tooltip) return;
    // The cloud goes from under the finger: a hurried second tap must not hit what lay behind it.
    if (_tooltip && _tooltip->Area().Contains(Camera::Ui().ScreenToWorld(Engine::Input().PointerPosition())))
        Engine::Input().EndTapSeries();
    object.TooltipManager().Close(TooltipType::UI_Window_CloudInformation, _tooltip);
    _type = type;
    if (!type) return;
    // The tap is passed on to the object's own OnPointerUp, provided that TapAbove allows it.
    _tooltip =
        object.TooltipManager().Open(TooltipType::UI_Window_CloudInformation,
                                     {.Anchor = object,
                                      .OnTap = whileAlive(&object,
                                                          [&object] {
                                                              if (object.LocationManager().Input().TapAbove())
                                                                  object.OnPointerUp(nullptr);
                                                          }),
                                      .Icon = std::string(NameOf(*type))});
}

}  // namespace game
