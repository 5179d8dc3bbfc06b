#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class AudioSnapshot;
}

namespace quib {

class SoundDef;
class SpecialEffect;

/// Calls for the events of clips. Attach it to the animated object:
///
///     "events": [{"frame": 4, "call": "TriggerEffect", "asset": "effects/shake-heavy.json"}]
class AnimationEvents : public Component {
public:
    void TriggerEffect(SpecialEffect* effect);
    virtual void TriggerSound(SoundDef* sound);
    void StopSound(SoundDef* sound);
    /// Stays active until ResetSnapshot.
    void TriggerSnapshot(AudioSnapshot* snapshot);
    void ResetSnapshot();
    /// Destroys the object above this one.
    void DestroyParentObject();
    /// Begins to type the line of the speech bubble here or below.
    void DialogInComicReady();

private:
    BOOST_DESCRIBE_CLASS(AnimationEvents, (Component), (), (), ())
};

}  // namespace quib
