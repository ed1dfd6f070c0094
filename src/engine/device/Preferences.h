#pragma once

namespace engine {

// Small values that belong to the device and outlive every reset.
class Preferences {};

}  // namespace engine
