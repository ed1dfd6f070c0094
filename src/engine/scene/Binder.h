#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void ReadValue(const Json& json, bool& value);
void ReadValue(const Json& json, int& value);
void ReadValue(const Json& json, float& value);
void ReadValue(const Json& json, std::string& value);
void ReadValue(const Json& json, Vec2& value);    // [x, y]
void ReadValue(const Json& json, Vec3& value);    // [x, y, z]
void ReadValue(const Json& json, Rect& value);    // [x, y, width, height]
void ReadValue(const Json& json, Color& value);   // "#rrggbb" or "#rrggbbaa"
void WarnOfMissing(const std::string& resource);  // once for each
template <class T>
requires requires {
    T::Extension;
}
void ReadValue(const Json& json, std::shared_ptr<const T>& value) {  // the key of a built-in resource
    value = Engine::Assets().Resource<T>(json.AsString());
    if (!value && !json.AsString().empty()) WarnOfMissing(json.AsString() + std::string(T::Extension));
}
template <class T>
void ReadValue(const Json& json, std::vector<T>& values) {
    values.clear();
    for (const Json& item : json.Items())
        ReadValue(item, values.emplace_back());
}

// Connects a component to its template, by names:
//
//     void WindowExitView::Bind(Binder& bind) {
//         BaseWindowView::Bind(bind);
//         bind("_infoText", _infoText)("_applyButton", _applyButton)("delayedTime", _delayedTime);
//     }
//
// A value is read from the component's properties in the template, and stays as it is when it is not
// given there. A reference leads to the nearest node of that name below the component's own object, or
// to the node that a property of that name gives, which may be anywhere in the template. A node that is
// missing is an error in the console.
class Binder {
public:
    template <class T>
    Binder& operator()(std::string_view name, Ref<T>& field) {
        return Reference(name, field, true);
    }
    // The same for a node that a template may do without.
    template <class T>
    Binder& Optional(std::string_view name, Ref<T>& field) {
        return Reference(name, field, false);
    }
    // The T beside a component that can't do without it. A template that lacks this T isn't built.
    template <class T>
    T& Needs() const {
        if (T* neighbour = _component.Object().Get<T>()) return *neighbour;
        Refuse(typeid(T));
    }
    // All T below the named node, in their order.
    template <class T>
    Binder& operator()(std::string_view name, std::vector<Ref<T>>& fields) {
        if (_copy) {
            if (const auto* source = NextField(fields)) {
                fields.clear();
                for (const Ref<T>& item : *static_cast<const std::vector<Ref<T>>*>(source->Value.get())) {
                    fields.emplace_back(static_cast<T*>(Counterpart(item.GetHandle())));
                }
            }
        } else if (const SceneObject* container = FindNode(name, true)) {
            for (T* item : container->GetAllInChildren<T>(true))
                fields.emplace_back(item);
        }
        return *this;
    }
    template <class T>
    Binder& operator()(std::string_view name, T& field) {
        if (_copy) {
            CopyValue(field);
        } else if (const Json* value = Find(name)) {
            ReadValue(*value, field);
        }
        return *this;
    }
    // An enumeration whose values from 0 have these names.
    template <class T>
    requires std::is_enum_v<T> Binder& operator()(std::string_view name, T& field,
                                                  std::initializer_list<std::string_view> names) {
        if (_copy) {
            CopyValue(field);
        } else {
            int value = int(field);
            ReadName(name, names, value);
            field = T(value);
        }
        return *this;
    }

private:
    friend class Template;

    // What a live object is copied with: its component binds first and leaves its fields here in their
    // order, then the new one binds and takes them.
    struct Copying {
        struct Field {
            std::shared_ptr<const void>
                Value;      // a copy: a component may bind what it only reads and hands on
            Handle Target;  // of a reference
        };
        std::vector<Field> Fields;
        size_t Next = 0;
        bool Collecting = true;
        // From what belongs to the copied tree to the same in the new one.
        const std::unordered_map<Handle, Tracked*>& Counterparts;
    };

    Binder(Component& component, const Json& properties, const SceneObject& root,
           std::string_view templateName, bool keepsAsked)
        : _component(component),
          _properties(&properties),
          _root(&root),
          _templateName(templateName),
          _keepsAsked(keepsAsked) {}
    Binder(Component& component, Copying& copy) : _component(component), _copy(&copy) {}

    template <class T>
    Binder& Reference(std::string_view name, Ref<T>& field, bool required) {
        if (_copy) {
            if (const auto* source = NextField(field.GetHandle())) {
                field = static_cast<T*>(Counterpart(source->Target));
            }
            return *this;
        }
        SceneObject* node = FindNode(name, required);
        if (!node) return *this;
        if constexpr (std::is_same_v<T, SceneObject>) {
            field = node;
        } else {
            field = node->Get<T>();
            if (!field && required) Missing(name, "a node with the right component");
        }
        return *this;
    }

    template <class T>
    void CopyValue(T& field) {
        if (const auto* source = NextField(field)) field = *static_cast<const T*>(source->Value.get());
    }

    // Null while the fields of the source are collected.
    template <class T>
    const Copying::Field* NextField(const T& value) {
        if (!_copy->Collecting) return &_copy->Fields[_copy->Next++];
        _copy->Fields.push_back({std::make_shared<T>(value), {}});
        return nullptr;
    }
    const Copying::Field* NextField(Handle target) {
        if (!_copy->Collecting) return &_copy->Fields[_copy->Next++];
        _copy->Fields.push_back({nullptr, target});
        return nullptr;
    }
    // What the template says about it, or null.
    const Json* Find(std::string_view name) {
        if (_keepsAsked) _asked.emplace_back(name);
        return _properties->Find(name);
    }
    // What stands for the target in the copy; a target outside the copied tree stays itself.
    Tracked* Counterpart(Handle target) const;
    SceneObject* FindNode(std::string_view name, bool required);
    void ReadName(std::string_view property, std::initializer_list<std::string_view> names, int& value);
    void Missing(std::string_view name, std::string_view what);
    [[noreturn]] void Refuse(const std::type_info& missing) const;

    Component& _component;
    const Json* _properties = nullptr;
    const SceneObject* _root = nullptr;  // of the template
    std::string_view _templateName;
    bool _keepsAsked = false;
    std::vector<std::string> _asked;  // every name that the component binds
    Copying* _copy = nullptr;
};

}  // namespace engine
