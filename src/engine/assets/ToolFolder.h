#pragma once

#include <string>

namespace engine {

// Where a tool has assets of its own, under the same kind of keys as those that the program ships with. They
// go before those.
struct ToolFolder {
    static inline std::string Path;
};

}  // namespace engine
