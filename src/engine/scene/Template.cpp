/*
 * Turns JSON into trees of scene objects, and copies trees that already exist. Read first resolves
 * the bases, then compiles the result into nodes that point into the kept JSON. Build makes the
 * objects and components from those nodes and only then binds the properties, so that the whole
 * tree exists before the first Bind. Instantiate and Copy work on an object that has no parent yet
 * and is inactive; its hooks run when Attach puts it under an active parent.
 */
#include "engine/scene/Template.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

// A static inside the function is made on the first call, so types can be registered even before
// main. std::less<> lets Find look up a string_view without making a string.
std::map<std::string, ComponentType, std::less<>>& Types() {
    static std::map<std::string, ComponentType, std::less<>> types;
    return types;
}

void ExpectNames(const Json& json, const auto& known, const std::string& place) {
    for (const auto& [name, value] : json.Members()) {
        if (!Contains(known, name))
            Console::Error(Format("Template {0}: there is no property {1}", place, name));
    }
}

// Components are the members whose names begin with a capital.
bool NamesComponent(std::string_view member) {
    return member.front() >= 'A' && member.front() <= 'Z';
}

// Goes depth first: a child, then all that is below it, then the next child. When a name occurs
// twice, the first in that order is taken.
Json* FindPart(Json& node, std::string_view name) {
    for (Json& child : node["children"].Items()) {
        if (child["name"].AsString() == name) return &child;
        if (Json* found = FindPart(child, name)) return found;
    }
    return nullptr;
}

// Puts the changes over the node. Objects are merged member by member, all else is replaced.
void Merge(Json& node, const Json& changes) {
    for (const auto& [name, value] : changes.Members()) {
        if (name == "children") {
            Json::Array& children = node["children"].Items();
            // New children go after those of the base: A and B with a change that brings C give A,
            // B, C. To change a child of the base, parts is used.
            children.insert(children.end(), value.Items().begin(), value.Items().end());
        } else if (name == "parts") {
            for (const auto& [part, partChanges] : value.Members()) {
                if (Json* target = FindPart(node, part)) {
                    Merge(*target, partChanges);
                } else {
                    Console::Error("Template: there is no part " + part + " to change");
                }
            }
        } else if (value.IsObject() && node[name].IsObject()) {
            // A base with {a: 1, b: 2} and the change {b: 3} gives {a: 1, b: 3}. An array is
            // replaced whole.
            Merge(node[name], value);
        } else {
            node[name] = value;
        }
    }
}

// Replaces every node that builds on a template by the whole of it.
Json Resolve(Json node) {
    if (const Json* base = node.Find("base")) {
        const std::shared_ptr<const Template> origin = Template::Load(base->AsString());
        if (!origin) throw std::runtime_error("there is no base " + base->AsString());
        // A copy, since others may share the loaded template. Its own bases are already resolved,
        // because Read stores the JSON after Resolve.
        Json result = origin->Source();
        // Otherwise the merge would put the base back into the result.
        node.Remove("base");
        Merge(result, node);
        node = std::move(result);
    }
    if (node.Find("children")) {
        // A child that builds on something of a newer program is left out. But code asks for nodes with a
        // name: better no template than one without such a node.
        Json::Array children;
        for (Json& child : node["children"].Items()) {
            // Asked before the try, because the child has been moved away by the time the catch
            // needs the answer.
            const bool isNamed = child.Find("name");
            try {
                children.push_back(Resolve(std::move(child)));
            } catch (const std::exception& error) {
                if (isNamed) throw;
                Console::Error(std::string("Template: ") + error.what());  // an exception would send the log
            }
        }
        node["children"] = std::move(children);
    }
    return node;
}

}  // namespace

const ComponentType* ComponentTypes::Find(std::string_view name) {
    const auto found = Types().find(name);
    return found != Types().end() ? &found->second : nullptr;
}

void ComponentTypes::Register(ComponentType type) {
    Types().insert_or_assign(type.Name, type);
}

// Keeps a type that is already there, while Register overwrites it, so a type given to Register
// wins in either order.
void ComponentTypes::RegisterStandIn(ComponentType type) {
    Types().try_emplace(type.Name, type);
}

std::shared_ptr<const Template> Template::Read(std::string_view bytes, const std::string& key) {
    auto result = std::make_shared<Template>();
    result->_key = key;
    result->_source = Resolve(Json::Parse(bytes));
    // The nodes hold pointers into _source, so it must be complete before this and stay unchanged
    // afterwards.
    result->_root = Compile(result->_source, key);
    return result;
}

std::shared_ptr<const Template> Template::Load(std::string_view key) {
    return Engine::Assets().Resource<Template>(key);
}

