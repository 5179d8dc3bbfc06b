#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/objects/Component.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

class CellElement;

/// Lights the figures on the field: by the moon from one side, and by fires and lamps near them. Belongs on
/// the grid's object. Each figure is tinted by a colour in each corner of its picture. In the dark it gets an
/// edge of light.
class FigureLights : public Component {
protected:
    void OnLateFrame() override;

private:
    struct Source {
        glm::vec2 place;  // on the picture
        Color color;
        float reach;
    };
    void FindSources();
    void Light(SpriteRenderer& picture, glm::vec2 place) const;
    static bool HasRimLight(const CellElement& element);
    void ShowRimLight(SpriteRenderer& picture, float darkness) const;

    glm::vec2 from{0, 1};  // the direction of the level's light
    Color shade{1, 1, 1};  // the colour on the side away from it
    Color fire{1, 0.72f, 0.42f}, lamp{1, 0.9f, 0.66f};
    Color edge{0.86f, 0.9f, 1};  // around figures in the dark
    float fireReach = 3, lampReach = 4;

    std::vector<Source> sources;  // in the current frame

    BOOST_DESCRIBE_CLASS(FigureLights, (Component), (), (),
                         (from, shade, fire, lamp, edge, fireReach, lampReach))
};

}  // namespace quib
