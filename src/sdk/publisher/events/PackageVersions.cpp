/*
 * Reads the list of packages from a text asset with one "id : version" pair on a line, and offers
 * it as JSON, whole or filtered. GetVersions parses the asset and keeps the result for later
 * calls; the other two methods build on it.
 */
#include "sdk/publisher/events/PackageVersions.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "sdk/publisher/events/SnakeCase.h"

namespace Ambercrest {
namespace {

constexpr const char* VersionsPath = "Packages/Versions";
constexpr std::string_view Separator = " : ";

struct State : Tracked {
    std::vector<PackageVersions::Package> Versions;
};

}  // namespace

std::vector<PackageVersions::Package> PackageVersions::GetVersions() {
    std::vector<Package>& versions = Engine::Resident<State>().Versions;
    // An empty result is not remembered: after a missing file, or one without any pairs, the next
    // call reads again.
    if (!versions.empty()) return versions;
    const std::string text = Engine::Assets().ReadFile(VersionsPath + std::string(".txt")).value_or("");
    if (text.empty()) {
        Console::Error("Can not locate Versions.txt (" + std::string(VersionsPath) + ")");
        return {};
    }
    for (size_t start = 0; start < text.size();) {
        // The last line may lack a line break; it then ends with the text.
        const size_t end = std::min(text.find('\n', start), text.size());
        const std::string_view line = std::string_view(text).substr(start, end - start);
        const size_t separator = line.find(Separator);
        // Lines without the separator are skipped. The first separator counts, so "a : 1 : 2"
        // gives the version "1 : 2".
        if (separator != std::string_view::npos) {
            versions.push_back({std::string(line.substr(0, separator)),
                                std::string(line.substr(separator + Separator.size()))});
        }
        start = end + 1;
    }
    return versions;
}

Json PackageVersions::GetVersionsDictionary(const std::vector<std::string_view>& filters) {
    Json versions{Json::Object()};
    for (const Package& package : GetVersions()) {
        // Compares beginnings only, so "com.ambercrest" also lets "com.ambercrest.ads" through.
        const auto begins = [&](std::string_view filter) { return package.Id.starts_with(filter); };
        if (filters.empty() || std::ranges::any_of(filters, begins)) versions[package.Id] = package.Version;
    }
    return versions;
}

Json PackageVersions::OfLibrary() {
    const Json packages = GetVersionsDictionary({"com.ambercrest", "com.tidewick.store"});
    Json versions{Json::Object()};
    for (const auto& [id, version] : packages.Members())
        versions[ToSnakeCase(id)] = version;
    return versions;
}

}  // namespace Ambercrest