Template::Node Template::Compile(const Json& source, const std::string& key) {
    Node node{source["name"].AsString(), &source, {}, {}};
    if (IsStrict) {
        const std::string place = key + ", " + node.Name;
        static constexpr std::string_view known[] = {"name",  "active", "position", "angle",
                                                     "scale", "rect",   "children"};
        // Component members are left out here. The names inside them are checked in Build, once
        // Bind has shown which ones it asks for.
        Json::Object own;
        std::ranges::copy_if(source.Members(), std::back_inserter(own),
                             [](const auto& member) { return !NamesComponent(member.first); });
        ExpectNames(Json(std::move(own)), known, place);
        static constexpr std::string_view knownOfRect[] = {"anchor", "pivot", "size", "at", "offsets"};
        ExpectNames(source["rect"], knownOfRect, place + ", rect");
    }
    for (const auto& [name, properties] : source.Members()) {
        if (!NamesComponent(name)) continue;
        if (const ComponentType* type = ComponentTypes::Find(name)) {
            node.Components.emplace_back(type, &properties);
        } else {
            Console::Error(Format("Template {0}, {1}: there is no component {2}", key, node.Name, name));
        }
    }
    for (const Json& child : source["children"].Items())
        node.Children.push_back(Compile(child, key));
    return node;
}

void Template::BuildNode(const Node& node, SceneObject& target, Built& built) {
    const Json& source = *node.Source;
    // The fields are written directly, without notices, which suits a target that is inactive and
    // has no world placement cached.
    target._activeSelf = source["active"].AsBool(true);
    ReadValue(source["position"], target._position);
    ReadValue(source["angle"], target._angle);
    ReadValue(source["scale"], target._scale);
    // A child of an object with a rectangle already got one in AddChild; GetOrAdd fills that one
    // instead of adding a second.
    if (const Json* rect = source.Find("rect")) target.GetOrAdd<UiRect>().Read(*rect);
    for (const auto& [type, properties] : node.Components) {
        std::unique_ptr<Component> component = type->Make();
        component->_type = type;
        built.emplace_back(component.get(), properties);
        target.AddComponent(std::move(component), type->Hooks);
    }
    for (const Node& child : node.Children)
        BuildNode(child, target.AddChild(child.Name), built);
}

void Template::Build(SceneObject& target) const {
    Built built;
    BuildNode(_root, target, built);
    for (const auto& [component, properties] : built) {
        Binder bind(*component, *properties, target, _key, IsStrict);
        component->Bind(bind);
        if (IsStrict) {
            // The names asked for are known only after Bind has run, so the check comes last.
            ExpectNames(*properties, bind._asked,
                        _key + ", " + component->Object().Name() + ", " + component->_type->Name);
        }
    }
}

SceneObject& Template::Instantiate(SceneObject* parent) const {
    auto object = std::make_unique<SceneObject>(_root.Name + "(Clone)");
    SceneObject& result = *object;
    Build(result);
    (parent ? *parent : Engine::Scenes().ActiveRoot()).Attach(std::move(object));
    return result;
}

SceneObject& Template::Copy(const SceneObject& source, SceneObject* parent) {
    // Leads from the handle of each copied object, rectangle and component to its copy, so that a
    // reference within the source can become one within the copy.
    std::unordered_map<Handle, Tracked*> counterparts;
    std::vector<std::pair<Component*, Component*>> pairs;
    const auto build = [&](auto& self, const SceneObject& from, SceneObject& to) -> void {
        counterparts.emplace(from.GetHandle(), &to);
        to._activeSelf = from._activeSelf;
        to._position = from._position;
        to._angle = from._angle;
        to._scale = from._scale;
        to.Layer = from.Layer;
        if (from._rectangle) {
            to.GetOrAdd<UiRect>().CopyFrom(*from._rectangle);
            counterparts.emplace(from._rectangle->GetHandle(), to._rectangle);
        }
        for (const auto& component : from._components) {
            // Without a type there is no Make to call, so such a component is left out. The
            // rectangle has been copied above.
            if (!component->_type) continue;
            std::unique_ptr<Component> made = component->_type->Make();
            made->_type = component->_type;
            made->_enabled = component->_enabled;
            counterparts.emplace(component->GetHandle(), made.get());
            pairs.emplace_back(component.get(), made.get());
            to.AddComponent(std::move(made), component->_hooks);
        }
        for (const auto& child : from._children)
            self(self, *child, to.AddChild(child->_name));
    };
    auto object = std::make_unique<SceneObject>(source._name);
    SceneObject& result = *object;
    build(build, source, result);

    for (const auto& [from, to] : pairs) {
        // The same Bind runs twice over one Copying: on the source it collects the values, on the
        // copy it takes them. This waits until the whole tree is built, so that counterparts is
        // complete.
        Binder::Copying copying{{}, 0, true, counterparts};
        Binder collect(*from, copying);
        from->Bind(collect);
        copying.Collecting = false;
        Binder take(*to, copying);
        to->Bind(take);
    }
    (parent ? *parent : Engine::Scenes().ActiveRoot()).Attach(std::move(object));
    return result;
}

}  // namespace engine
