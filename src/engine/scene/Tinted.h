#pragma once

#include "engine/base/Math.h"

namespace engine {

// What has a colour and can fade: pictures, texts, figures, and groups, of which only the alpha counts.
// Components that are seen offer it, so that tweens and animations reach all of them the same way.
class Tinted {
public:
    virtual ~Tinted() = default;

    virtual Color GetTint() const = 0;
    virtual void SetTint(Color tint) = 0;
};

}  // namespace engine
