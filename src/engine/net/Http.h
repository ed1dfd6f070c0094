#pragma once

namespace engine {

// Requests to servers.
class Http {};

}  // namespace engine
