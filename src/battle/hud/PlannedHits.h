#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

class CellElement;
struct CellMark;

/// The damage that the heroes' planned attacks would do to a target and its shield: everything it has left if
/// it would die. 0 if nobody hits it.
int PlannedDamage(CellElement& target);
/// The part of that damage that the shield takes.
int PlannedShieldDamage(CellElement& target);

/// Whether the target ignores the attack that marked its cell.
bool IsIneffective(CellElement& target, const CellMark& mark);

/// How much the heroes' blanket will have lost when it is their turn again. Negative: it will be mended.
int PlannedHeroDamage();

/// The current opacity of blinking previews, from 0 to 1.
float BlinkOpacity();
/// The same for previews that stay opaque: they glow instead.
Color GlowColor(const Color& color);

}  // namespace quib
