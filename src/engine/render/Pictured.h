#pragma once

#include <memory>

namespace engine {

class Sprite;

// The base of components that show a sprite which others may exchange: SpriteView and Image.
class Pictured {
public:
    virtual ~Pictured() = default;
    virtual void SetSprite(std::shared_ptr<const Sprite> sprite) = 0;
};

}  // namespace engine
