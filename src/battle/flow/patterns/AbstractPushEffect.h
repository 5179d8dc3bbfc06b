#pragma once

#include <vector>

#include "battle/flow/patterns/LineEffect.h"
#include "battle/grid/attacks/PushConfig.h"

namespace quib {

/// Pushes all that it finds on a line. What is too heavy, or can't be moved at all, is hurt instead.
class AbstractPushEffect : public LineEffect {
public:
    int unpushableDamage = 0;
    std::vector<PushConfig> push;  // one for each weight

protected:
    BlockResult Aim(DistanceContext& context) const override;
    virtual DamageType TypeOfDamage() const = 0;

    /// Everything that one attack pushes. All start together, once all have been found.
    struct Pushes {
        std::vector<Ref<CellElement>> pushed{};  // large ones are met several times
        std::vector<Routine> routines{};
    };
    /// Hurts at once, and only notes what it will push. Heroes never push each other.
    void Meet(const DistanceContext& context, const Cell& cell, Pushes& pushes) const;
    static Routine PushAll(const DistanceContext& context, Pushes pushes);

private:
    BOOST_DESCRIBE_CLASS(AbstractPushEffect, (LineEffect), (unpushableDamage, push), (), ())
};

}  // namespace quib
