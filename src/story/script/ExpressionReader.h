#pragma once

#include "story/script/Expression.h"

namespace quib {

class LineReader;

/// Parses an expression at the reader's position:
///
///     $coins >= 3 and not ($met_dog or $name == "Owl")
///
/// The operators, from loosest to tightest: or, and, not, == != < <= > >=, + -, * / %. C's ||, && and ! work
/// too.
void ReadExpression(LineReader& line, Expression& result);

}  // namespace quib
