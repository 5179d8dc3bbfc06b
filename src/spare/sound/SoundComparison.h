#pragma once

#include "presentation/audio/SoundDef.h"

/// For tools that edit sounds.
namespace quib {

/// Whether both have the same settings. Ignores what they have played so far.
bool Equals(const SoundDef& one, const SoundDef& other);

/// Whether the clip plays just as it was recorded: all numbers have their defaults.
bool Unchanged(const SoundItem& item);

}  // namespace quib
