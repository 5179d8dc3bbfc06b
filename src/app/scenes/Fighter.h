#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/objects/Component.h"
#include "presentation/effects/EffectGrid.h"

namespace quib {

class SpriteAnimationPlayer;

/// A figure that demonstrates clips and effects. Needs a SpriteRenderer beside it. For effects, it stands in
/// cell (0, 0) of a grid of its own.
class Fighter : public Component, public EffectGrid {
public:
    /// A figure such as "figures/quib", or a picture such as "field/chest.svg".
    void ShowFigure(const std::string& value);
    /// Turns it to the upper or lower, left or right side.
    void Face(bool up, bool right);

    void Play(const std::string& clip);
    /// In seconds.
    float LengthOf(const std::string& clip) const;

    std::optional<glm::ivec2> EffectCoords() const override { return glm::ivec2(0); }
    glm::ivec2 EffectDirection() const override;
    glm::vec3 EffectPoint(glm::ivec2 coords) const override;
    Object& InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) override;

protected:
    void OnCreated() override;

private:
    SpriteClip* Find(const std::string& clip) const;
    void StayDown(const SpriteClip*, bool completed);
    Routine GetUp();

    std::string figure;
    bool isBehind = false;
    Ref<SpriteAnimationPlayer> player;

    BOOST_DESCRIBE_CLASS(Fighter, (Component), (), (), ())
};

}  // namespace quib
