#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Lies in a cell until a hero comes, and does him good.
class ArenaHeart : public DummyElement {
public:
    ElementKind Kinds() const override { return ElementKind::Pickup; }

    int hitpoints = 10;
    Effect taken;

protected:
    void OnAddedToCell() override;

private:
    void SomebodyCame(Cell&, CellElement& visitor);

    BOOST_DESCRIBE_CLASS(ArenaHeart, (DummyElement), (hitpoints, taken), (), ())
};

}  // namespace quib
