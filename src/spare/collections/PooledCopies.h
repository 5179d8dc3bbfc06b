#pragma once

#include "core/collections/PooledDictionary.h"
#include "spare/collections/PooledHashSet.h"

namespace quib {

/// Converts a sequence of pairs. If a key occurs several times, the last one wins.
template <class Sequence>
auto ToPooledDictionary(const Sequence& pairs) {
    using Pair = std::remove_cvref_t<decltype(*std::begin(pairs))>;
    PooledDictionary<std::remove_cv_t<typename Pair::first_type>, typename Pair::second_type> dictionary;
    for (const auto& [key, value] : pairs)
        dictionary[key] = value;
    return dictionary;
}

template <class Sequence>
auto ToPooledHashSet(const Sequence& sequence) {
    PooledHashSet<std::remove_cvref_t<decltype(*std::begin(sequence))>> set;
    for (const auto& item : sequence)
        set.insert(item);
    return set;
}

}  // namespace quib
