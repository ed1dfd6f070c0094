#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// The name of a class without its namespace, as the log shows it.
std::string TypeName(const std::type_info& type);

template <class T>
std::string TypeName(const T& object) {
    return TypeName(typeid(object));
}

}  // namespace engine
