#pragma once

#include <string>
#include <typeinfo>

namespace engine {

/// "Lamp", for messages.
std::string TypeName(const std::type_info& type);

}  // namespace engine
