/*
 * Chooses clips for an element by the direction it faces and hands them to a
 * SpriteAnimationPlayer, while mirroring the visual root. Initialize() has to come first, as it
 * sets up the player, the idle pair and the scale. Pairs go through Begin(), which remembers the
 * pair, clip, loop and speed, so that DirectionChanged() can swap the clip for that of the other
 * side. Clips given directly have no other side, so they clear that memory. The idle animation is
 * kept apart from it and is chosen anew with each turn.
 */
#include "battle/grid/modules/AnimationModule.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "engine/data/Describe.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/flow/GameManager.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(AnimationModule)

AnimationPair AnimationSet::PairFor(AnimationType type) const {
    switch (type) {
        case AnimationType::None: return {};
        case AnimationType::Idle: return idle;
        case AnimationType::MoveIdle: return moveIdle;
        case AnimationType::AttackIdle: return attackIdle;
        case AnimationType::Move: return move;
        case AnimationType::Hit: return hit;
        case AnimationType::Attack: return attack;
        case AnimationType::Death: return death;
        case AnimationType::Spawn: return spawn;
        case AnimationType::DeathIdle: return deathIdle;
        case AnimationType::TeleportIn: return teleportIn;
    }
    return {};
}

const Sprite* AnimationModule::IdleSprite() const {
    // The front is preferred, whatever the current direction, so the result doesn't change when
    // the element turns.
    const Ref<SpriteClip> resting = animations.idle.down ? animations.idle.down : animations.idle.up;
    if (const Sprite* first = resting ? resting->SpriteAt(0) : nullptr) return first;
    const auto* shown = visualRoot ? visualRoot->GetInChildren<SpriteRenderer>(Include::All) : nullptr;
    return shown ? shown->sprite.Get() : nullptr;  // a thing without animation
}

void AnimationModule::LoadAhead() const {
    if (const Sprite* picture = IdleSprite()) picture->PrepareHitTest();
}

void AnimationModule::OnModuleEnable() {
    const GameManager* game = GameManager::Instance();
    isPreviewed = game && game->InDialogPreview();
    if (Orientable* turning = Turns())
        WhileEnabled(turning->OnDirectionChanged, &AnimationModule::DirectionChanged);
    // Enabled again, it only has to catch up with the direction. Without a visual root it waits
    // for someone to call Initialize().
    if (isInitialized)
        Face();
    else if (visualRoot)
        Initialize();
}

void AnimationModule::Initialize() {
    // Further calls do nothing, so calling it by hand is harmless after it ran automatically.
    if (std::exchange(isInitialized, true)) return;
    if (!visualRoot && !Owner().Children().empty()) visualRoot = Owner().Children().front().Get();
    // A scale that was set before by UpdateBaseScale() is kept.
    if (visualRoot && baseScale == glm::vec3(0)) baseScale = OwnScale();
    player = Get<SpriteAnimationPlayer>();
    if (!player) player = &Owner().Add<SpriteAnimationPlayer>();
    currentIdle = animations.idle;
    LoadAhead();
    // Has to be last, since it uses the scale, the player and the idle pair.
    Face();
}

/// The module may be enabled before its element, which then has no direction yet.
void AnimationModule::Face() {
    if (Direction() == glm::ivec2(0)) return;
    Mirror();
    ShowIdle();
}

bool AnimationModule::CanPlay() const {
    return Check(isInitialized,
                 "AnimationModule on '{0}': Module not initialized (Visual Root not assigned?)",
                 Owner().Name());
}

Orientable* AnimationModule::Turns() const {
    // Without flipRoot even an element that can turn counts as one that doesn't, so its turns
    // aren't followed either.
    return flipRoot ? dynamic_cast<Orientable*>(Element()) : nullptr;
}

/// An element that never turns is shown as it was drawn.
glm::ivec2 AnimationModule::Direction() const {
    if (const Orientable* turning = Turns()) return isPreviewed ? GridTraversal::Down : turning->Direction();
    const glm::ivec2 fixed = flipRoot ? Element()->EffectDirection() : glm::ivec2(0);
    // (1, 0) means the front, not mirrored: Choose() picks `down` and FlipScale() gives 1.
    return fixed != glm::ivec2(0) ? fixed : glm::ivec2(1, 0);
}

/// A hit interrupts a walk or any other loop, which then continues.
void AnimationModule::PlayAnimation(AnimationType type, bool loop, float speed) {
    const AnimationPair pair = animations.PairFor(type);
    const bool isInterruption = type == AnimationType::Hit && pair.IsSet() && currentLoop &&
                                currentAnimation.IsSet() && currentClip &&
                                player->IsPlaying(currentClip, true);
    if (!isInterruption) return PlayAnimation(pair, loop, speed);
    // Goes around Begin(), so that the remembered pair, clip and speed remain those of the loop,
    // which is queued behind the hit.
    ShowEffect(pair);
    player->Play(ClipOf(pair), loop, speed);
    player->Queue(currentClip, true, currentSpeed);
}

void AnimationModule::PlayAnimation(const AnimationPair& pair, bool loop, float speed) {
    if (const auto clip = Begin(pair, loop, speed)) player->Play(clip, loop, speed);
}

void AnimationModule::PlayAnimation(Ref<SpriteClip> clip, bool loop, float speed) {
    if (!CanPlay()) return;
    // Otherwise the next turn could replace this clip with one from the pair played before.
    Forget();
    player->Play(clip, loop, speed);
}

