#pragma once

#include <memory>
#include <string_view>

#include "core/managers/BaseHandler.h"
#include "engine/render/Sprite.h"

namespace game {

// The icons of resources, buildings, places and the like, by the names of what they show. Null, and an error
// in the console, when there is none.
class SpriteResources : public BaseHandler {
public:
    std::shared_ptr<const Sprite> Get(std::string_view spriteName) const;
    // The same for an icon that may be missing: says nothing then.
    std::shared_ptr<const Sprite> TryGet(std::string_view name) const;

    std::shared_ptr<const Sprite> GetSpriteFromTextureQuestBackground(std::string_view spriteName) const;
    std::shared_ptr<const Sprite> GetSpriteFromTextureMail(std::string_view spriteName) const;

private:
    std::shared_ptr<const Sprite> Load(std::string_view key) const;
};

}  // namespace game
