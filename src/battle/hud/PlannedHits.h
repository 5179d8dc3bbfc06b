#pragma once

namespace quib {

class CellElement;

/// What the attacks that the heroes plan now would take of somebody's hitpoints, or of his shield if he has
/// one: all that are left if he would die. 0 if nobody hits him.
int PlannedDamage(CellElement& target);

/// What will be left less of the heroes' blanket when it is their turn again.
int PlannedHarm();

/// How bright that is now, from 0 to 1.
float Blinking();

}  // namespace quib
