#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class LoadingScreen;

/// Blocks input for the length of a scope while everything stays visible, by putting an invisible loading
/// screen in front.
class InputBlock {
public:
    InputBlock();
    ~InputBlock();
    InputBlock(const InputBlock&) = delete;

private:
    Ref<LoadingScreen> screen;  // null if the loading screen was already up
};

}  // namespace quib
