/*
 * Turns a key and a type into one shared object. PathOf brings the key into its plain form,
 * LoadResource looks it up by file and type, and ReadFile fetches the bytes from the tool's
 * folder, the downloaded content or the shipped files, in this order. Failures are remembered as
 * null, so Forget has to be called when a file changes or arrives.
 */
#include "engine/assets/Assets.h"

#include <filesystem>

#include "engine/Engine.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/ToolFolder.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"

namespace engine {
namespace {

// Empty for a path that leads out of the folder: parts of keys come from servers.
std::string BuiltIn(const std::string& path) {
    const std::string& folder = Engine::Settings().ResourcesFolder;
    return folder.empty() || path.find("..") != path.npos ? std::string() : folder + "/" + path;
}

std::string OfTool(const std::string& path) {
    return ToolFolder::Path.empty() ? std::string() : ToolFolder::Path + "/" + path;
}

}  // namespace

std::string Assets::PathOf(std::string_view key) {
    std::string path(key);
    if (path.ends_with(']')) {
        path.pop_back();
        if (const size_t bracket = path.rfind('['); bracket != path.npos) path[bracket] = '/';
        return path;
    }
    const size_t point = path.rfind('.');
    // Only a point in the last part begins an extension: "World/Chip.png" becomes "World/Chip",
    // while "v1.2/Chip" stays as it is.
    if (point != path.npos && path.find('/', point) == path.npos) path.resize(point);
    return path;
}

std::vector<std::string> Assets::PathsIn(std::string_view name, std::string_view extension) {
    std::vector<std::string> paths = Engine::Catalogue().FilesIn(name);
    std::erase_if(paths, [&](const std::string& path) { return !path.ends_with(extension); });
    return paths;
}

// The catalogue has a file once it is listed, even if its pack is not downloaded yet.
bool Assets::HasFile(const std::string& path) const {
    std::error_code error;
    return Engine::Catalogue().Has(path) || std::filesystem::is_regular_file(BuiltIn(path), error) ||
           std::filesystem::is_regular_file(OfTool(path), error);
}

std::optional<std::string> Assets::ReadFile(const std::string& path) const {
    if (!ToolFolder::Path.empty())
        if (auto bytes = engine::ReadFile(OfTool(path))) return bytes;
    if (auto bytes = Engine::Catalogue().Read(path)) return bytes;
    return ReadShipped(path);
}

std::optional<std::string> Assets::ReadShipped(const std::string& path) const {
    return engine::ReadFile(BuiltIn(path));
}

std::shared_ptr<const void> Assets::LoadResource(std::string path, std::string_view extension,
                                                 std::type_index type, Reader reader) {
    const size_t length = path.size();
    const Entry entry(std::move(path.append(extension)), type);
    // A remembered null is returned too, without another search.
    if (const auto found = _loaded.find(entry); found != _loaded.end()) return found->second;

    _loaded.emplace(entry, nullptr);  // ends the loop when an asset refers to itself
    std::shared_ptr<const void> asset;
    if (const auto bytes = ReadFile(entry.first)) {
        // The reader gets the key without the extension, and may load further assets into the map
        // meanwhile.
        guarded("asset " + entry.first, [&] { asset = reader(*bytes, entry.first.substr(0, length)); });
    }
    _loaded.insert_or_assign(entry, asset);
    return asset;
}

// A count of 1 is the map's own share. Remembered nulls count 0, so they go too and are searched
// for again.
void Assets::ReleaseUnused() {
    // An asset may hold others, so what one round frees may free more in the next.
    while (std::erase_if(_loaded, [](const auto& entry) { return entry.second.use_count() <= 1; }) > 0) {
    }
}

void Assets::Forget(const std::function<bool(std::string_view file)>& isChanged) {
    // Those who hold such an asset keep the old one.
    std::erase_if(_loaded, [&](const auto& entry) { return isChanged(entry.first.first); });
}

}  // namespace engine
