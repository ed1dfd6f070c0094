#pragma once

#include <string>

namespace engine {

// The folder with the assets of a tool, such as the location editor; empty in the game. An asset here goes
// before one that ships with the game under the same key.
struct ToolFolder {
    static inline std::string Path;
};

}  // namespace engine
