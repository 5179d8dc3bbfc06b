#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace quib {

// Lengths that fingers and eyes know, on the screen the game runs on. Many screens don't say how fine they
// are: the caller has to bring a guess for them.

float InchesToPixels(float inches, float fallbackDotsPerInch);
float MillimetersToPixels(float millimeters, float fallbackDotsPerInch);

/// The largest rectangle of this shape (width by height) in the middle of the container. One without a size
/// stays as it is.
Rect AspectFit(const Rect& container, float aspect);

}  // namespace quib
