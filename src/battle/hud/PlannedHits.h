#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

class CellElement;

/// What the attacks that the heroes plan now would take of a target's hitpoints and of its shield: all that
/// are left if he would die. 0 if nobody hits him.
int PlannedDamage(CellElement& target);
/// The part of it that the target's shield takes.
int PlannedHeld(CellElement& target);

/// How much the heroes' blanket will have lost when it is their turn again. Below 0: it will be mended.
int PlannedHarm();

/// How bright that is now, from 0 to 1.
float Blinking();
/// The same for what stays opaque: it glows.
Color Glowing(const Color& color);

}  // namespace quib
