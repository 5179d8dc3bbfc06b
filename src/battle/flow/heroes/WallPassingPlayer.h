/*
 * Lets heroes walk through shadow walls in one shared sequence, for which each subclass supplies
 * the speed and the animations. The base class overrides two path hooks of PlayerElement and asks
 * PassageThroughWalls for the values when it needs them. The subclasses add data, no steps of
 * their own.
 */
#pragma once

#include "battle/flow/heroes/PlayerElement.h"

namespace quib {

/// A hero who can walk through shadow walls, and looks different inside.
class WallPassingPlayer : public PlayerElement {
protected:
    // Refers to the hero's own animations instead of copying them, so it mustn't outlive him, and
    // an override mustn't put temporaries in it.
    struct WallPassage {
        float moveSpeed;  // inside the wall, in units per second
        const AnimationPair& enter;
        const AnimationPair& idle;  // inside the wall
        const AnimationPair& exit;
    };
    virtual WallPassage PassageThroughWalls() const = 0;

    Routine OnPathWillEnterCell(Ref<Cell> target) override;
    Routine OnPathEnterCell(Ref<Cell> target, bool isLastCell) override;

private:
    Routine Play(const AnimationPair& animation);

    // Set before the step into the first wall cell, cleared after the step out.
    bool isInWall = false;

    BOOST_DESCRIBE_CLASS(WallPassingPlayer, (PlayerElement), (), (), ())
};

/// Squeezes through.
class SlimePlayerElement : public WallPassingPlayer {
public:
    // 0 keeps the speed he had outside.
    float squeezeMoveSpeed = 0;
    AnimationPair squeeze;
    AnimationPair squeezeIdle;
    AnimationPair unsqueeze;

protected:
    WallPassage PassageThroughWalls() const override {
        return {squeezeMoveSpeed, squeeze, squeezeIdle, unsqueeze};
    }

private:
    BOOST_DESCRIBE_CLASS(SlimePlayerElement, (WallPassingPlayer),
                         (squeezeMoveSpeed, squeeze, squeezeIdle, unsqueeze), (), ())
};

/// Sinks into the shadow.
class MirellePlayerElement : public WallPassingPlayer {
public:
    float shadowMoveSpeed = 0;
    AnimationPair shadowEnter;
    AnimationPair shadowIdle;
    AnimationPair shadowExit;

protected:
    WallPassage PassageThroughWalls() const override {
        return {shadowMoveSpeed, shadowEnter, shadowIdle, shadowExit};
    }

private:
    BOOST_DESCRIBE_CLASS(MirellePlayerElement, (WallPassingPlayer),
                         (shadowMoveSpeed, shadowEnter, shadowIdle, shadowExit), (), ())
};

}  // namespace quib
