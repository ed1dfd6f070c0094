#include "core/Game.h"
