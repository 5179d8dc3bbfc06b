#pragma once

#include <random>

#include "story/script/DialogueRunner.h"

namespace quib {

/// Plays every node of a script with random variables, answers and interruptions.
void PlayRandomly(std::shared_ptr<const Script> script, std::mt19937& random);

}  // namespace quib
