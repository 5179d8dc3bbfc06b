#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/objects/Object.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// The actions that an element's clips can show.
enum class AnimationType {
    None = 0,
    Idle = 1,
    MoveIdle = 2,
    AttackIdle = 3,
    Move = 4,
    Hit = 5,
    Attack = 6,
    Death = 7,
    Spawn = 8,
    DeathIdle = 9,
    TeleportIn = 10,
};
BOOST_DESCRIBE_ENUM(AnimationType, None, Idle, MoveIdle, AttackIdle, Move, Hit, Attack, Death, Spawn,
                    DeathIdle, TeleportIn)

/// The same action seen from the front and from behind. Clips show a figure that faces right, and are
/// mirrored to face left.
///
///     "attack": {"down": "figures/quib/attack.clip", "up": "figures/quib-back/attack.clip"}
struct AnimationPair {
    bool IsSet() const { return down || up; }
    /// In seconds.
    float Length() const { return IsSet() ? float((down ? down : up)->Length()) : 0; }

    Ref<SpriteClip> down{};
    Ref<SpriteClip> up{};
    Ref<Object> instantiate{};  // a template to place in the cell, or the element's own particles
    Ref<SoundDef> sound{};      // only if `instantiate` shows nothing: effects have their own sound

    BOOST_DESCRIBE_CLASS(AnimationPair, (), (down, up, instantiate, sound), (), ())
};

struct AnimationSet {
    AnimationPair PairFor(AnimationType type) const;

    AnimationPair idle{}, moveIdle{}, attackIdle{}, move{}, hit{};
    AnimationPair attack{}, death{}, deathIdle{}, spawn{}, teleportIn{};

    BOOST_DESCRIBE_CLASS(AnimationSet, (),
                         (idle, moveIdle, attackIdle, move, hit, attack, death, deathIdle, spawn, teleportIn),
                         (), ())
};

}  // namespace quib
