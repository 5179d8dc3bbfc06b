#pragma once

#include <string>
#include <string_view>

namespace engine {

class Component;

/// Makes a call as AuthoredCall does. False if the component knows no such call.
bool CallByName(Component& component, std::string_view name, const std::string& with = {});

}  // namespace engine
