#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/fields/Field.h"

namespace engine {

/// A class that files can name, where something of its base is wanted: {"class": "Material", ...}. All that
/// have the same base are a family. The functions give and take pointers to that base.
struct DescribedClass : Description {
    std::string name;
    const std::type_info* type = nullptr;
    void* (*create)() = nullptr;           // none if the class is abstract
    void* (*copy)(const void*) = nullptr;  // none if it can't be copied
};

/// None if there is no such class in the family.
const DescribedClass* FindClass(const std::type_info& base, std::string_view name);
/// The classes of this family that can be made, with commas between them.
std::string ClassNamesOf(const std::type_info& base);
/// The class of a living thing. Throws if it was never registered in this family.
const DescribedClass& ClassOf(const std::type_info& base, const std::type_info& type);

/// For the REGISTER_... lines.
bool AddClass(const std::type_info& base, DescribedClass added);

template <class T, class Base>
void* CopyValue(const void* value) {
    return static_cast<Base*>(new T(*static_cast<const T*>(static_cast<const Base*>(value))));
}

}  // namespace engine
