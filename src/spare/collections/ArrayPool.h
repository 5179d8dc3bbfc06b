#pragma once

#include <algorithm>
#include <vector>

#include "core/Engine.h"

namespace quib {

enum class ArraySize { AtLeast, Exact };

/// Arrays that are used again, for code that needs them longer than a scope; otherwise PooledList is simpler.
/// They come as vectors of a fixed length.
template <class T>
class ArrayPool {
public:
    /// The shortest one that is long enough. A new one is twice as long as asked for, unless its exact size
    /// matters.
    static std::vector<T> Get(size_t length, ArraySize size = ArraySize::AtLeast) {
        auto fitting =
            std::ranges::lower_bound(arrays, length, {}, [](const auto& array) { return array.size(); });
        if (fitting == arrays.end()) return std::vector<T>(size == ArraySize::Exact ? length : 2 * length);
        std::vector<T> array = std::move(*fitting);
        arrays.erase(fitting);
        return array;
    }

    static void Return(std::vector<T> array, bool clear = false) {
        if (clear) std::ranges::fill(array, T());
        auto place = std::ranges::upper_bound(arrays, array.size(), {},
                                              [](const auto& other) { return other.size(); });
        arrays.insert(place, std::move(array));
    }

    static void Clear() { arrays.clear(); }

private:
    static inline std::vector<std::vector<T>> arrays;  // the shortest first
};

}  // namespace quib
