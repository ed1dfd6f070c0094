#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace editor {

using namespace engine;

// A line on the screen that tells the designer what has been done, or what went wrong: every error of the
// console is shown there. It leaves by itself.
class Notice : public Component {
public:
    void Tell(std::string_view text) { Show(text, false); }

    void Bind(Binder& bind) override;
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Show(std::string_view text, bool isError);

    Ref<SceneObject> _panel;
    Ref<Label> _text;
    Ref<Image> _mark;
    Tween _leaving;
    std::function<void()> _stopListening;
};

}  // namespace editor
