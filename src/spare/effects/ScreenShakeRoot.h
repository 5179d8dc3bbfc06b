#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Marks the object of a scene that moves when the screen shakes.
class ScreenShakeRoot : public Component {
    BOOST_DESCRIBE_CLASS(ScreenShakeRoot, (Component), (), (), ())
};

/// Names the root that the UI camera shares, and the effect that shakes it.
class UICameraShakeRoot : public Component {
public:
    Ref<SpecialEffect> effect;
    Ref<ScreenShakeRoot> screenShakeRoot;

private:
    BOOST_DESCRIBE_CLASS(UICameraShakeRoot, (Component), (effect, screenShakeRoot), (), ())
};

}  // namespace quib
