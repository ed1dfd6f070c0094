#include "engine/base/Console.h"

// What the game logs would tear the table of results apart.
static const bool isQuiet = (engine::Console::SetPrinting(false), true);
