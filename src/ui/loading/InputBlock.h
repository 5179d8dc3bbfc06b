#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class LoadingScreen;

/// As long as it lives the player sees everything and can press nothing: the loading screen lies in front of
/// all, and can't be seen.
class InputBlock {
public:
    InputBlock();
    ~InputBlock();
    InputBlock(const InputBlock&) = delete;

private:
    Ref<LoadingScreen> screen;  // none if it was needed already
};

}  // namespace quib
