#pragma once

#include "battle/flow/patterns/TypedCellEffect.h"

namespace quib {

/// For effects that strike the cells of a line. They say how far they reach; all of that is marked, and
/// struck if somebody is there.
class LineEffect : public TypedCellEffect<AbstractCellEffect::DistanceContext> {
protected:
    /// Notes how far it reaches, and says what it finds.
    virtual BlockResult Aim(DistanceContext& context) const = 0;
    virtual void MarkCell(const DistanceContext& context, glm::ivec2 place) const = 0;

    void Mark(DistanceContext& context) override;
    EffectCheckResult Check(DistanceContext& context) override;

private:
    BOOST_DESCRIBE_CLASS(LineEffect, (TypedCellEffect<AbstractCellEffect::DistanceContext>), (), (), ())
};

}  // namespace quib
