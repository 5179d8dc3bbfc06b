#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/basics/Color.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// The look of a mark on a cell: an attack, a step, a danger. Its object is a template; see CellMark.
class GridMark : public Component {
public:
    /// How a part of the mark points along the grid, whose axes are slanted on the picture.
    enum class Mode {
        None = 0,
        SpriteVariants = 1,  // one picture per direction
        Rotate = 2,
        FlipX = 3,  // one picture for left and right, mirrored for up and down
        FlipXAndYStraight = 4,
        FlipXAndYSideways = 5,
        RotateAndFlipX = 6,
    };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, None, SpriteVariants, Rotate, FlipX, FlipXAndYStraight,
                               FlipXAndYSideways, RotateAndFlipX)

    struct Rotation {
        void Apply(glm::ivec2 direction) const;

        Mode directionMode = Mode::None;
        Ref<Object> target;                                    // turned or mirrored
        Ref<Object> rotationTarget;                            // turned by RotateAndFlipX
        Ref<SpriteRenderer> spriteTarget;                      // shows one of the following
        Ref<Sprite> upRight, bottomRight, bottomLeft, upLeft;  // directions on the picture

        BOOST_DESCRIBE_CLASS(Rotation, (),
                             (directionMode, target, rotationTarget, spriteTarget, upRight, bottomRight,
                              bottomLeft, upLeft),
                             (), ())
    };

    /// Whose plan the mark shows. Some parts are only for heroes, others only for monsters.
    void SetSource(const CellElement& element);
    /// Along the grid; (0, 0) for a mark without a direction.
    void SetDirection(glm::ivec2 direction);
    void SetColor(const Color& color);
    /// Shows that both heroes will act together here.
    void SetComboActive(bool active);

    std::vector<Ref<SpriteRenderer>> colorize;
    std::vector<Ref<SpriteRenderer>> lines;  // stay opaque enough to be seen, however pale the rest is
    std::vector<Rotation> rotate;
    std::vector<Ref<Object>> activeForPlayer;
    std::vector<Ref<Object>> activeForEnemies;
    Ref<SpriteClip> comboActiveClip;  // loops in place of the idle clip

private:
    BOOST_DESCRIBE_CLASS(GridMark, (Component),
                         (colorize, lines, rotate, activeForPlayer, activeForEnemies, comboActiveClip), (),
                         ())
};

}  // namespace quib
