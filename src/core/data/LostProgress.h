#pragma once

namespace game {

// Whether this device has lost some of the player's progress: files were damaged and could not be mended, or
// the disk was full when the server was given the last of it. As long as it has, what it knows must not
// replace the progress that the server keeps: the server is asked first.
class LostProgress {
public:
    // At this start or an earlier one. Known when all managers have their data.
    static bool Exists();
    // The server's progress was taken over, or it has none: from the next save on what is here counts again.
    // A reset settles it, too.
    static void Settle();

    // The server is about to get what can't be saved here. False when the next start would not know of that:
    // it would put its older progress in the place of the server's.
    static bool ExpectOnServer();
};

}  // namespace game
