#pragma once

#include "core/collections/OrderedTable.h"
#include "core/collections/Pooled.h"

namespace quib {

template <class T>
class OrderedSet : public OrderedTable<T, T> {
public:
    /// Returns false if it was there already.
    bool insert(const T& item) {
        if (this->contains(item)) return false;
        this->Add(item);
        return true;
    }
};

/// A set for the length of a scope. Iterates in insertion order.
///
///     PooledHashSet<Cell*> seen;
///     if (!seen.insert(cell)) continue;
template <class T>
using PooledHashSet = Pooled<OrderedSet<T>>;

}  // namespace quib
