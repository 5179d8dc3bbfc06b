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

/// One cell that an attack affects. All of it is written for an attacker who looks up.
struct ActionPatternCell {
    glm::ivec2 position{0};  // from the attacker
    Ref<AbstractCellEffect> effect{};
    glm::ivec2 direction{0, 1};
    int distance = 1;                     // how many cells a line may reach, this one included
    std::vector<glm::ivec2> multiCell{};  // the other cells of an area, from this one

    BOOST_DESCRIBE_CLASS(ActionPatternCell, (), (position, effect, direction, distance, multiCell), (), ())
};

/// A cell to which the attacker must have a free line. If something is in its way, the whole pattern is
/// pulled back towards him, but not farther than its maxBlockingShift.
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
/// Heroes, monsters and bosses use it in the same way. It keeps nothing of an attack itself: that is in the
/// Context, which has a header of its own.
class ActionPattern : public Asset {
public:
    class Context;

    /// Shows which cells it will hit. May be asked again whenever the plan has changed.
    virtual void MarkAttack(Context& attack);
    /// Names each of these cells to the attack: nothing else is shown by it.
    virtual void MarkCells(Context& attack) const;

    /// The attack itself. In this order:
    ///
    /// - each effect is asked whether it will do something; if none has a reason to, nothing happens at all
    /// - the attack's OnExecuteAttack
    /// - the effects that are seen begin, and the attack waits for their impact
    /// - all cells are affected side by side
    /// - with `collectDamage`, a target that was hit by several of them takes one hit for all
    virtual Routine DoTurn(std::shared_ptr<Context> attack);

    ActionPatternType patternType = ActionPatternType::Solo;
    bool requireTarget = false;  // no attack unless it would hit someone
    bool collectDamage = false;
    std::vector<ActionPatternCell> cells;
    std::vector<Owned<BuffConfiguration>> buffs;  // what the targets that it strikes get

    std::optional<PatternOrigin> blockingOrigin;
    int maxBlockingShift = 0;
    bool anchorOnLeftPlayer = false;  // for ComboAssist: lies before the hero who is farther ahead or left

    AnimationEffect ownEffect;   // alone: of the attacker; together: of the guest hero
    AnimationEffect quibEffect;  // together: of Quib
    Effect centerEffect;         // together: between both
    CameraMovementEffect cameraMovementEffect;

private:
    /// Where it lies for an attack.
    struct Placement {
        Ref<Cell> origin;  // from where its cells are aimed at
        glm::ivec2 shift;
    };

    glm::ivec2 FindAnchor(const Context& attack) const;
    /// None if there is no room for it.
    std::optional<Placement> Place(Context& attack) const;
    EffectTiming ShowEffects(MovingElement& attacker);

    BOOST_DESCRIBE_CLASS(ActionPattern, (Asset),
                         (patternType, requireTarget, collectDamage, cells, buffs, blockingOrigin,
                          maxBlockingShift, anchorOnLeftPlayer, ownEffect, quibEffect, centerEffect,
                          cameraMovementEffect),
                         (), ())
};

}  // namespace quib
