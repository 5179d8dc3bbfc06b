#pragma once

#include <glm/vec3.hpp>

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/view/AnimationPair.h"
#include "battle/grid/view/Orientable.h"
#include "engine/data/LoadsAhead.h"
#include "engine/log/Log.h"
#include "engine/routines/Routine.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

/// Shows what an element does, in the direction it faces:
///
///     Animation()->PlayAnimation(AnimationType::Move, true);
///     co_await AwaitIfAny(Animation()->PlayAnimationAndWait(AnimationType::Attack));
///
/// If it turns meanwhile, the clip continues in the new direction.
class AnimationModule : public ElementModule, public IShowsElement, public LoadsAhead {
public:
    void RegisterIn(ElementModules& modules) override {
        if (!modules.animation) modules.look = modules.animation = this;
    }

    /// Plays the pair's clip for the current direction. Its effect is shown even if there is no clip.
    void PlayAnimation(AnimationType type, bool loop = false, float speed = 1) override;
    void PlayAnimation(const AnimationPair& pair, bool loop = false, float speed = 1) override;
    /// Plays this clip whatever the direction.
    void PlayAnimation(Ref<SpriteClip> clip, bool loop = false, float speed = 1);

    // The same, returning a routine that waits for the end of the clip. Empty if there is no wait.

    Routine PlayAnimationAndWait(AnimationType type, bool loop = false, float speed = 1);
    Routine PlayAnimationAndWait(const AnimationPair& pair, bool loop = false, float speed = 1);
    Routine PlayAnimationAndWait(Ref<SpriteClip> clip, bool loop = false, float speed = 1);

    /// Stops the animation only if it was the last one played.
    void StopAnimation(AnimationType type);
    void StopAnimation(const AnimationPair& pair);
    void StopAnimation(Ref<SpriteClip> clip);

    /// Keeps the current picture until something else is played.
    void Freeze();

    /// Sets the idle animation.
    void ChangeIdle(AnimationType type);
    void ChangeIdle(const AnimationPair& pair);
    void ResetIdle() { ChangeIdle(AnimationType::Idle); }

    /// Whether nothing but the idle clip is playing.
    bool IsIdle() const { return player && player->IsPlaying(ClipOf(currentIdle)); }

    /// The scale of the visual root while it isn't mirrored and no clip changes it.
    glm::vec3 BaseScale() const { return baseScale; }
    void UpdateBaseScale(glm::vec3 scale);
    /// Scales it relative to its original size.
    void Enlarge(float factor) { UpdateBaseScale(OwnScale() * factor); }

    /// Has to be called before its object is deactivated.
    void OnWillDisable();

    /// The picture while it does nothing, or null.
    const Sprite* IdleSprite() const;
    /// Measures that picture early, since the camera and the signs above the element need it at once.
    void LoadAhead() const override;

    /// Runs automatically if there is a visual root. Otherwise the first child becomes the visual root.
    void Initialize();
    bool IsInitialized() const { return isInitialized; }

    /// 1 if it faces right on the screen, -1 if left.
    static float FlipScale(glm::ivec2 direction) { return direction.x == 1 || direction.y == 1 ? 1 : -1; }
    /// Picks the side that is visible in this direction: the front (`down`) or the back (`up`).
    template <class T>
    static T Choose(glm::ivec2 direction, const T& down, const T& up) {
        if (direction == glm::ivec2(1, 0) || direction == glm::ivec2(0, -1)) return down;
        if (direction == glm::ivec2(-1, 0) || direction == glm::ivec2(0, 1)) return up;
        LogError("Choose: Not a cardinal direction ({0}, {1})", direction.x, direction.y);
        return {};
    }

    Ref<Object> visualRoot;  // the part that is mirrored
    bool flipRoot = true;    // whether to turn with the element
    AnimationSet animations;

protected:
    void OnModuleEnable() override;

private:
    bool CanPlay() const;
    Orientable* Turns() const;  // null if it always looks the same way
    glm::ivec2 Direction() const;
    Ref<SpriteClip> ClipOf(const AnimationPair& pair) const {
        return Choose(Direction(), pair.down, pair.up);
    }
    /// The clip that has to be played now, or null.
    Ref<SpriteClip> Begin(const AnimationPair& pair, bool loop, float speed);
    void Forget();
    void ShowEffect(const AnimationPair& pair);
    /// False if it isn't an effect.
    bool Instantiate(Object& effect);
    void ShowIdle();
    glm::vec3 OwnScale();
    void Mirror();
    void Face();
    void DirectionChanged(MovingElement&, glm::ivec2);

    bool isInitialized = false;
    bool isPreviewed = false;  // faces the player until it turns
    Ref<SpriteAnimationPlayer> player;
    AnimationPair currentIdle;
    AnimationPair currentAnimation;
    Ref<SpriteClip> currentClip;  // the one playing from currentAnimation
    bool currentLoop = false;
    float currentSpeed = 1;
    glm::vec3 ownScale{0}, baseScale{0};  // 0: not set yet

    BOOST_DESCRIBE_CLASS(AnimationModule, (ElementModule), (visualRoot, flipRoot, animations), (), ())
};

}  // namespace quib
