#pragma once

// Everything of the publisher's library lives in the namespace `Ambercrest`, which sees the engine layer's
// names as its own.
namespace engine {}
namespace Ambercrest {
using namespace engine;
}
