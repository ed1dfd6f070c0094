#pragma once

#include <memory>

namespace engine {

class Sprite;

// What shows a sprite that others may exchange.
class Pictured {
public:
    virtual ~Pictured() = default;
    virtual void SetSprite(std::shared_ptr<const Sprite> sprite) = 0;
};

}  // namespace engine
