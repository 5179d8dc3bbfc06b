/*
 * Fits the look of a mark to its source, direction, color and combo state. Each setter passes its
 * value on to the parts listed for that purpose, and a part listed for none of them stays as it
 * is. Directions arrive in grid coordinates, and the mode of each part decides how it shows them.
 */
#include "battle/grid/field/GridMark.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/view/GridView.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/effects/SpriteColorMixer.h"

namespace quib {

REGISTER_COMPONENT(GridMark)

void GridMark::SetSource(const CellElement& element) {
    const bool isHero = element.Is(ElementKind::Player);
    for (const auto& object : activeForPlayer)
        object->SetActive(isHero);
    for (const auto& object : activeForEnemies)
        object->SetActive(!isHero);
}

void GridMark::SetDirection(glm::ivec2 direction) {
    for (const Rotation& one : rotate)
        one.Apply(direction);
}

void GridMark::SetColor(const Color& color) {
    for (const auto& renderer : colorize) {
        if (auto* mixer = renderer->Get<SpriteColorMixer>())
            mixer->SetScriptColor(color);
        else
            renderer->color = color;
    }
    constexpr float palest = 0.7f;
    // Only the opacity is taken over: 0.2 becomes 0.7 and 0.9 stays, but 0 stays 0, so lines
    // vanish together with a mark that is made invisible.
    for (const auto& line : lines)
        line->color.a = color.a > 0 ? std::max(color.a, palest) : 0;
}

void GridMark::SetComboActive(bool active) {
    auto* player = Get<SpriteAnimationPlayer>();
    if (!player || !comboActiveClip) return;
    if (active)
        player->Play(comboActiveClip, true);
    else
        player->Stop(comboActiveClip);
}

void GridMark::Rotation::Apply(glm::ivec2 direction) const {
    struct Look {
        const Ref<Sprite>& variant;
        glm::vec2 straight, sideways;
    };
    // The names are directions on the grid, the sprites those on the picture. The two pairs of
    // scales differ only for right and left, where they mirror opposite axes.
    const Look up{upRight, {1, 1}, {1, 1}};
    const Look right{bottomRight, {1, -1}, {-1, 1}};
    const Look down{bottomLeft, {-1, -1}, {-1, -1}};
    const Look left{upLeft, {-1, 1}, {1, -1}};
    auto scale = [&](float x, float y) {
        if (target) target->transform.SetLocalScale({x, y, 1});
    };
    // Comes before the check for (0, 0), so in this mode a mark without a direction is mirrored
    // like up and down. The other modes leave the part unchanged then.
    if (directionMode == Mode::FlipX) return scale(direction.x == 0 ? -1 : 1, 1);
    if (direction == glm::ivec2(0)) return;
    const Look& look = direction.y > 0 ? up : direction.y < 0 ? down : direction.x > 0 ? right : left;
    const float angle = GridView::AngleOnPicture(direction);
    switch (directionMode) {
        case Mode::None:
        // Already handled above, and listed so that the switch names every mode.
        case Mode::FlipX: return;
        case Mode::SpriteVariants:
            if (spriteTarget) spriteTarget->sprite = look.variant;
            return;
        case Mode::Rotate:
            if (target) target->transform.SetLocalAngle(angle);
            return;
        case Mode::FlipXAndYStraight: return scale(look.straight.x, look.straight.y);
        case Mode::FlipXAndYSideways: return scale(look.sideways.x, look.sideways.y);
        case Mode::RotateAndFlipX:
            // Without a part to turn, the target isn't mirrored either.
            if (!rotationTarget) return;
            rotationTarget->transform.SetLocalAngle(angle);
            return scale(look.straight.x, 1);
    }
}

}  // namespace quib
