#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// The packages that the game was built of, as its list "Packages/Versions" names them.
class PackageVersions {
public:
    struct Package {
        std::string Id;
        std::string Version;
    };
    static std::vector<Package> GetVersions();
    // The versions by package, of those whose names begin with one of the filters; without filters of all.
    static Json GetVersionsDictionary(const std::vector<std::string_view>& filters = {});
    // What the library reports of itself.
    static Json OfLibrary();
};

}  // namespace Ambercrest
