/*
 * Shows one line of text and hides it after a delay. Console messages other than logs and warnings
 * arrive through a listener, which lives from OnCreate to OnDestroy.
 */
#include "editor/ui/Notice.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<Notice> components;

void Notice::Bind(Binder& bind) {
    bind("panel", _panel)("text", _text)("mark", _mark);
}

void Notice::OnCreate() {
    _panel->SetActive(false);
    _stopListening = Console::Listen([notice = Ref(this)](const ConsoleMessage& message) {
        if (message.Type == MessageType::Log || message.Type == MessageType::Warning) return;
        // The text is copied and the notice checked again, since it may be gone by the time the
        // posted call runs.
        Engine::Frame().Post([notice, text = message.Text] {
            if (notice) notice->Show(text, true);
        });
    });
}

void Notice::OnDestroy() {
    if (_stopListening) _stopListening();
}

void Notice::Show(std::string_view text, bool isError) {
    constexpr Color Calm{0.45f, 0.85f, 0.55f}, Alarm{1, 0.42f, 0.36f};
    constexpr float Seconds = 4, ErrorSeconds = 8;
    _text->SetText(text);
    _mark->SetTint(isError ? Alarm : Calm);
    _panel->SetActive(true);
    // Without this, an error shown 3 seconds after a calm line would vanish with that line's
    // timer, after 1 second instead of 8.
    _leaving.Kill();
    _leaving =
        Engine::Tweens().Delay(this, isError ? ErrorSeconds : Seconds, [this] { _panel->SetActive(false); });
}

}  // namespace editor
