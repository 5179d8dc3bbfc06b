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

/// Plays a start clip whenever the object becomes active, and other clips when their triggers are set. Used
/// for buttons and avatars.
///
///     {"class": "TriggeredClips", "start": "ui/calm.json", "clips": [
///         {"trigger": "pressed", "clip": "ui/sink.json"},
///         {"trigger": "performed", "clip": "ui/flash.json", "playsToEnd": true}]}
///
/// The clips play on the animator of the same object. A finished clip stays at its last frame until the next
/// trigger. If the animator keeps its state, reactivating the object resumes where it was.
class TriggeredClips : public Component, public AnimationTriggers {
public:
    /// Plays the trigger's clip in this frame, or once the current one is over if that plays to its end.
    /// Triggers are queued.
    void SetTrigger(std::string_view name) override;
    /// Removes the trigger if it is still queued.
    void ResetTrigger(std::string_view name) override;
    /// A trigger with a duration: once it is cleared, the start clip plays again.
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
    std::vector<std::string> waiting;  // queued triggers, in order
    const Entry* playing = nullptr;    // null: the start clip
    bool hasStarted = false;

    BOOST_DESCRIBE_CLASS(TriggeredClips, (Component), (), (), (start, clips))
};

}  // namespace engine
