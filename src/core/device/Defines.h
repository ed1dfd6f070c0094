#pragma once

#include "core/Game.h"

namespace game {

// Which kind of build is running. The values are those of the Android production build; the settings
// file may give others, once, before the game boots.
class Defines {
public:
    static inline bool ANDROID = true;
    static inline bool IOS = false;
    static inline bool WINDOWS = false;
    static inline bool ENGINE_EDITOR = false;
    static inline bool PRODUCTION = true;
    static inline bool PREDPROD = false;
    static inline bool SANDBOX = false;

    // Switches that developers set while the game runs.
    static inline bool TIME_CHEAT = false;           // the device's clock in place of the server's
    static inline bool NEW_USER = false;             // ask for a new guest account at the next authorisation
    static inline bool BACKOFFICE_DATA_PROD = true;  // analytics go to the production data set
};

}  // namespace game
