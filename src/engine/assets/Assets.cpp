#include "engine/assets/Assets.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"

namespace engine {

std::shared_ptr<const void> Assets::LoadResource(std::string_view key, std::string_view extension,
                                                 std::type_index type, Reader reader) {
    const Entry entry(key, type);
    if (const auto found = _loaded.find(entry); found != _loaded.end()) return found->second;

    const auto bytes =
        ReadFile(Engine::Settings().ResourcesFolder + "/" + entry.first + std::string(extension));
    if (!bytes) return nullptr;
    std::shared_ptr<const void> asset;
    guarded("resource " + entry.first, [&] { asset = reader(*bytes, entry.first); });
    if (asset) _loaded.emplace(entry, asset);
    return asset;
}

void Assets::ReleaseUnused() {
    // An asset may hold others, so what one round frees may free more in the next.
    while (std::erase_if(_loaded, [](const auto& entry) { return entry.second.use_count() == 1; }) > 0) {
    }
}

}  // namespace engine
