#pragma once

#include <vector>

#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace engine {

class Animator;

/// All enabled animators, in the order in which they were enabled.
class Animators : public WorldPart {
public:
    Animators();

    void Add(Animator& animator);

private:
    void PlayClips();

    std::vector<Ref<Animator>> animators;
};

}  // namespace engine
