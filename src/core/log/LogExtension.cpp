#include "core/log/LogExtension.h"

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"

namespace game {

void LogExtension::Info(std::string_view message) {
    static const int64_t startTime = Engine::Clock().Milliseconds();
    const float seconds = float(Engine::Clock().Milliseconds() - startTime) / 1000;
    Console::Log(std::to_string(seconds) + " : " + std::string(message));
}

}  // namespace game
