#pragma once

#include <glm/vec3.hpp>

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/view/AnimationPair.h"
#include "battle/grid/view/Turning.h"
#include "engine/data/LoadsAhead.h"
#include "engine/log/Log.h"
#include "engine/routines/Routine.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

/// Shows what an element does, in the direction in which it looks:
///
///     Animation()->PlayAnimation(AnimationType::Move, true);
///     co_await AwaitIfAny(Animation()->PlayAnimationAndWait(AnimationType::Attack));
///
/// If it turns meanwhile, the same goes on in the new direction.
class AnimationModule : public ElementModule, public IShowsElement, public LoadsAhead {
public:
    void Introduce(ElementModules& modules) override {
        if (!modules.animation) modules.look = modules.animation = this;
    }

    /// Plays the pair's clip for the direction; the effect appears even without one.
    void PlayAnimation(AnimationType type, bool loop = false, float speed = 1) override;
    void PlayAnimation(const AnimationPair& pair, bool loop = false, float speed = 1) override;
    /// This one, wherever it looks.
    void PlayAnimation(Ref<SpriteClip> clip, bool loop = false, float speed = 1);

    // The same, to be awaited until the clip ends. None if there is nothing to wait for.

    Routine PlayAnimationAndWait(AnimationType type, bool loop = false, float speed = 1);
    Routine PlayAnimationAndWait(const AnimationPair& pair, bool loop = false, float speed = 1);
    Routine PlayAnimationAndWait(Ref<SpriteClip> clip, bool loop = false, float speed = 1);

    /// Only if it is the one that was played last.
    void StopAnimation(AnimationType type);
    void StopAnimation(const AnimationPair& pair);
    void StopAnimation(Ref<SpriteClip> clip);

    /// It stays as it looks now, until something else is played.
    void Freeze();

    /// The animation while it does nothing.
    void ChangeIdle(AnimationType type);
    void ChangeIdle(const AnimationPair& pair);
    void ResetIdle() { ChangeIdle(AnimationType::Idle); }

    /// Only its idle clip plays.
    bool IsIdle() const { return player && player->IsPlaying(ClipOf(currentIdle)); }

    /// The scale of the visual root while it isn't mirrored.
    void UpdateBaseScale(glm::vec3 scale);
    /// So many times as large as it came.
    void Enlarge(float factor) { UpdateBaseScale(OwnScale() * factor); }

    /// Before its object is switched off.
    void OnWillDisable();

    /// The picture while it does nothing, or none.
    const Sprite* RestingPicture() const;
    /// Looks at that before the camera and the signs above it ask, which is as soon as it is there.
    void LoadAhead() const override;

    /// Runs by itself if there is a visual root. Otherwise it takes the first child for that.
    void Initialize();
    bool IsInitialized() const { return isInitialized; }

    /// 1 for what looks to the right of the screen, -1 for the left.
    static float FlipScale(glm::ivec2 direction) { return direction.x == 1 || direction.y == 1 ? 1 : -1; }
    /// The side that is seen when it looks there: its front or its back.
    template <class T>
    static T Choose(glm::ivec2 direction, const T& down, const T& up) {
        if (direction == glm::ivec2(1, 0) || direction == glm::ivec2(0, -1)) return down;
        if (direction == glm::ivec2(-1, 0) || direction == glm::ivec2(0, 1)) return up;
        LogError("Choose: Not a cardinal direction ({0}, {1})", direction.x, direction.y);
        return {};
    }

    Ref<Object> visualRoot;  // is mirrored
    bool flipRoot = true;    // turn with the element, if that can turn
    AnimationSet animations;

protected:
    void OnModuleEnable() override;

private:
    bool CanPlay() const;
    Turning* Turns() const;  // none if it always looks the same way
    glm::ivec2 Direction() const;
    Ref<SpriteClip> ClipOf(const AnimationPair& pair) const {
        return Choose(Direction(), pair.down, pair.up);
    }
    /// The clip that it has to play now, or none.
    Ref<SpriteClip> Begin(const AnimationPair& pair, bool loop, float speed);
    void Forget();
    void ShowEffect(const AnimationPair& pair);
    /// False if it is nothing that can be shown.
    bool Instantiate(Object& effect);
    void ShowIdle();
    glm::vec3 OwnScale();
    void Mirror();
    void Face();
    void DirectionChanged(MovingElement&, glm::ivec2);

    bool isInitialized = false;
    Ref<SpriteAnimationPlayer> player;
    AnimationPair currentIdle;
    AnimationPair currentAnimation;
    Ref<SpriteClip> currentClip;  // of that one
    bool currentLoop = false;
    float currentSpeed = 1;
    glm::vec3 ownScale{0}, baseScale{0};  // none yet

    BOOST_DESCRIBE_CLASS(AnimationModule, (ElementModule), (visualRoot, flipRoot, animations), (), ())
};

}  // namespace quib
