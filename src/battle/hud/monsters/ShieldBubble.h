#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// Lies around the element above it as long as a shield takes its blows. It is only a breath before, while
/// the heroes plan and somebody is going to give it one.
class ShieldBubble : public Component {
protected:
    void OnEnabled() override { element = Owner().GetInParents<CellElement>(); }
    void OnFrame() override;

private:
    /// From 0 to 1.
    float WantedStrength() const;

    Ref<SpriteRenderer> bubble;
    float strength = 0;

    Ref<CellElement> element;

    BOOST_DESCRIBE_CLASS(ShieldBubble, (Component), (), (), (bubble))
};

}  // namespace quib
