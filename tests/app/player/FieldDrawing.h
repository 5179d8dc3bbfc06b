#pragma once

#include <string>

namespace quib {

class Battleground;

/// The field as it is now, in letters, with hitpoints and plans beside it, to see how a level plays.
std::string DrawField(const Battleground& battle);

}  // namespace quib
