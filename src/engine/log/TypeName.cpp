/*
 * Demangles a type's name and keeps what follows the last colon; without one, npos + 1 is 0 and
 * keeps everything.
 */
#include "engine/log/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>

namespace engine {

std::string TypeName(const std::type_info& type) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    const std::string name = readable ? readable : type.name();
    std::free(readable);
    return name.substr(name.rfind(':') + 1);
}

}  // namespace engine
