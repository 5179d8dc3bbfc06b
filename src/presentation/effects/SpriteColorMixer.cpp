/*
 * Combines the clip's color and the script's color into the renderer's, again whenever either
 * changes. Both are kept apart from the result, so mixing repeatedly doesn't build up.
 */
#include "presentation/effects/SpriteColorMixer.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(SpriteColorMixer)

void SpriteColorMixer::OnCreated() {
    Animate::EnableAccess<&SpriteColorMixer::ScriptColor, &SpriteColorMixer::SetScriptColor>("ScriptColor");
}

void SpriteColorMixer::OnEnabled() {
    renderer = Get<SpriteRenderer>();
    // Without a renderer there is nothing to tint, so the component turns itself off.
    if (!renderer) return SetEnabled(false);
    Mix();
}

void SpriteColorMixer::SetScriptColor(Color value) {
    if (scriptColor == value) return;
    scriptColor = value;
    Mix();
}

void SpriteColorMixer::Mix() {
    // A color set before the first enabling is only stored; OnEnabled mixes it in.
    if (!renderer) return;
    const Color &a = animationColor, &b = scriptColor;
    // For channels of 0.5 and 1, Blend gives 0.75, Add 1.5 (not clamped here) and Multiply 0.5.
    switch (mode) {
        case MixMode::Blend:
            renderer->color = {(a.r + b.r) / 2, (a.g + b.g) / 2, (a.b + b.b) / 2, (a.a + b.a) / 2};
            break;
        case MixMode::Add: renderer->color = {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; break;
        case MixMode::Multiply: renderer->color = a * b; break;
    }
}

}  // namespace quib
