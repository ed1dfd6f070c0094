#pragma once

#include <memory>

#include "engine/base/TypeName.h"
#include "engine/scene/Template.h"
#include "ui/windows/BaseWindowMediator.h"

namespace game {

// A view that knows which mediator belongs to it.
template <class Mediator>
class Window final : public Mediator::ViewType {
    std::unique_ptr<BaseWindowMediator> CreateMediator() const override {
        return std::make_unique<Mediator>();
    }
};

// Stands in the source file of the windows' mediators. A template becomes such a window by naming its view:
// "WindowAttentionView": {}.
//
//     static const Windows<WindowAttentionMediator> windows;

template <class... Mediators>
class Windows {
public:
    Windows() {
        (ComponentTypes::Add<Window<Mediators>>(TypeName(typeid(typename Mediators::ViewType))), ...);
    }
};

}  // namespace game
