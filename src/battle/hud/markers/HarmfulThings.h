#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Gives traps, cannons and whatever else is about to hurt a hero the sign that monsters have in their row.
class HarmfulThings : public Component {
public:
    Ref<Object> row;  // a template

protected:
    void OnEnabled() override;

private:
    void HarmForetold(CellElement& culprit);

    BOOST_DESCRIBE_CLASS(HarmfulThings, (Component), (row), (), ())
};

}  // namespace quib
