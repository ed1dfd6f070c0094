/*
 * Fills a component's fields from the JSON of its template, or finds in a copied tree what a
 * reference should point to. The ReadValue overloads each convert one kind of value, and the
 * larger ones build on the float reader. FindNode and ReadName look a name up among the
 * component's properties first, and report through Missing what can't be resolved, which lets
 * binding go on. Refuse throws instead and so ends it.
 */
#include "engine/scene/Binder.h"

#include <algorithm>
#include <charconv>
#include <set>
#include <stdexcept>

#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/base/TypeName.h"

namespace engine {

void ReadValue(const Json& json, bool& value) {
    value = json.AsBool(value);
}
void ReadValue(const Json& json, int& value) {
    value = int(json.AsInt(value));
}
void ReadValue(const Json& json, float& value) {
    value = float(json.AsDouble(value));
}
void ReadValue(const Json& json, std::string& value) {
    value = json.AsString();
}

static void ReadNumbers(const Json& json, std::initializer_list<float*> values) {
    const Json::Array& items = json.Items();
    // A shorter array leaves the remaining values as they were, and surplus items are ignored: [5]
    // for a Vec2 sets X and keeps Y.
    for (size_t i = 0; i < std::min(items.size(), values.size()); ++i) {
        ReadValue(items[i], *values.begin()[i]);
    }
}
void ReadValue(const Json& json, Vec2& value) {
    ReadNumbers(json, {&value.X, &value.Y});
}
void ReadValue(const Json& json, Vec3& value) {
    ReadNumbers(json, {&value.X, &value.Y, &value.Z});
}
void ReadValue(const Json& json, Rect& value) {
    ReadNumbers(json, {&value.X, &value.Y, &value.Width, &value.Height});
}

void ReadValue(const Json& json, Color& value) {
    const std::string& text = json.AsString();
    float* const parts[] = {&value.R, &value.G, &value.B, &value.A};
    value.A = 1;
    // The bound makes sure that both digits of a part exist. "#ff8000" has 7 characters, so three
    // parts are read (255, 128, 0) and the fourth, which needs 9, leaves alpha at 1.
    for (size_t i = 0; i < 4 && 3 + 2 * i <= text.size(); ++i) {
        unsigned part = 0;
        const char* digits = text.data() + 1 + 2 * i;
        std::from_chars(digits, digits + 2, part, 16);
        *parts[i] = float(part) / 255;
    }
}

void WarnOfMissing(const std::string& resource) {
    static std::set<std::string> known;
    if (known.insert(resource).second) Console::Error("There is no " + resource);
}

Tracked* Binder::Counterpart(Handle target) const {
    const auto found = _copy->Counterparts.find(target);
    return found != _copy->Counterparts.end() ? found->second : Tracked::Find(target);
}

SceneObject* Binder::FindNode(std::string_view name, bool required) {
    std::string_view wanted = name;
    const Json* other = Find(name);
    if (other) wanted = other->AsString();

    if (SceneObject* found = _component.Object().FindBelow(wanted)) return found;
    // Only a name given by a property is searched for in the whole template; a default name must
    // lie below the component's own object.
    if (other) {
        if (SceneObject* found = _root->FindBelow(wanted)) return found;
    }
    if (required) Missing(wanted, "a node of that name");
    return nullptr;
}

void Binder::ReadName(std::string_view property, std::initializer_list<std::string_view> names, int& value) {
    const Json* json = Find(property);
    if (!json) return;
    const auto found = std::ranges::find(names, std::string_view(json->AsString()));
    if (found == names.end()) {
        Missing(property, "a value that is known: " + json->AsString());
    } else {
        // The position in the list becomes the value: the second name gives 1. An unknown name
        // keeps the old value.
        value = int(found - names.begin());
    }
}

void Binder::Missing(std::string_view name, std::string_view what) {
    Console::Error("Template " + std::string(_templateName) + ", " + _component.Object().Name() + ": " +
                   std::string(name) + " lacks " + std::string(what));
}

void Binder::Refuse(const std::type_info& missing) const {
    throw std::runtime_error(Format("Template {0}, {1}: there is no {2} beside {3}", _templateName,
                                    _component.Object().Name(), TypeName(missing), TypeName(_component)));
}

}  // namespace engine
