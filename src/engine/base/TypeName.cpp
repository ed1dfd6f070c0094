#include "engine/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string TypeName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> full(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    std::string name = status == 0 ? full.get() : type.name();
    const size_t arguments = name.find('<');
    const size_t scope = name.rfind("::", arguments);
    return scope == std::string::npos ? name : name.substr(scope + 2);
}

}  // namespace engine
