#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/base/Json.h"
#include "engine/scene/Component.h"
#include "engine/ui/Control.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace game {

// Takes the command lines of the debug console, such as "/give Soft 5". No build executes any so far, and it
// says so. Whoever adds one that works describes it in the template DevTools/ConsoleWindow, and sets the
// selector, for example when a manager starts.
class ConsoleCore {
public:
    static inline std::function<void(std::string_view message)> Selector;

    static void Send(std::string_view message);
};

struct ParametrSummary {
    std::string name;
    std::string description;
};

// A command, as a template describes it.
struct CommandSummary {
    std::string name;
    std::string description;
    int acccessLevel = 0;  // who may see it
    std::vector<ParametrSummary> paramsData;

    // "/name first second"
    std::string Command() const;
};

void ReadValue(const Json& json, ParametrSummary& parameter);
void ReadValue(const Json& json, CommandSummary& command);

// What a tester may order, each as a ConsoleCommandWindow, or by its name if there are many.
class ConsoleCommandsComponent : public Component {
public:
    void OnChangeAccessLevel(int accessLevel);

    void Bind(Binder& bind) override;  // "commands"
    void OnCreate() override { OnChangeAccessLevel(0); }

private:
    std::vector<CommandSummary> commands;
    Ref<SceneObject> _instantiateObject;
};

// One command, with a field for each parameter.
class ConsoleCommandWindow : public Component {
public:
    void SetCommand(const CommandSummary& summary);
    void Send();

    void Bind(Binder& bind) override;

private:
    std::string _name;
    std::vector<Ref<InputField>> _values;
    Ref<Label> _command, _description;
    Ref<SceneObject> _instantiateObject;  // how a parameter looks
    Ref<Button> _sendButton;
};

// A button with the name of a command. It shows the command in a window that all of them share.
class ConsoleCommandComponent : public Component {
public:
    void SetCommand(const CommandSummary& summary);
    void Show();

    void Bind(Binder& bind) override;  // "_commandWindow"

private:
    CommandSummary _commandSummary;
    Ref<Label> _text;
    Ref<ConsoleCommandWindow> _commandWindow;
};

}  // namespace game
