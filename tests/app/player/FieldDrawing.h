#pragma once

#include <string>

namespace quib {

class Battleground;

/// The field as text, with hitpoints and plans beside it, to see how a level plays.
std::string DrawField(const Battleground& battle);

}  // namespace quib
