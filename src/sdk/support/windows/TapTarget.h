#pragma once

#include <functional>

#include "engine/scene/Component.h"

namespace KelvorinSDK {

// Lets anything be tapped, with all that lies on it.
class TapTarget : public engine::Component {
public:
    std::function<void()> OnTap;

    void OnPointerClick(engine::PointerEvent&) override {
        const auto tapped = OnTap;  // it may take this away
        if (tapped) tapped();
    }
    bool TakesPointer() const override { return OnTap != nullptr; }
};

}  // namespace KelvorinSDK
