#include "windows/location/MapObjectPlacing.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "location/LocationManager.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "ui/TooltipManager.h"

namespace game {

void PlayPlacingClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1, false);
}

bool CanPutDown(const MapObjectBase& object) {
    if (object.LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(object)) return true;
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    object.TooltipManager().Open(TooltipType::UI_Window_Flynote,
                                 {.Anchor = UIAnchor::Screen({float(screen.X) / 2, float(screen.Y) / 3}),
                                  .Text = LocalizationKeys::UI::TXT_FLYNOTE_CANTPLACE});
    return false;
}

}  // namespace game
