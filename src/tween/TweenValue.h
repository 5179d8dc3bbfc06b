#pragma once

#include <cstring>
#include <type_traits>
#include <typeinfo>

#include "core/Engine.h"

namespace quib {

/// A value of any type that can be tweened: numbers, vectors, colours, rotations.
class TweenValue {
public:
    TweenValue() = default;
    template <class T>
    TweenValue(const T& value) : type(&typeid(T)) {
        static_assert(std::is_trivially_copyable_v<T> && sizeof(T) <= size, "too large for a tween");
        std::memcpy(bytes, &value, sizeof(T));
    }

    template <class T>
    T As() const {
        T value;
        std::memcpy(static_cast<void*>(&value), bytes, sizeof(T));
        return value;
    }
    const std::type_info& Type() const { return *type; }

private:
    static constexpr int size = 16;  // that of a Color

    const std::type_info* type = &typeid(void);
    alignas(8) unsigned char bytes[size] = {};
};

}  // namespace quib
