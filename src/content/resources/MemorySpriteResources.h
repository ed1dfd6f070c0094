#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/managers/BaseHandler.h"
#include "engine/render/Sprite.h"

namespace game {

// Pictures that came from outside and are kept on the device, such as those of profiles.
class MemorySpriteResources : public BaseHandler {
public:
    void Dispose() override { _cache.clear(); }

    static std::string LocalSpritesPath();

    bool IsExist(const std::string& spriteName) const;
    // The icon of that name, or else the kept picture.
    std::shared_ptr<const Sprite> Get(const std::string& name);
    // Null when there is no such file; a plain one when it can't be read. A picture is read once.
    std::shared_ptr<const Sprite> Load(const std::string& spriteName);
    // What was loaded before stays as it is.
    void Save(const std::string& spriteName, const Texture& texture) const;

private:
    std::map<std::string, std::shared_ptr<const Sprite>> _cache;
};

}  // namespace game
