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

// From then on a template becomes this window by naming its view: "WindowAttentionView": {}.
template <class Mediator>
void RegisterWindow() {
    ComponentTypes::Add<Window<Mediator>>(TypeName(typeid(typename Mediator::ViewType)));
}

}  // namespace game
