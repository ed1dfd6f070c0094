#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// What saved files are enciphered with. A file can only be read with the values that wrote it. Whoever has
// the program has them too: they keep files from being read and changed in passing, no more.
struct SaveCipher {
    std::string PassPhrase;
    std::string Salt;
    std::string Vector;  // 16 characters

    // Reads them from "saves" in the settings. Throws std::runtime_error when it is not complete.
    static SaveCipher FromSettings();
};

// Turns the text of saved files into cipher text in Base64, and back.
class CryptoHelper {
public:
    // Whether the text looks like Base64. A file in plain JSON never does.
    static bool IsEncrypted(std::string_view text);
    static std::string Encrypt(std::string_view text, const SaveCipher& cipher);
    // Nothing when it was not made with this cipher.
    static std::optional<std::string> Decrypt(std::string_view text, const SaveCipher& cipher);
};

}  // namespace game
