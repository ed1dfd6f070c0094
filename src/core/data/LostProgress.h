#pragma once

namespace game {

// Whether this device has lost some of the player's progress, or had to take back an older copy of it,
// because files were damaged. As long as it has, what it knows must not replace the progress that the server
// keeps: the server is asked first.
class LostProgress {
public:
    // At this start or an earlier one. Known when all managers have their data.
    static bool Exists();
    // The server's progress was taken over, or it has none: what is here counts again. A reset settles it,
    // too.
    static void Settle();
};

}  // namespace game
