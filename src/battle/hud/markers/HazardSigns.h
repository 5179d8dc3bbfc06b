#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Gives traps, cannons, crates and holes a row of signs like that of monsters, as soon as there is something
/// to show in it: they are about to hurt a hero, or escape a blow because the heroes attack together.
class HazardSigns : public Component {
public:
    Ref<Object> row;  // a template

protected:
    void OnEnabled() override;

private:
    void AttacksMarked();
    void GiveRow(CellElement& element);

    BOOST_DESCRIBE_CLASS(HazardSigns, (Component), (row), (), ())
};

}  // namespace quib
