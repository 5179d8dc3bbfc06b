#pragma once

#include "core/collections/OrderedTable.h"
#include "core/collections/Pooled.h"

namespace quib {

template <class Key, class Value>
class OrderedMap : public OrderedTable<Key, std::pair<Key, Value>> {
public:
    /// Adds the entry if it is missing.
    Value& operator[](const Key& key) {
        auto found = this->find(key);
        return found != this->end() ? found->second : this->Add({key, Value()})->second;
    }
};

/// Used like a std::unordered_map, for the length of a scope, but iterates in insertion order:
///
///     PooledDictionary<Cell*, float> costs;
///     costs[start] = 0;
template <class Key, class Value>
using PooledDictionary = Pooled<OrderedMap<Key, Value>>;

}  // namespace quib
