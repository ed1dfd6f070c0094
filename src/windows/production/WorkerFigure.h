#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/animation/Figure.h"
#include "engine/ui/Image.h"

namespace game {

// Somebody who works in a building, as its window shows them, with a picture of what they make.
class WorkerFigure : public Component {
public:
    void SetSkin(std::string_view skin);
    void Work(std::string_view animation, std::shared_ptr<const Sprite> product);
    void Rest();

    void Bind(Binder& bind) override;
    void OnDisable() override { StopSound(); }

private:
    void StopSound();

    Ref<Figure> _figure;
    Ref<Image> _product;
    std::string _skin;
    std::string _sound;  // that is heard
};

}  // namespace game
