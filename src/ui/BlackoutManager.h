#pragma once

#include <functional>
#include <string>

#include "content/BaseAddressableManager.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

class BlackoutView : public Component {
public:
    Ref<CanvasGroup> Group;
    Ref<Image> BackgroundLeft;
    Ref<Image> BackgroundRight;
    Ref<Label> Text;

    void Show(float fadeTime);
    void Hide(float fadeTime);

    void Bind(Binder& bind) override;

private:
    Tween _fade;
};

// Fades the screen to black and back for a scenario, with a picture at each side and a text, if it has any.
// Does nothing until the content is there.
class BlackoutManager : public BaseAddressableManager {
public:
    // Pictures by their names, the text by its key among those of scenarios; each may be empty.
    void Show(float time, const std::string& backgroundLeft, const std::string& backgroundRight,
              const std::string& text);
    void Hide(float time);

    void AddressablesLoaded(std::function<void()> next) override;

private:
    Ref<BlackoutView> _target;
};

}  // namespace game
