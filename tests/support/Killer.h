#pragma once

#include <filesystem>
#include <string>

#include "core/data/ConstPath.h"
#include "engine/base/Ref.h"
#include "support/TestFolder.h"

namespace game {

// Copies the player's files whenever it strikes, say between the files of a save. Each copy is what a game
// that was killed at that moment leaves to the next start.
struct Killer : Tracked {
    void Strike() { CopyFolder(ConstPath::APPLICATION() + "/Profile", Copy(Copies++)); }
    // Gives a copy to the game that starts next, which must not be running yet.
    void PutBack(int copy, const std::string& dataFolder) const {
        std::filesystem::create_directories(dataFolder);
        CopyFolder(Copy(copy), dataFolder + "/Profile");
    }
    int Copies = 0;

private:
    std::string Copy(int number) const { return _folder / std::to_string(number); }
    TestFolder _folder;
};

}  // namespace game
