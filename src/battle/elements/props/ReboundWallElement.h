#pragma once

#include "battle/grid/elements/IReboundWall.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "battle/grid/view/AnimationPair.h"

namespace quib {

/// Stands diagonally in its cell, and deflects a hero who flies against it as a ball at a right angle.
/// Signals turn it.
class ReboundWallElement : public CellElement, public IReboundWall, public ISignalRecipient<TriggerSignal> {
public:
    enum class Orientation { Vertical = 0, Horizontal = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Orientation, Vertical, Horizontal)

    Orientation CurrentOrientation() const { return orientation; }
    void SetCurrentOrientation(Orientation value);
    glm::ivec2 Rebound(glm::ivec2 direction) const override;
    void Receive(TriggerSignal& signal) override;

    Orientation startOrientation = Orientation::Vertical;
    AnimationPair turnVertical, verticalIdle, turnHorizontal, horizontalIdle;

protected:
    void OnAddedToGrid() override;

private:
    const AnimationPair& Idle() const;

    Orientation orientation = Orientation::Vertical;

    BOOST_DESCRIBE_CLASS(ReboundWallElement, (CellElement),
                         (startOrientation, turnVertical, verticalIdle, turnHorizontal, horizontalIdle), (),
                         ())
};

}  // namespace quib
