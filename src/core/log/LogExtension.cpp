/*
 * Puts the seconds since its first call before each message: a call 2500 milliseconds after that
 * one carries 2.5.
 */
#include "core/log/LogExtension.h"

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"

namespace game {

void LogExtension::Info(std::string_view message) {
    static const int64_t startTime = Engine::Clock().Milliseconds();
    const float seconds = float(Engine::Clock().Milliseconds() - startTime) / 1000;
    MVC::Log::Info(Channel::LoadingImprovements, "{0} : {1}", seconds, message);
}

}  // namespace game
