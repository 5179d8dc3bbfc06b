#pragma once

#include "battle/grid/Blocking.h"
#include "core/collections/PooledDictionary.h"

namespace quib {

class Cell;

/// Caches what cells block for one element and one kind of attack, so that many lines ask each cell only
/// once. Only valid for the length of a scope.
class BlockingCache : public PooledDictionary<const Cell*, Blocking> {};

}  // namespace quib
