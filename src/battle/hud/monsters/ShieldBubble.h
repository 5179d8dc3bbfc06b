#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// A bubble around its parent element, as long as a shield protects it. While the heroes plan and it is about
/// to get one, the bubble is faint and blinks.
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
