/*
 * Shows a worker either at work, with a product and a sound, or idle and silent. SetSkin has to
 * come before Work, which builds the sound's name from the skin.
 */
#include "windows/production/WorkerFigure.h"

#include <utility>

#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WorkerFigure> components;

void WorkerFigure::Bind(Binder& bind) {
    bind("_figure", _figure)("_product", _product);
}

void WorkerFigure::SetSkin(std::string_view skin) {
    _skin = skin;
    _figure->SetSkin(skin);
}

void WorkerFigure::Work(std::string_view animation, std::shared_ptr<const Sprite> product) {
    // If the figure can't play the animation, it idles rather than keep its last pose.
    if (!_figure->Play(animation, true)) _figure->Play("Idle", true);
    _product->SetSprite(std::move(product));
    _product->Object().SetActive(true);
    StopSound();
    _sound = "QV_Sound_UI_Sfx_" + _skin;
    SoundController::PlaySound(_sound, TypeSounds::UISfx, true);
}

void WorkerFigure::Rest() {
    _figure->Play("Idle", true);
    _product->Object().SetActive(false);
    StopSound();
}

void WorkerFigure::StopSound() {
    // The name is taken out first, so a second call, such as OnDisable after Rest, stops nothing.
    if (const std::string sound = std::exchange(_sound, {}); !sound.empty())
        SoundController::StopSound(sound, TypeSounds::UISfx);
}

}  // namespace game
