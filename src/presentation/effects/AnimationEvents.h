#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class AudioSnapshot;
}

namespace quib {

class SoundDef;
class SpecialEffect;

/// What clips can set off at one of their frames, when this stands on the animated object:
///
///     "events": [{"frame": 4, "call": "TriggerEffect", "asset": "effects/shake-heavy.json"}]
class AnimationEvents : public Component {
public:
    void TriggerEffect(SpecialEffect* effect);
    virtual void TriggerSound(SoundDef* sound);
    void StopSound(SoundDef* sound);
    /// The mixer stays so until ResetSnapshot.
    void TriggerSnapshot(AudioSnapshot* snapshot);
    void ResetSnapshot();
    /// Destroys the object above this one.
    void DestroyParentObject();

private:
    BOOST_DESCRIBE_CLASS(AnimationEvents, (Component), (), (), ())
};

}  // namespace quib
