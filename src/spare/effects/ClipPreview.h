#pragma once

#include "core/Engine.h"
#include "engine/animation/Animator.h"

namespace quib {

/// Holds a clip at one moment, for tools that show animations frame by frame. Uses the animator here or
/// below.
class ClipPreview : public Component {
public:
    Ref<SpriteClip> clip;
    bool loop = false;
    float time = 0;  // in seconds

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Ref<Animator> animator;

    BOOST_DESCRIBE_CLASS(ClipPreview, (Component), (clip, loop, time), (), ())
};

}  // namespace quib
