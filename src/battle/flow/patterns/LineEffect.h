#pragma once

#include "battle/flow/patterns/TypedCellEffect.h"

namespace quib {

/// Base of effects that strike the cells of a line. Subclasses define how far it reaches; all cells up to
/// there are marked, and struck if there is a target.
class LineEffect : public TypedCellEffect<AbstractCellEffect::DistanceContext> {
public:
    bool IsDirectional() const override { return true; }

protected:
    /// Stores how far the line reaches, and returns what is on it.
    virtual BlockResult Aim(DistanceContext& context) const = 0;
    virtual void MarkCell(const DistanceContext& context, glm::ivec2 place) const = 0;

    void Mark(DistanceContext& context) override;
    EffectCheckResult Check(DistanceContext& context) override;

private:
    BOOST_DESCRIBE_CLASS(LineEffect, (TypedCellEffect<AbstractCellEffect::DistanceContext>), (), (), ())
};

}  // namespace quib
