/*
 * Puts a question on the screen from a template and passes the pressed button to the caller. Show
 * creates the object, makes it survive scene loads and fills it; Press destroys it and posts the
 * answer to the frame. The callback is thus handed on from one place, and at most once for each
 * alert.
 */
#include "engine/device/SystemAlert.h"

#include <utility>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

constexpr int HiddenEverywhere = 3;  // it is the device's: whoever clears the scenes leaves it alone

}  // namespace

void SystemAlert::Bind(Binder& bind) {
    bind("_title", _title)("_message", _message);
    bind("_first", _buttons[0])("_second", _buttons[1])("_third", _buttons[2]);
}

void SystemAlert::Show(const Texts& texts, std::function<void(size_t)> answered) {
    const std::shared_ptr<const Template> look = Template::Load("System/Alert");
    if (!look) {
        Console::Error("There is no template System/Alert");
        // The caller still gets an answer, so that it doesn't wait forever. With two or more
        // buttons, 0 isn't the one that agrees.
        if (answered) Engine::Frame().Post([=] { answered(0); });
        return;
    }
    SceneObject& object = look->Instantiate();
    object.HideFlags = HiddenEverywhere;
    object.SurviveSceneLoads();
    // The template must have a SystemAlert on its top object, and its references must be bound by
    // now, since Fill uses them.
    SystemAlert& alert = *object.Get<SystemAlert>();
    alert._answered = std::move(answered);
    alert.Fill(texts);
}

SystemAlert* SystemAlert::Current() {
    const auto alerts = Engine::Scenes().SurvivingRoot().GetAllInChildren<SystemAlert>();
    return alerts.empty() ? nullptr : alerts.back();
}

void SystemAlert::Fill(const Texts& texts) {
    _texts = texts;
    _title->SetText(texts.Title);
    _message->SetText(texts.Message);
    // With two texts the first two buttons show and the third is hidden. Texts beyond the third
    // are left out.
    for (size_t i = 0; i < std::size(_buttons); ++i) {
        const bool isUsed = i < texts.Buttons.size();
        _buttons[i]->Object().SetActive(isUsed);
        if (isUsed) _buttons[i]->Object().GetInChildren<Label>()->SetText(texts.Buttons[i]);
    }
    _buttons[0]->CLICK.Add(on<&SystemAlert::Press<0>>(this));
    _buttons[1]->CLICK.Add(on<&SystemAlert::Press<1>>(this));
    _buttons[2]->CLICK.Add(on<&SystemAlert::Press<2>>(this));
}

void SystemAlert::Press(size_t button) {
    // Emptying the callback first means that a second press before the object is gone answers
    // nothing. The posted function holds its own copy, so it doesn't need the alert any more.
    const auto answered = std::exchange(_answered, nullptr);
    Object().Destroy();
    if (answered) Engine::Frame().Post([=] { answered(button); });
}

}  // namespace engine
