#pragma once

#include "core/Engine.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// A copy of another renderer's picture, drawn on top of it, so that it can have its own material.
class ClonedSprite : public Component {
public:
    static ClonedSprite& Create(SpriteRenderer& target);

    SpriteRenderer* CloneRenderer() const { return clone.Get(); }

protected:
    void OnLateFrame() override;

private:
    Ref<SpriteRenderer> target;
    Ref<SpriteRenderer> clone;

    BOOST_DESCRIBE_CLASS(ClonedSprite, (Component), (), (), (target, clone))
};

}  // namespace quib
