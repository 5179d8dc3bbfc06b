#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioListener.h"

namespace quib {

/// Takes the player's ears to where the game plays.
class FollowListener : public Component {
public:
    static constexpr int order = -40;

    /// Or none.
    static FollowListener* Main();

    /// The one on the same object. Nothing is heard while it is disabled.
    AudioListener* Listener() const { return Get<AudioListener>(); }

    Ref<Object> target;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(FollowListener, (Component), (target), (), ())
};

}  // namespace quib
