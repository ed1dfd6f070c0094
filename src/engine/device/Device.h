#pragma once

namespace engine {

// What the game may ask about the machine it runs on.
class Device {};

}  // namespace engine
