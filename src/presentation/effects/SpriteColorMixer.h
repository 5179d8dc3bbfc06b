#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/animation/AnimatedField.h"
#include "engine/basics/Color.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Lets a clip and the game's code tint the same picture independently.
class SpriteColorMixer : public Component, public AnimatedComponent {
public:
    enum class MixMode { Blend, Add, Multiply };
    BOOST_DESCRIBE_NESTED_ENUM(MixMode, Blend, Add, Multiply)

    Color ScriptColor() const { return scriptColor; }
    /// Can be tweened.
    void SetScriptColor(Color value);

    void OnAnimated() override { Mix(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void Mix();

    MixMode mode = MixMode::Multiply;
    Color animationColor;  // set by clips
    Color scriptColor;
    Ref<SpriteRenderer> renderer;

    BOOST_DESCRIBE_CLASS(SpriteColorMixer, (Component), (), (), (mode, animationColor, scriptColor))
};

}  // namespace quib
