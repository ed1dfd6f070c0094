/*
 * Builds the command part of the debug console from descriptions in a template, and turns what is
 * typed there into one line of text. ConsoleCommandsComponent makes a row for each command that
 * the access level allows and hands the description to the window or the button on it. A button
 * passes it on to a window, which adds the values of the parameters and sends the line to
 * ConsoleCore.
 */
#include "devtools/console/ConsoleCommands.h"

#include "core/log/Log.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<ConsoleCommandsComponent, ConsoleCommandWindow, ConsoleCommandComponent> components;

namespace {

// A shown copy beside the template.
SceneObject& AddRow(const SceneObject& rowTemplate) {
    SceneObject& row = Template::Copy(rowTemplate, rowTemplate.Parent());
    row.SetActive(true);
    return row;
}

// Destroys every active child of the template's parent, so the template itself has to stay
// inactive, and nothing else that is active may live below that parent.
void RemoveRows(const SceneObject& rowTemplate) {
    // Gathered first, since destroying a row may change the list of children that is being walked.
    std::vector<Ref<SceneObject>> rows;
    for (const auto& child : rowTemplate.Parent()->Children())
        if (child->IsActiveSelf()) rows.emplace_back(child.get());
    for (const Ref<SceneObject>& row : rows)
        row->Destroy();
}

}  // namespace

void ReadValue(const Json& json, ParametrSummary& parameter) {
    parameter = {json["name"].AsString(), json["description"].AsString()};
}

void ReadValue(const Json& json, CommandSummary& command) {
    // The key has three c's and must be spelled so in the templates.
    command = {
        json["name"].AsString(), json["description"].AsString(), int(json["acccessLevel"].AsInt()), {}};
    engine::ReadValue(json["paramsData"], command.paramsData);
}

void ConsoleCore::Send(std::string_view message) {
    // The selector gets a view, so it has to copy the text if it keeps it.
    if (Selector) return Selector(message);
    MVC::Log::Error(Channel::Log, "NotImplementedException {0}", message);
}

std::string CommandSummary::Command() const {
    std::string command = '/' + name;
    for (const ParametrSummary& parameter : paramsData)
        command += ' ' + parameter.name;
    return command;
}

void ConsoleCommandsComponent::Bind(Binder& bind) {
    bind("commands", commands)("_instantiateObject", _instantiateObject);
}

void ConsoleCommandsComponent::OnChangeAccessLevel(int accessLevel) {
    RemoveRows(*_instantiateObject);
    for (const CommandSummary& command : commands) {
        // Level 0, which OnCreate uses, leaves out the commands of level 1 and up.
        if (command.acccessLevel > accessLevel) continue;
        const SceneObject& row = AddRow(*_instantiateObject);
        if (auto* window = row.Get<ConsoleCommandWindow>()) window->SetCommand(command);
        if (auto* name = row.Get<ConsoleCommandComponent>()) name->SetCommand(command);
    }
}

void ConsoleCommandWindow::Bind(Binder& bind) {
    bind("_command", _command)("_description", _description)("_sendButton", _sendButton);
    bind("_parameter", _instantiateObject);
    _sendButton->CLICK.Add(on<&ConsoleCommandWindow::Send>(this));
}

void ConsoleCommandWindow::SetCommand(const CommandSummary& summary) {
    _name = summary.name;
    _command->SetText("Command: " + summary.name);
    _description->SetText("Description: " + summary.description);
    RemoveRows(*_instantiateObject);
    // These refer to the fields of the rows just destroyed.
    _values.clear();
    for (const ParametrSummary& parameter : summary.paramsData) {
        const SceneObject& row = AddRow(*_instantiateObject);
        row.FindBelow("placeholder")->Get<Label>()->SetText(parameter.name + ": " + parameter.description);
        _values.emplace_back(row.Get<InputField>());
    }
}

void ConsoleCommandWindow::Send() {
    std::string command = '/' + _name;
    // The values follow in the order of paramsData: "give" with the fields "Soft" and "5" becomes
    // "/give Soft 5".
    for (const Ref<InputField>& value : _values)
        command += ' ' + value->Text();
    ConsoleCore::Send(command);
}

void ConsoleCommandComponent::Bind(Binder& bind) {
    bind("text", _text)("_commandWindow", _commandWindow);
    bind.Needs<Button>().CLICK.Add(on<&ConsoleCommandComponent::Show>(this));
}

void ConsoleCommandComponent::SetCommand(const CommandSummary& summary) {
    _commandSummary = summary;
    _text->SetText(summary.name);
}

void ConsoleCommandComponent::Show() {
    _commandWindow->SetCommand(_commandSummary);
}

}  // namespace game
