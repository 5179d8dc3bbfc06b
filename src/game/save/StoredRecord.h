#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/data/Record.h"

/// Only for .cpp files.
namespace quib {

/// Reads a record of the player from stored text. Never fails: fields that can't be read keep their defaults,
/// and the whole text is then saved separately, for a newer version or a person to look at.
ReadResult ReadStored(RecordField record, const std::string& text, const std::string& name);

}  // namespace quib
