#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class LoadingScreen;

/// While it lives, the player sees everything but can press nothing: the loading screen lies in front of all,
/// invisibly.
class InputBlock {
public:
    InputBlock();
    ~InputBlock();
    InputBlock(const InputBlock&) = delete;

private:
    Ref<LoadingScreen> screen;  // none if it was needed already
};

}  // namespace quib
