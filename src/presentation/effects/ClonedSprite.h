#pragma once

#include "core/Engine.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// A second picture on top of another one that always shows the same, for looks with a material of their own.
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
