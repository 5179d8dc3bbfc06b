#pragma once

#include <string>

namespace quib {

class Battleground;

/// The field as it is now, in letters, with hitpoints and plans beside it. For who looks how a level plays.
std::string DrawField(const Battleground& battle);

}  // namespace quib
