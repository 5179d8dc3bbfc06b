#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace quib {

/// Whether a speech bubble at the top of the screen hides less of these subjects than one at the bottom. The
/// most important subject comes first. In coordinates of the drawing, with y pointing down.
bool IsBubbleBetterAtTop(const std::vector<Rect>& subjects, float roomHeight);

}  // namespace quib
