#pragma once

#include "core/Engine.h"
#include "engine/fields/StoredMap.h"

namespace quib {

/// The maps of saved games and of data. They keep the order in which their keys came.
template <class Key, class Value>
using StoredDictionary = StoredMap<Key, Value>;

}  // namespace quib
