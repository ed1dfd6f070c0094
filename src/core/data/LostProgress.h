#pragma once

#include <cstdint>

namespace game {

// Whether this device has lost some of the player's progress: files were damaged and could not be mended, or
// the disk was full when the server was given the last of it. As long as it has, what it knows must not
// replace the progress that the server keeps: the server is asked first.
class LostProgress {
public:
    // Whether progress was lost, at this start or an earlier one. Known when all managers have their data.
    static bool Exists();
    // To be called when the server's progress was taken over, or the server has none: from the next save on
    // what is here counts again. A reset settles it, too.
    static void Settle();

    // The number of the last save of the progress, also when that has failed.
    static uint64_t LastSave();
    // The server has more than the saves up to this one. The next start takes the server's progress, unless
    // it finds a later save.
    static void ExpectOnServer(uint64_t save);
};

}  // namespace game
