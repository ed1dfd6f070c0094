#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

namespace map {

// What the location editor has changed in a drawing. Lies beside it as "<location>.changes" with a line for
// each thing, character and zone, so that the work of several people goes together:
//
//     mapObjects 75d11769-fb83-a46e-7580-f04e6becf36c {"Type":"Decor_1","Position":{"x":29,"y":28}}
//     mapObjects 5dfbbdb6-4113-4404-1abe-acc23e9e4cff gone
class Changes {
public:
    // None when there is no such file. Throws, naming the line, when it makes no sense.
    static Changes Read(const std::filesystem::path& file);
    void Write(const std::filesystem::path& file) const;

    // An empty text means that the thing is gone.
    void Set(const std::string& section, const std::string& name, std::string json) {
        _lines[section + ' ' + name] = json.empty() ? Gone : std::move(json);
    }
    // Afterwards the things stand in the order of their types.
    void Apply(engine::Json& layout) const;
    bool IsEmpty() const { return _lines.empty(); }
    // Whether both have changed the same thing in different ways.
    bool ClashWith(const Changes& other) const;

    // The changed things that the drawn layout doesn't have, by their ids: they were placed in the editor, or
    // have been moved or removed in the drawing since they were changed.
    std::map<std::string, engine::Json> ThingsBeside(const engine::Json& layout) const;

private:
    static constexpr const char* Gone = "gone";
    static bool IsReadable(const std::string& json);

    std::map<std::string, std::string> _lines;  // what stands behind the section and the name
};

}  // namespace map
