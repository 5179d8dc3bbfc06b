#pragma once

#include <algorithm>
#include <vector>

#include "core/Engine.h"

namespace quib {

enum class ArraySize { AtLeast, Exact };

/// A pool of arrays, for code that needs them beyond a scope; otherwise PooledList is simpler. The arrays are
/// vectors whose length doesn't change.
template <class T>
class ArrayPool {
public:
    /// Returns the shortest array that is long enough. A new one is twice the requested length, unless the
    /// size has to be exact.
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
    static inline std::vector<std::vector<T>> arrays;  // sorted by length
};

}  // namespace quib
