#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <optional>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/Blocking.h"
#include "battle/grid/field/BuffConfiguration.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/routines/Routine.h"
#include "input/camera/CameraMovementEffect.h"

namespace quib {

class AbstractCellEffect;
class Cell;
class MovingElement;
struct EffectTiming;

/// One cell that an attack affects. All coordinates are for an attacker who faces up.
struct ActionPatternCell {
    glm::ivec2 position{0};  // relative to the attacker
    Ref<AbstractCellEffect> effect{};
    glm::ivec2 direction{0, 1};
    int distance = 1;                     // the length of a line in cells, including this one
    std::vector<glm::ivec2> multiCell{};  // the other cells of an area, relative to this one

    BOOST_DESCRIBE_CLASS(ActionPatternCell, (), (position, effect, direction, distance, multiCell), (), ())
};

/// The attacker needs a free line to this cell. If it is blocked, the whole pattern is shifted back towards
/// him, but by no more than its maxBlockingShift.
struct PatternOrigin {
    glm::ivec2 position{0};
    Blocking blockedBy = Blocking::None;

    BOOST_DESCRIBE_CLASS(PatternOrigin, (), (position, blockedBy), (), ())
};

/// Which cells an attack reaches, and what happens in each:
///
///     {"class": "ActionPattern", "cells": [
///         {"position": [0, 1], "effect": {"class": "CE_std_atck", "damage": 3}}]}
///
/// Heroes, monsters and bosses all use it. It stores nothing about a single attack: that is in the Context,
/// which has its own header.
class ActionPattern : public Asset {
public:
    class Context;

    /// Marks the cells that will be hit. May be called again whenever the plan has changed.
    virtual void MarkAttack(Context& attack);
    /// Marks each of these cells, and shows nothing else.
    virtual void MarkCells(Context& attack) const;

    /// Carries out the attack. In this order:
    ///
    /// - each effect checks whether it can act; if none is a reason to attack, nothing happens at all
    /// - the attack's OnExecuteAttack
    /// - the visible effects start, and the attack waits for their impact
    /// - all cells are affected at the same time
    /// - with `collectDamage`, a target hit in several cells takes a single hit
    virtual Routine DoTurn(std::shared_ptr<Context> attack);

    ActionPatternType patternType = ActionPatternType::Solo;
    bool requireTarget = false;  // no attack unless it would hit somebody
    bool collectDamage = false;
    std::vector<ActionPatternCell> cells;
    std::vector<Owned<BuffConfiguration>> buffs;  // for everybody who is struck

    std::optional<PatternOrigin> blockingOrigin;
    int maxBlockingShift = 0;
    bool anchorOnLeftPlayer = false;  // for ComboAssist: starts at the hero who is farther ahead or left

    AnimationEffect ownEffect;   // of the attacker; in a joint attack, of the guest hero
    AnimationEffect quibEffect;  // of Quib, in a joint attack
    Effect centerEffect;         // between both heroes, in a joint attack
    CameraMovementEffect cameraMovementEffect;

private:
    /// The position of the pattern for an attack.
    struct Placement {
        Ref<Cell> origin;  // the starting point of all aiming lines
        glm::ivec2 shift;
    };

    glm::ivec2 FindAnchor(const Context& attack) const;
    /// Empty if there is no room for the pattern.
    std::optional<Placement> Place(Context& attack) const;
    EffectTiming ShowEffects(MovingElement& attacker);

    BOOST_DESCRIBE_CLASS(ActionPattern, (Asset),
                         (patternType, requireTarget, collectDamage, cells, buffs, blockingOrigin,
                          maxBlockingShift, anchorOnLeftPlayer, ownEffect, quibEffect, centerEffect,
                          cameraMovementEffect),
                         (), ())
};

}  // namespace quib
