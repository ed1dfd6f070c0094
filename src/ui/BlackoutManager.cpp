/*
 * Covers the screen for a scenario and uncovers it again by fading one canvas group.
 * AddressablesLoaded makes the view and leaves it hidden. The manager's Show then fills in
 * pictures and text before it starts the fade, and Hide fades out and drops the pictures. Without
 * a view, both do nothing.
 */
#include "ui/BlackoutManager.h"

#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "ui/UILayers.h"

namespace game {

static const Components<BlackoutView> components;

void BlackoutView::Bind(Binder& bind) {
    bind("_group", Group)("_backgroundLeft", BackgroundLeft)("_backgroundRight", BackgroundRight)("_label",
                                                                                                  Text);
}

void BlackoutView::Show(float fadeTime) {
    Object().SetActive(true);
    Object().SetAsLastSibling();
    // Show and Hide share this one tween, so the running fade has to end before the next starts,
    // or both would drive the same alpha.
    _fade.Kill();
    _fade = Engine::Tweens().Fade(Ref<Component>(Group), 1, fadeTime);
    if (fadeTime <= 0) _fade.Complete();  // before a frame shows what it is to cover
}

void BlackoutView::Hide(float fadeTime) {
    _fade.Kill();
    // The pictures must stay until the fade is over, as they are still seen through it.
    _fade = Engine::Tweens().Fade(Ref<Component>(Group), 0, fadeTime).OnComplete([this] {
        Object().SetActive(false);
        BackgroundLeft->SetSprite(nullptr);
        BackgroundRight->SetSprite(nullptr);
    });
}

void BlackoutManager::AddressablesLoaded(std::function<void()> next) {
    _target = ResourcesManager().Prefab().TryGetInstance<BlackoutView>(PrefabName::QV_UI_Blackout,
                                                                       UILayer::TOOLTIP);
    if (_target) {
        _target->Object().SetActive(false);
        _target->Hide(0);
    }
    // Called without a view too, so that whoever waits for this step can go on.
    next();
}

void BlackoutManager::Show(float time, const std::string& backgroundLeft, const std::string& backgroundRight,
                           const std::string& text) {
    if (!_target) return;
    const auto show = [&](const Ref<Image>& image, const std::string& name) {
        // An empty name switches the image off and clears its sprite, so nothing of an earlier
        // blackout stays.
        image->Object().SetActive(!name.empty());
        image->SetSprite(name.empty() ? nullptr : ResourcesManager().Sprite().Get(name));
    };
    show(_target->BackgroundLeft, backgroundLeft);
    show(_target->BackgroundRight, backgroundRight);
    _target->Text->Object().SetActive(!text.empty());
    _target->Text->SetText(StringExtensions::Localize(text, LocalesCategory::Scenarios));
    _target->Show(time);
}

void BlackoutManager::Hide(float time) {
    if (_target) _target->Hide(time);
}

}  // namespace game
