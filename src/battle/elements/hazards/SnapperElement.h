#pragma once

#include "battle/elements/hazards/TrapElement.h"

namespace quib {

/// A flower that bites. It counts as a monster, and monsters don't hurt each other.
class SnapperElement : public TrapElement {
public:
    ElementKind Kinds() const override { return TrapElement::Kinds() | ElementKind::Enemy; }

private:
    BOOST_DESCRIBE_CLASS(SnapperElement, (TrapElement), (), (), ())
};

}  // namespace quib
