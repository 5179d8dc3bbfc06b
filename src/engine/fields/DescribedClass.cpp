/*
 * Keeps the registered classes in one family per base. AddClass fills the families, and the other
 * functions search them in order of registration, by name for files or by type for existing
 * objects.
 */
#include "engine/fields/DescribedClass.h"

#include <algorithm>
#include <deque>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

#include "engine/log/Log.h"
#include "engine/log/TypeName.h"

namespace engine {
namespace {

using Family = std::deque<DescribedClass>;  // a deque, because pointers to its items are kept

Family& FamilyOf(const std::type_info& base) {
    // Being local, the map is created at its first use, whichever file's registration comes first.
    static std::unordered_map<std::type_index, Family> families;  // filled before main() starts
    return families[base];
}

}  // namespace

const DescribedClass* FindClass(const std::type_info& base, std::string_view name) {
    for (const DescribedClass& one : FamilyOf(base))
        if (one.name == name) return &one;
    return nullptr;
}

std::string ClassNamesOf(const std::type_info& base) {
    std::string names;
    for (const DescribedClass& one : FamilyOf(base))
        if (one.create) names += (names.empty() ? "" : ", ") + one.name;
    return names;
}

const DescribedClass& ClassOf(const std::type_info& base, const std::type_info& type) {
    // Compares exact types, so an unregistered class isn't mistaken for its registered parent.
    for (const DescribedClass& one : FamilyOf(base))
        if (*one.type == type) return one;
    throw std::logic_error(TypeName(type) + " was never registered");
}

bool AddClass(const std::type_info& base, DescribedClass added) {
    bool isNew = Check(!FindClass(base, added.name), "there are two classes called {0}", added.name);
    // A second class of the same name is added, too: ClassOf finds it, but FindClass returns the
    // first.
    FamilyOf(base).push_back(std::move(added));
    return isNew;
}

}  // namespace engine
