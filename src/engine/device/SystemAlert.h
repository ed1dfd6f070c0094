#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class Button;
class Label;

// A question that the device itself puts to the player, over everything that the game shows: what the store
// charges, say. Its looks are the template "System/Alert". It stays until it is answered, whatever becomes of
// the scenes.
class SystemAlert : public Component {
public:
    struct Texts {
        std::string Title;
        std::string Message;
        std::vector<std::string> Buttons;  // up to three; the last one agrees
    };
    // Asks a question, and tells which of the buttons was pressed.
    static void Show(const Texts& texts, std::function<void(size_t button)> answered = nullptr);
    // The one in front; null while there is none.
    static SystemAlert* Current();

    const Texts& Shown() const { return _texts; }
    template <size_t Number>
    void Press() {
        Press(Number);
    }
    void Press(size_t button);

    void Bind(Binder& bind) override;

private:
    void Fill(const Texts& texts);

    Texts _texts;
    std::function<void(size_t)> _answered;
    Ref<Label> _title, _message;
    Ref<Button> _buttons[3];
};

}  // namespace engine
