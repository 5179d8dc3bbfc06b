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

/// The cells through which a hero flies as a ball: straight on, round corners where he meets a rebound wall,
/// and across gaps with something behind them. He stops in the cell of anybody whom he can't fly through, and
/// before walls.
class PinballPath {
public:
    enum class Strikes { No, Yes };

    PinballPath(const CE_pinball& effect, MovingElement& flyer, glm::ivec2 start, glm::ivec2 direction,
                Strikes strikes);

    struct Step {
        Ref<Cell> cell;
        glm::ivec2 direction;
        bool isBump;          // he only knocks at it
        bool hasHit = false;  // it hurt a target
        Routine reaction{};   // of those who were struck there, or none
    };
    /// None at its end.
    std::optional<Step> Next();

    const std::vector<Owned<BuffConfiguration>>* buffs = nullptr;  // for those he strikes

private:
    bool GoOn();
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
