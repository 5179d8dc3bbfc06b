#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/fields/Field.h"

namespace engine {

/// A class that files can choose where a value of its base class is wanted: {"class": "Material", ...}. All
/// classes with the same base form a family. The functions take and return pointers to that base.
struct DescribedClass : Description {
    std::string name;
    const std::type_info* type = nullptr;
    void* (*create)() = nullptr;           // null if the class is abstract
    void* (*copy)(const void*) = nullptr;  // null if it can't be copied
};

/// Null if the family has no such class.
const DescribedClass* FindClass(const std::type_info& base, std::string_view name);
/// The names of the family's classes that aren't abstract, separated by commas.
std::string ClassNamesOf(const std::type_info& base);
/// The class of an existing object. Throws if it was never registered in this family.
const DescribedClass& ClassOf(const std::type_info& base, const std::type_info& type);

/// For the REGISTER_... lines.
bool AddClass(const std::type_info& base, DescribedClass added);

template <class T, class Base>
void* CopyValue(const void* value) {
    return static_cast<Base*>(new T(*static_cast<const T*>(static_cast<const Base*>(value))));
}

}  // namespace engine
