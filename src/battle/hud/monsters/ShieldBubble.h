#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// A bubble around its parent element, as long as a shield takes its blows. While the heroes plan and the
/// element is about to get a shield, the bubble is only a breath.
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
