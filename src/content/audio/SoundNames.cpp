/*
 * Makes one Records object for the seven enums of clip names, TypeSounds not included.
 */
#include "content/audio/SoundNames.h"

#include "core/records/Define.h"

namespace game {

static const Records<MusicName, SoundsAmbientName, SoundsCutSceneName, SoundsJingleName, SoundsLocationName,
                     SoundsUIName, SoundsUISfxName>
    records;

}  // namespace game
