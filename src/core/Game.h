#pragma once

// Everything of the game lives in the namespace `game`, which sees the engine layer's names as its own.
namespace engine {}
namespace game {
using namespace engine;
}
