/*
 * Reads and writes pictures as files in the Save folder of the game's data and keeps the loaded
 * ones in _cache. Get asks for the game's own icon first and turns to Load only when there is
 * none, so an icon hides a kept picture of the same name.
 */
#include "content/resources/MemorySpriteResources.h"

#include <filesystem>

#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"

namespace game {

namespace {

// Names come from profiles; they must not lead out of the folder. Empty for such a name.
std::string PathOf(const std::string& name) {
    // For example, "a.png" passes, while "../a.png" is refused for its slash.
    const bool isPlain = !name.empty() && name != "." && name != ".." && name.find('/') == name.npos &&
                         name.find('\\') == name.npos;
    return isPlain ? MemorySpriteResources::LocalSpritesPath() + name : std::string();
}

}  // namespace

std::string MemorySpriteResources::LocalSpritesPath() {
    return Engine::Settings().DataFolder + "/Save/";
}

bool MemorySpriteResources::IsExist(const std::string& spriteName) const {
    // With an error code, a bad or empty path gives false and no exception.
    std::error_code error;
    return std::filesystem::is_regular_file(PathOf(spriteName), error);
}

std::shared_ptr<const Sprite> MemorySpriteResources::Get(const std::string& name) {
    auto icon = ResourcesManager().Sprite().TryGet(name);
    return icon ? icon : Load(name);
}

std::shared_ptr<const Sprite> MemorySpriteResources::Load(const std::string& spriteName) {
    if (const auto found = _cache.find(spriteName); found != _cache.end()) return found->second;
    const auto bytes = ReadFile(PathOf(spriteName));
    // A missing file isn't remembered, so a picture saved later is found.
    if (!bytes) return nullptr;
    std::shared_ptr<const Texture> picture;
    guarded("a kept picture", [&] { picture = Texture::Read(*bytes, spriteName); });
    if (!picture) {
        // Not put into _cache, so the next call reads the file again.
        constexpr uint32_t Grey[] = {0xffb0b0b0};
        return std::make_shared<Sprite>(Texture::FromPixels(1, 1, Grey));
    }
    return _cache[spriteName] = std::make_shared<Sprite>(std::move(picture));
}

void MemorySpriteResources::Save(const std::string& spriteName, const Texture& texture) const {
    const std::string path = PathOf(spriteName);
    if (path.empty()) {
        Console::Error("a picture can't be kept under the name " + spriteName);
    } else {
        WriteFile(path, texture.EncodePng());
    }
}

}  // namespace game
