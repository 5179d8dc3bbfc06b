#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Lets the animator beside it resume its clip where it was when the object was last active.
class AnimatorKeepState : public Component {
protected:
    void OnCreated() override;

private:
    BOOST_DESCRIBE_CLASS(AnimatorKeepState, (Component), (), (), ())
};

}  // namespace quib
