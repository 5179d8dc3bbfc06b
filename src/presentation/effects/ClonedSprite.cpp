#include "presentation/effects/ClonedSprite.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(ClonedSprite)

ClonedSprite& ClonedSprite::Create(SpriteRenderer& target) {
    Object& original = target.Owner();
    Object& copy = Object::Create(original.Name() + " (ClonedSprite)", &original);
    copy.SetLayer(original.Layer());
    auto& clone = copy.Add<SpriteRenderer>([&](SpriteRenderer& renderer) {
        renderer.material = target.material;
        renderer.color = target.color;
    });
    return copy.Add<ClonedSprite>([&](ClonedSprite& component) {
        component.target = &target;
        component.clone = &clone;
    });
}

void ClonedSprite::OnLateFrame() {
    if (!target || !clone) return SetEnabled(false);
    clone->sprite = target->sprite;
    clone->flipX = target->flipX;
    clone->flipY = target->flipY;
    clone->sortingLayer = target->sortingLayer;
    clone->sortingOrder = target->sortingOrder + 1;
}

}  // namespace quib
