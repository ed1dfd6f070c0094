#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Component.h"

namespace engine {

class SceneObject;

// The component types that templates can name.
class ComponentTypes {
public:
    template <class T>
    static void Add(std::string_view name) {
        Register(Make<T>(name));
    }
    // The same, unless a class has that name.
    template <class T>
    static void AddStandIn(std::string_view name) {
        RegisterStandIn(Make<T>(name));
    }
    // Adds the classes under their own names.
    template <class... T>
    static void Add() {
        (Add<T>(TypeName(typeid(T))), ...);
    }
    static const ComponentType* Find(std::string_view name);

private:
    template <class T>
    static ComponentType Make(std::string_view name) {
        return {std::string(name), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
                Component::HooksOf<T>()};
    }
    static void Register(ComponentType type);
    static void RegisterStandIn(ComponentType type);
};

// Makes component classes known to the templates, by their own names. Stands in their source file:
//
//     static const Components<MapObjectState, MapObjectStateSkeletal> components;

template <class... T>
class Components {
public:
    Components() { ComponentTypes::Add<T...>(); }
};

// Makes a class known by the names of others, for as long as there are no classes of those names.
template <class T>
class StandInFor {
public:
    StandInFor(std::initializer_list<std::string_view> names) {
        for (const std::string_view name : names)
            ComponentTypes::AddStandIn<T>(name);
    }
};

// A tree of objects that is read once and built many times. Its file is JSON; every node may have
//
//     "name"                          also what components bind to
//     "active", "position", "angle", "scale"
//     "rect"                          see UiRect
//     "Image", "Button", ...          a component, by its registered name, with its properties
//     "children"                      an array of nodes
//     "base"                          another template that this node builds on
//     "parts"                         changes to nodes of the base, by their names
//
// A node on a base takes everything over; what it states itself is merged into that, and its children
// come after the base's.
class Template {
public:
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const Template> Read(std::string_view bytes, const std::string& key);
    static std::shared_ptr<const Template> Load(std::string_view key);

    // Whether it is an error, too, when a template states something that nothing reads. For checks of the
    // templates.
    static inline bool IsStrict = false;

    // A new object under the parent, or at the root of the active scene. It is named after the template
    // with "(Clone)" behind it. All its create and enable hooks have run when the call returns.
    SceneObject& Instantiate(SceneObject* parent = nullptr) const;

    // Builds the template's components and children into an object that is not active yet.
    void Build(SceneObject& target) const;

    // A copy of a live object with its present looks, but without listeners.
    static SceneObject& Copy(const SceneObject& source, SceneObject* parent);

    const std::string& Key() const { return _key; }
    const Json& Source() const { return _source; }  // with every base merged in

private:
    struct Node {
        std::string Name;
        const Json* Source;
        std::vector<std::pair<const ComponentType*, const Json*>> Components;
        std::vector<Node> Children;
    };

    using Built = std::vector<std::pair<Component*, const Json*>>;

    static Node Compile(const Json& source, const std::string& key);
    static void BuildNode(const Node& node, SceneObject& target, Built& built);

    std::string _key;
    Json _source;
    Node _root;
};

}  // namespace engine
