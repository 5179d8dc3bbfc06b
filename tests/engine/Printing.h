/*
 * Writes vectors as numbers in parentheses, and objects, components and references as the path of
 * their object, or as "none" when empty.
 */
#pragma once

#include <gtest/gtest.h>

#include <glm/vec2.hpp>
#include <ostream>

#include "engine/objects/Object.h"

// How failed tests print values. GoogleTest finds these functions through the type's namespace.

namespace glm {

template <length_t count, class T, qualifier precision>
void PrintTo(const vec<count, T, precision>& vector, std::ostream* out) {
    // The plus turns elements of character size into integers, so bytes appear as numbers and not
    // as letters.
    for (length_t i = 0; i < count; ++i)
        *out << (i == 0 ? "(" : ", ") << +vector[i];
    *out << ")";
}

}  // namespace glm

namespace engine {

// The constraint leaves pointers to other types to GoogleTest.
template <class T>
    requires std::is_base_of_v<Object, T> || std::is_base_of_v<Component, T>
void PrintTo(T* thing, std::ostream* out) {
    if constexpr (std::is_base_of_v<Component, T>)
        *out << (thing ? thing->Owner().Path() : "none");
    else
        *out << (thing ? thing->Path() : "none");
}

template <class T>
void PrintTo(const Ref<T>& reference, std::ostream* out) {
    *out << testing::PrintToString(reference.Get());
}

}  // namespace engine
