#include "profile/SupportManager.h"

#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"

namespace game {

void SupportManager::ShowFaq() {
    Engine::Device().OpenAddress(Settings::Text("links/faq"));
}

}  // namespace game
