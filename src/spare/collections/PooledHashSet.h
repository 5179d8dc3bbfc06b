#pragma once

#include "core/collections/OrderedTable.h"
#include "core/collections/Pooled.h"

namespace quib {

template <class T>
class OrderedSet : public OrderedTable<T, T> {
public:
    /// Says whether it wasn't there yet.
    bool insert(const T& item) {
        if (this->contains(item)) return false;
        this->Add(item);
        return true;
    }
};

/// A set for the length of a scope, walked in the order in which its items came:
///
///     PooledHashSet<Cell*> seen;
///     if (!seen.insert(cell)) continue;
template <class T>
using PooledHashSet = Pooled<OrderedSet<T>>;

}  // namespace quib
