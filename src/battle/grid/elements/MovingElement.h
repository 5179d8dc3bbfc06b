#pragma once

#include "battle/grid/elements/CellElement.h"

namespace quib {

/// An element that looks along the grid and can be seen or not: heroes, monsters, what is pushed.
class MovingElement : public CellElement {
public:
    /// (0, 0) before it is enabled for the first time.
    glm::ivec2 Direction() const { return direction; }
    void SetDirection(glm::ivec2 value) override;
    Multicast<MovingElement&, glm::ivec2> OnDirectionChanged;

    bool IsVisible() const { return isVisible; }
    void SetIsVisible(bool value);
    Multicast<MovingElement&> OnVisibilityChanged;

    // While its player plans, a hero has a ghost that stands where he will stand. It counts in his place.

    virtual MovingElement* Ghost() const { return nullptr; }
    MovingElement& GhostOrSelf() { return Ghost() ? *Ghost() : *this; }
    Cell* GhostOrOwnCell() { return GhostOrSelf().MainCell(); }
    glm::ivec2 GhostOrOwnDirection() { return GhostOrSelf().Direction(); }
    bool IsGhostOrSelfVisible() const;
    Multicast<MovingElement&> OnGhostOrSelfVisibilityChanged;

    glm::ivec2 EffectDirection() const override { return direction; }

    glm::ivec2 initialDirection{0, -1};

protected:
    void OnEnabled() override;

private:
    glm::ivec2 direction{0};
    bool isVisible = true;
    bool wasGhostOrSelfVisible = true;  // when that was last told

    BOOST_DESCRIBE_CLASS(MovingElement, (CellElement), (initialDirection), (), ())
};

}  // namespace quib
