#pragma once

#include <type_traits>
#include <vector>

#include "core/collections/Pooled.h"

namespace quib {

/// A std::vector for the length of a scope:
///
///     PooledList<Cell*> open;
///     for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements()))
///         if (element) element->React();
template <class T>
using PooledList = Pooled<std::vector<T>>;

/// Copies the current items of the sequence, in their order.
template <class Sequence>
auto ToPooledList(Sequence&& sequence) {
    PooledList<std::remove_cvref_t<decltype(*std::begin(sequence))>> list;
    for (auto&& item : sequence)
        list.push_back(std::forward<decltype(item)>(item));
    return list;
}

/// For loops whose body may change the sequence.
template <class Sequence>
auto EnumeratePooledCopy(Sequence&& sequence) {
    return ToPooledList(std::forward<Sequence>(sequence));
}

}  // namespace quib
