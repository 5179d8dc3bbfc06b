#pragma once

#include <vector>

#include "battle/flow/patterns/LineEffect.h"
#include "battle/grid/attacks/PushConfig.h"

namespace quib {

/// Pushes everything it finds on a line. Elements that are too heavy or can't move are hurt instead.
class AbstractPushEffect : public LineEffect {
public:
    int unpushableDamage = 0;
    std::vector<PushConfig> push;  // one entry per weight

protected:
    BlockResult Aim(DistanceContext& context) const override;
    virtual DamageType TypeOfDamage() const = 0;
    /// Otherwise heroes are hurt like everything that can't be pushed.
    virtual bool PushesHeroes() const { return false; }

    /// Everything that an attack pushes. The pushes start together, after all elements have been found.
    struct Pushes {
        std::vector<Ref<CellElement>> pushed{};  // so that large elements are pushed only once
        std::vector<Routine> routines{};
    };
    /// Hurts elements at once, but only collects the pushes. Heroes never push each other, nor hurt each
    /// other without friendly fire.
    void HurtOrCollectPushes(const DistanceContext& context, const Cell& cell, Pushes& pushes) const;
    static Routine PushAll(const DistanceContext& context, Pushes pushes);

private:
    BOOST_DESCRIBE_CLASS(AbstractPushEffect, (LineEffect), (unpushableDamage, push), (), ())
};

}  // namespace quib
