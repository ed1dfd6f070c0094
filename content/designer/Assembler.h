#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/records/TypeInfo.h"
#include "engine/base/Json.h"

namespace game {

// Puts the game's configuration together from the files in content/design. Those are written by people: they
// refer to things by their names and leave out what follows from the rest (see the README there). The result
// is the document that the server hands out.
class Assembler {
public:
    // A member of an entry that names its file, if that isn't the file that the entry came in.
    static constexpr std::string_view WrittenIn = "//file";

    // Prices, rewards and amounts can't be below 0. Members that only rank things can.
    static bool CanBeBelowZero(std::string_view member);

    // Adds a file. The name stands in the problems that are found in it.
    void Add(std::string_view file, const Json& content);

    std::string Write();

    // What is wrong in the files, for the people who write them. Complete after Write.
    const std::vector<std::string>& Problems() const { return _problems; }
    // Where the thing of this AssetName is written.
    std::string FileOf(std::string_view name) const;

private:
    // These turn what people have written into what the document has.
    Json Value(const TypeInfo& type, const Json& source, const std::string& path);
    Json Plain(const TypeInfo& type, const Json& source, const std::string& path);
    Json Entry(const TypeInfo& type, const Json& source, const std::string& path, int index);
    Json List(const TypeInfo& type, const Json& source, const std::string& path);
    Json Refer(const TypeInfo& type, const Json& source, const std::string& path);
    // Complains about amounts and durations below 0, and about letters that would end before they begin.
    void CheckEntry(const TypeInfo& type, const Json& entry, const std::string& path);
    void CheckId(const TypeInfo& type, const std::string& id, const std::string& path);
    void AddElement(Json& list, const TypeInfo& type, Json source, const std::string& path);
    Json FromText(const TypeInfo& type, std::string_view text);
    Json FromNamed(const TypeInfo& type, const Json::Member& named, const Json& all, const std::string& path);

    void Write(const TypeInfo& type, const Json& value);
    void WriteEntry(const TypeInfo& type, const Json& entry);

    void Complain(const std::string& path, const std::string& what);

    // An entry that others refer to, by its class and name.
    struct Definition {
        Json Entry;
        std::string File;
        int Id = 0;  // once it is written
    };
    using Name = std::pair<std::string_view, std::string>;
    struct Reference {
        Name To;
        std::string Place;
    };

    std::string _file;
    Json _model{Json::Object()};
    std::map<Name, Definition> _definitions;
    std::vector<Reference> _references;
    std::map<Name, std::string> _ids;  // where each id is written, by the kind of entry
    std::vector<std::string> _problems;
    std::string _text;
    int _lastId = 0;
};

}  // namespace game
