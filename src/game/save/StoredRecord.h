#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/data/Record.h"

/// Include this in a .cpp only.
namespace quib {

/// Reads what a storage has kept of the player's. Whatever the text turns out to be, the game goes on: what
/// can't be read stays at its default, and the whole text is then kept aside, for a newer version of the game
/// or a person to look at.
Understood ReadStored(RecordField record, const std::string& text, const std::string& name);

}  // namespace quib
