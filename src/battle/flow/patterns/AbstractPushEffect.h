#pragma once

#include <vector>

#include "battle/flow/patterns/TypedCellEffect.h"
#include "battle/grid/attacks/PushConfig.h"

namespace quib {

/// Pushes all that it finds on a line. What is too heavy, or can't be moved at all, is hurt instead.
class AbstractPushEffect : public TypedCellEffect<AbstractCellEffect::DistanceContext> {
public:
    int unpushableDamage = 0;
    std::vector<PushConfig> push;  // one for each weight

protected:
    void Mark(DistanceContext& context) override;
    EffectCheckResult Check(DistanceContext& context) override;

    virtual DamageType TypeOfDamage() const = 0;
    virtual void MarkCell(const DistanceContext& context, glm::ivec2 place) const = 0;

    /// Those whom one attack pushes. All of them start together, when all have been met.
    struct Pushes {
        std::vector<Ref<CellElement>> pushed{};  // large ones are met several times
        std::vector<Routine> routines{};
    };
    /// Hurts at once, and only notes whom it will push. Heroes never push each other.
    void Meet(const DistanceContext& context, const Cell& cell, Pushes& pushes) const;
    static Routine PushAll(const DistanceContext& context, Pushes pushes);

private:
    /// Notes how far it reaches, and says whom it finds.
    BlockResult Aim(DistanceContext& context) const;

    BOOST_DESCRIBE_CLASS(AbstractPushEffect, (TypedCellEffect<AbstractCellEffect::DistanceContext>),
                         (unpushableDamage, push), (), ())
};

}  // namespace quib
