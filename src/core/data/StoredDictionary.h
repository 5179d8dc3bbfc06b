#pragma once

#include "core/Engine.h"
#include "engine/fields/StoredMap.h"

namespace quib {

/// The maps in saved games and in data. They keep their insertion order.
template <class Key, class Value>
using StoredDictionary = StoredMap<Key, Value>;

}  // namespace quib
