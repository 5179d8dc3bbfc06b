#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/AnimationTriggers.h"

namespace engine {

class Animator;
class SpriteClip;

/// What an object plays by itself: a clip whenever it becomes active, and others when somebody sets their
/// trigger. Buttons and avatars move like this.
///
///     {"class": "TriggeredClips", "start": "ui/calm.json", "clips": [
///         {"trigger": "pressed", "clip": "ui/sink.json"},
///         {"trigger": "performed", "clip": "ui/flash.json", "playsToEnd": true}]}
///
/// Its clips play on the animator of the same object. A clip that is over stays at its last frame until the
/// next trigger. If the animator keeps its state, an object that becomes active again goes on where it was.
class TriggeredClips : public Component, public AnimationTriggers {
public:
    /// Plays that clip in this frame, or as soon as one that plays to its end is over. Triggers wait for each
    /// other.
    void SetTrigger(std::string_view name) override;
    /// Takes it back if it still waits.
    void ResetTrigger(std::string_view name) override;
    /// A trigger that holds: without it the first clip plays again.
    void SetFlag(std::string_view name, bool value);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    struct Entry {
        std::string trigger;
        Ref<SpriteClip> clip;
        bool playsToEnd = false;
        BOOST_DESCRIBE_CLASS(Entry, (), (trigger, clip, playsToEnd), (), ())
    };

    void PlayStart();
    void PlayNext();

    Ref<SpriteClip> start;
    std::vector<Entry> clips;
    Ref<Animator> animator;
    std::vector<std::string> waiting;  // triggers, in the order in which they were set
    const Entry* playing = nullptr;    // none: the first clip
    bool hasStarted = false;

    BOOST_DESCRIBE_CLASS(TriggeredClips, (Component), (), (), (start, clips))
};

}  // namespace engine
