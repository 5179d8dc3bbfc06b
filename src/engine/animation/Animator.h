#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <vector>

#include "engine/animation/ClipState.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace engine {

class AnimatedField;
class AnimatedSprite;

/// Plays clips on its object and what is below it. There are no transitions and no blending: the caller says
/// which clip shows.
///
///     animator.StateOf(*walk).Play(true);
///
/// Each frame, after the routines, each animator advances its clips and announces that it is about to show
/// them, which is the moment to replace a clip that is over. After that, all of them show their clips and
/// call the events that were passed. None of this needs a window.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    /// Created by the first call. Lives until Forget().
    ClipState& StateOf(const SpriteClip& clip);
    /// Plays this clip and stops all others.
    ClipState& Play(const SpriteClip& clip, bool loops = false, float speed = 1);
    /// Stops and drops all clips. Fields stay as the clips have left them.
    void Forget();

    /// Restores all fields that a clip has ever changed.
    void ResetFields();

    Multicast<> OnBeforeShowing;

    /// The current time, by the clock of its clips.
    double Now() const;

    void SetIgnoresTimeScale(bool value);

    /// If set, clips that play automatically resume where they were when the object was last active.
    bool keepsState = false;

protected:
    void OnEnabled() override;

private:
    friend class Animators;

    struct KnownField {
        std::unique_ptr<AnimatedField> field;
        bool isMoved = false;   // by a clip that shows now
        bool wasMoved = false;  // by a clip that showed in the last frame
    };

    void StartClock();
    void Advance();
    void Show();
    void SetFields(const ClipState& state);
    void Bind(ClipState& state);
    int FindField(const SpriteClip& clip, const FieldCurve& curve);
    void NotifyComponents() const;

    std::vector<std::unique_ptr<ClipState>> states;
    std::vector<std::unique_ptr<ClipState>> forgotten;  // may still be in use: freed in the next frame
    std::vector<KnownField> fields;
    std::unique_ptr<AnimatedSprite> sprite;
    bool ignoresTimeScale = false;
    bool isListed = false;

    BOOST_DESCRIBE_CLASS(Animator, (Component), (keepsState), (), (ignoresTimeScale))
};

}  // namespace engine
