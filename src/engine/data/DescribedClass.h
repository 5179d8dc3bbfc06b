#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/data/Field.h"

namespace engine {

/// A class that files can name, where something of its base is wanted: {"class": "Material", ...}.
struct DescribedClass : Description {
    std::string name;
    const std::type_info* type = nullptr;
    void* (*create)() = nullptr;  // a pointer to the base; none if the class is abstract
};

/// None if there is no such class with this base.
const DescribedClass* FindClass(const std::type_info& base, std::string_view name);
/// The class of a living thing. Throws if it was never registered with this base.
const DescribedClass& ClassOf(const std::type_info& base, const std::type_info& type);

/// For the REGISTER_... lines.
bool AddClass(const std::type_info& base, DescribedClass added);

}  // namespace engine
