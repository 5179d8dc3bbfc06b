#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace quib {

// Physical lengths in pixels of the current screen. Many screens don't report their density: for those the
// caller passes a guess.

float InchesToPixels(float inches, float fallbackDotsPerInch);
float MillimetersToPixels(float millimeters, float fallbackDotsPerInch);

/// The largest rectangle with this aspect ratio (width / height), centered in the container. Empty containers
/// are returned as they are.
Rect AspectFit(const Rect& container, float aspect);

}  // namespace quib
