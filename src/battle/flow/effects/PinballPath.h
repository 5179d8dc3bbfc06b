#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <vector>

#include "battle/grid/Blocking.h"
#include "battle/grid/attacks/DamageType.h"
#include "core/Engine.h"
#include "engine/fields/Owned.h"
#include "engine/routines/Routine.h"

namespace quib {

class BuffConfiguration;
class Cell;
class CE_pinball;
class Grid;
class IReboundWall;
class MovingElement;
struct ElementAttack;

/// The cells through which a hero flies as a ball: straight ahead, at a right angle off rebound walls, and
/// across gaps that have floor behind them. It ends in front of walls, and at anybody he can't fly through.
class PinballPath {
public:
    enum class Strikes { No, Yes };

    PinballPath(const CE_pinball& effect, MovingElement& flyer, glm::ivec2 start, glm::ivec2 direction,
                Strikes strikes);

    struct Step {
        Ref<Cell> cell;
        glm::ivec2 direction;
        bool isBump;          // he only bumps into the cell
        bool hasHit = false;  // somebody was hurt
        Routine reaction{};   // of everybody struck there; may be empty
    };
    /// Empty at the end.
    std::optional<Step> Next();

    const std::vector<Owned<BuffConfiguration>>* buffs = nullptr;  // for everybody he strikes

private:
    bool Advance();
    bool IsFloorAhead() const;
    void Strike(Step& step, ElementAttack attack) const;
    BlockResult WhatStops(Cell& cell, ElementAttack attack) const;

    const CE_pinball& effect;
    const Ref<MovingElement> flyer;
    const Ref<Grid> grid;
    const bool strikes;
    glm::ivec2 coords;
    glm::ivec2 direction;
    int distance = 0;
    bool hasBegun = false;
    bool isOverGap = false;
    Ref<const IReboundWall> wall;  // in the current cell
    BlockResult found = BlockResult::None;
};

}  // namespace quib
