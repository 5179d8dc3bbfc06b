#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioListener.h"

namespace quib {

/// Moves the audio listener to the target.
class FollowListener : public Component {
public:
    static constexpr int order = -40;

    /// May be null.
    static FollowListener* Main();

    /// The listener on the same object. Nothing is audible while it is disabled.
    AudioListener* Listener() const { return Get<AudioListener>(); }

    Ref<Object> target;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(FollowListener, (Component), (target), (), ())
};

}  // namespace quib
