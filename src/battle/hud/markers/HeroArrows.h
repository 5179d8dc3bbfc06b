#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Turns the arrows of a sign to where the heroes will be. There is one for each hero, and it is shown if his
/// bit is set.
void PointAtHeroes(const std::vector<Ref<Object>>& arrows, unsigned heroes, const CellElement& from);

}  // namespace quib
