#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// The pointers of a sign above a head, one for each hero. Shows those of the heroes whose bits are set, in
/// their order, turned to where they will be.
void PointAtHeroes(const std::vector<Ref<Object>>& arrows, unsigned heroes, const CellElement& from);

}  // namespace quib
