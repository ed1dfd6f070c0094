#pragma once

#include <string>

#include "core/Game.h"
#include "engine/scene/Component.h"

namespace game {

// Writes a fixed text into the label beside it, in the language of the moment:
//
//     "LocalizedText": {"key": "UI/BTN_CANCEL"}
class LocalizedText : public Component {
public:
    const std::string& Key() const { return _key; }

    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Write();

    std::string _key;
};

}  // namespace game
