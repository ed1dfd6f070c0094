#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

namespace engine {

// Gives the game its content: templates, pictures, sounds, texts. An asset is read once and then shared;
// asking for it again is a look-up.
//
// A key is the asset's path in the content, "UIIcon/QV_UI_Icon_Soft". Which file that is depends on the type
// that is asked for, so an extension at the end of a key makes no difference. "Atlas[Name]" is the same as
// "Atlas/Name". What was downloaded (see Catalogue) goes before what ships with the program, and refers to it
// and to itself by the same keys.
//
// An asset type T says how its file is found and read:
//     static constexpr std::string_view Extension;    // with the point
//     static std::shared_ptr<const T> Read(std::string_view bytes, const std::string& key);  // may throw
class Assets {
public:
    // Null when there is none; one that can't be read is an error in the console, and null as well.
    template <class T>
    std::shared_ptr<const T> Resource(std::string_view key) {
        const auto read = [](std::string_view bytes, const std::string& name) {
            return std::shared_ptr<const void>(T::Read(bytes, name));
        };
        return std::static_pointer_cast<const T>(LoadResource(PathOf(key), T::Extension, typeid(T), read));
    }
    // All T in a folder of the downloaded content, or else under a label of it.
    template <class T>
    std::vector<std::shared_ptr<const T>> ResourcesIn(std::string_view name) {
        std::vector<std::shared_ptr<const T>> found;
        for (const std::string& path : PathsIn(name, T::Extension)) {
            if (auto asset = Resource<T>(path)) found.push_back(std::move(asset));
        }
        return found;
    }
    // Whether there is a T under the key. Reads nothing.
    template <class T>
    bool Has(std::string_view key) const {
        return HasFile(PathOf(key) + std::string(T::Extension));
    }

    // A file by its path with the extension, for what lies beside an asset.
    std::optional<std::string> ReadFile(const std::string& path) const;
    // The same, but as it ships with the program, whatever was downloaded since.
    std::optional<std::string> ReadShipped(const std::string& path) const;

    // Frees the assets that nobody holds any more.
    void ReleaseUnused();
    // Reads these files anew when they are next asked for.
    void Forget(const std::function<bool(std::string_view file)>& isChanged);

private:
    using Reader = std::shared_ptr<const void> (*)(std::string_view bytes, const std::string& key);
    using Entry = std::pair<std::string, std::type_index>;

    static std::string PathOf(std::string_view key);
    static std::vector<std::string> PathsIn(std::string_view name, std::string_view extension);
    bool HasFile(const std::string& path) const;
    std::shared_ptr<const void> LoadResource(std::string path, std::string_view extension,
                                             std::type_index type, Reader reader);

    std::map<Entry, std::shared_ptr<const void>> _loaded;  // by file; null for what does not exist
};

}  // namespace engine
