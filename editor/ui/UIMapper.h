#pragma once

#include <map>
#include <memory>
#include <stdexcept>

#include "core/records/Enum.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/base/TypeName.h"
#include "engine/scene/SceneObject.h"

namespace editor {

using namespace game;

class ManagersHub;

// Makes the mediator that belongs to a name, for the view on an object.
template <class TKey, class TMediator, class TView>
class UIMapper {
public:
    template <class T>
    void Map(TKey key) {
        const auto make = []() -> std::unique_ptr<TMediator> { return std::make_unique<T>(); };
        if (!_map.emplace(key, make).second)
            throw std::invalid_argument("there are two for " + std::string(NameOf(key)));
    }

    // Null, and an error in the console, when one of them is missing.
    std::unique_ptr<TMediator> Get(TKey key, SceneObject& object, ManagersHub& hub) const {
        const auto make = _map.find(key);
        auto* view = object.Get<TView>();
        if (make == _map.end() || !view) {
            Console::Error(Format("{0} doesn't contain key {1} or view doesn't have {2} component",
                                  TypeName(typeid(*this)), NameOf(key), TypeName(typeid(TView))));
            return nullptr;
        }
        std::unique_ptr<TMediator> mediator = make->second();
        mediator->Name = key;
        mediator->Initialize(*view, hub);
        return mediator;
    }

private:
    std::map<TKey, std::unique_ptr<TMediator> (*)()> _map;
};

}  // namespace editor
