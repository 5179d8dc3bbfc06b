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

/// What is seen of a mark on a cell: an attack, a step, a danger. Its object is a template; see CellMark.
class GridMark : public Component {
public:
    /// How a part of it points along the grid, which lies aslant on the picture.
    enum class Mode {
        None = 0,
        SpriteVariants = 1,  // has a picture for each direction
        Rotate = 2,
        FlipX = 3,  // one picture for up and down, mirrored for the others
        FlipXAndYStraight = 4,
        FlipXAndYSideways = 5,
        RotateAndFlipX = 6,
    };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, None, SpriteVariants, Rotate, FlipX, FlipXAndYStraight,
                               FlipXAndYSideways, RotateAndFlipX)

    struct Rotation {
        void Apply(glm::ivec2 direction) const;

        Mode directionMode = Mode::None;
        Ref<Object> target;                                    // is turned or mirrored
        Ref<Object> rotationTarget;                            // is turned by RotateAndFlipX
        Ref<SpriteRenderer> spriteTarget;                      // shows one of the following
        Ref<Sprite> upRight, bottomRight, bottomLeft, upLeft;  // as seen on the picture

        BOOST_DESCRIBE_CLASS(Rotation, (),
                             (directionMode, target, rotationTarget, spriteTarget, upRight, bottomRight,
                              bottomLeft, upLeft),
                             (), ())
    };

    /// Whose plan it is: some parts are only for those of heroes, others only for those of monsters.
    void SetSource(const CellElement& element);
    /// Along the grid; (0, 0) for a mark without one.
    void SetDirection(glm::ivec2 direction);
    void SetColor(const Color& color);
    /// Both heroes will act together here.
    void SetComboActive(bool active);

    std::vector<Ref<SpriteRenderer>> colorize;
    std::vector<Ref<SpriteRenderer>> lines;  // stay dark enough to be seen however pale the rest is
    std::vector<Rotation> rotate;
    std::vector<Ref<Object>> activeForPlayer;
    std::vector<Ref<Object>> activeForEnemies;
    Ref<SpriteClip> comboActiveClip;  // loops in place of its idle clip

private:
    BOOST_DESCRIBE_CLASS(GridMark, (Component),
                         (colorize, lines, rotate, activeForPlayer, activeForEnemies, comboActiveClip), (),
                         ())
};

}  // namespace quib
