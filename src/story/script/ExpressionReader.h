#pragma once

#include "story/script/Expression.h"

namespace quib {

class LineReader;

/// Reads as much of the line as is an expression:
///
///     $coins >= 3 and not ($met_dog or $name == "Owl")
///
/// There are, the loosest first: or, and, not, == != < <= > >=, + -, * / %. Those of C, || && !, mean the
/// same.
void ReadExpression(LineReader& line, Expression& result);

}  // namespace quib
