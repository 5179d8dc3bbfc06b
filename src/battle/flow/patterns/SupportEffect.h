#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/objects/Object.h"

namespace quib {

/// Helps the attacker, whatever is in its cell. Shown at his cell and those of all who share his hitpoints.
class SupportEffect : public AbstractCellEffect {
protected:
    static void MarkSupported(Context& context, const Color& color);
    /// Shows nothing if `effect` is null.
    static void ShowAtSupported(const Context& context, const Ref<Object>& effect);

private:
    BOOST_DESCRIBE_CLASS(SupportEffect, (AbstractCellEffect), (), (), ())
};

}  // namespace quib