Routine AnimationModule::PlayAnimationAndWait(AnimationType type, bool loop, float speed) {
    return PlayAnimationAndWait(animations.PairFor(type), loop, speed);
}

Routine AnimationModule::PlayAnimationAndWait(const AnimationPair& pair, bool loop, float speed) {
    const auto clip = Begin(pair, loop, speed);
    return clip ? player->PlayCoroutine(clip, loop, speed) : Routine();
}

Routine AnimationModule::PlayAnimationAndWait(Ref<SpriteClip> clip, bool loop, float speed) {
    if (!CanPlay()) return {};
    Forget();
    return player->PlayCoroutine(clip, loop, speed);
}

Ref<SpriteClip> AnimationModule::Begin(const AnimationPair& pair, bool loop, float speed) {
    if (!CanPlay()) return {};
    // Comes before the check for a clip, since a pair may consist of nothing but an effect or a
    // sound.
    ShowEffect(pair);
    if (!pair.IsSet()) return {};
    currentAnimation = pair;
    currentLoop = loop;
    currentSpeed = speed;
    // Null if the pair has no clip for the side that is shown; the callers then play nothing, and
    // what was playing goes on.
    return currentClip = ClipOf(pair);
}

// Loop and speed can stay, as they only count together with a clip and Begin() sets them all.
void AnimationModule::Forget() {
    currentAnimation = {};
    currentClip = {};
}

void AnimationModule::StopAnimation(AnimationType type) {
    if (const AnimationPair pair = animations.PairFor(type); pair.IsSet()) StopAnimation(pair);
}

void AnimationModule::StopAnimation(const AnimationPair& pair) {
    if (!CanPlay() || !(pair.up == currentAnimation.up && pair.down == currentAnimation.down)) return;
    // With the pair cleared, a later turn finds no clip to continue.
    const AnimationPair stopped = std::exchange(currentAnimation, {});
    // Both sides, whichever of them is playing.
    for (const auto& clip : {stopped.up, stopped.down})
        if (clip) player->Stop(clip);
}

void AnimationModule::StopAnimation(Ref<SpriteClip> clip) {
    if (CanPlay() && clip) player->Stop(clip);
}

void AnimationModule::Freeze() {
    if (!CanPlay()) return;
    Forget();
    player->Stop();
}

void AnimationModule::ChangeIdle(AnimationType type) {
    ChangeIdle(animations.PairFor(type));
}

void AnimationModule::ChangeIdle(const AnimationPair& pair) {
    if (!CanPlay()) return;
    currentIdle = pair;
    ShowEffect(pair);
    ShowIdle();
}

void AnimationModule::ShowIdle() {
    // If the new pair has no clip for this side, the player is left as it is.
    if (const auto clip = ClipOf(currentIdle)) player->PlayIdle(clip);
}

void AnimationModule::ShowEffect(const AnimationPair& pair) {
    // The sound is played only if there is no effect to show, or if the object turned out not to
    // be one.
    if (!pair.instantiate || !Instantiate(*pair.instantiate)) Sound::Play(*this, pair.sound.Get());
}

bool AnimationModule::Instantiate(Object& effect) {
    if (!effect.IsActiveInTree()) {  // a template
        // An element that has died may have left its cell, so its effect appears where it died.
        // With neither cell nothing is created, but it still counts as an effect.
        const Cell* cell = Element()->MainCell() ? Element()->MainCell() : Element()->DeathCell();
        if (cell)
            cell->HomeGrid().InstantiateInCell(effect, Element()->EffectCoords().value_or(cell->coords));
        return true;
    }
    auto* particles = effect.Get<ParticleSystem>();
    if (particles)
        particles->Play();
    else
        LogWarning("The effect {0} of {1} is neither a template nor a particle system", effect.Name(),
                   Owner().Name());
    return particles;
}

glm::vec3 AnimationModule::OwnScale() {
    // Read once and kept, because Mirror() later overwrites the local scale. So Enlarge(2) called
    // twice still gives twice the original size, not four times.
    if (visualRoot && ownScale == glm::vec3(0)) ownScale = visualRoot->transform.LocalScale();
    return ownScale;
}

void AnimationModule::UpdateBaseScale(glm::vec3 scale) {
    baseScale = scale;
    Mirror();
}

// Together with Choose(), two drawings serve four directions: (1, 0) is the front, (0, -1) the
// front mirrored, (0, 1) the back and (-1, 0) the back mirrored. It starts from baseScale each
// time, so repeated calls don't flip the picture back.
void AnimationModule::Mirror() {
    if (visualRoot)
        visualRoot->transform.SetLocalScale({baseScale.x * FlipScale(Direction()), baseScale.y, baseScale.z});
}

void AnimationModule::OnWillDisable() {
    if (player) player->OnWillDisable();
}

/// A clip that is playing continues from the same moment in the new direction.
void AnimationModule::DirectionChanged(MovingElement&, glm::ivec2) {
    // Cleared before Face(), which would otherwise still use the direction of the preview.
    isPreviewed = false;
    if (!isInitialized) return;
    Face();
    // Face() has already updated the scale and the idle clip. Only a clip from a pair that is
    // still playing needs to be swapped as well.
    if (!currentClip || !player->IsPlaying(currentClip, true)) return;
    const auto clip = ClipOf(currentAnimation);
    // Nothing is drawn for this side, so the old clip goes on and remains the current one.
    if (!clip) return;
    currentClip = clip;
    player->Play(clip, {.speed = currentSpeed, .loop = currentLoop, .resume = true});
}

}  // namespace quib
