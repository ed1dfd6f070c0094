#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>

namespace engine {

// Gives the game its content: templates, pictures, sounds, texts. An asset is read and decoded once and
// then shared; asking for it again is a look-up.
//
// An asset type T says how its file is found and read:
//     static constexpr std::string_view Extension;    // with the point
//     static std::shared_ptr<const T> Read(std::string_view bytes, const std::string& key);  // may throw
class Assets {
public:
    // A built-in resource: there before anything is downloaded. Null when there is none; one that can't
    // be read is an error in the console, and null as well.
    template <class T>
    std::shared_ptr<const T> Resource(std::string_view key) {
        const auto read = [](std::string_view bytes, const std::string& name) {
            return std::shared_ptr<const void>(T::Read(bytes, name));
        };
        return std::static_pointer_cast<const T>(LoadResource(key, T::Extension, typeid(T), read));
    }

    // Forgets what nobody holds any more.
    void ReleaseUnused();

private:
    using Reader = std::shared_ptr<const void> (*)(std::string_view bytes, const std::string& key);
    using Entry = std::pair<std::string, std::type_index>;

    std::shared_ptr<const void> LoadResource(std::string_view key, std::string_view extension,
                                             std::type_index type, Reader reader);

    std::map<Entry, std::shared_ptr<const void>> _loaded;
};

}  // namespace engine
