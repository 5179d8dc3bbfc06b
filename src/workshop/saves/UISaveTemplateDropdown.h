#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/save/GameSaveTemplate.h"

namespace quib {

/// Replaces the player's saved game with a prepared one. Belongs beside a Dropdown.
class UISaveTemplateDropdown : public Component {
protected:
    void OnEnabled() override;

private:
    void Choose(int index);

    std::vector<Ref<GameSaveTemplate>> templates;

    BOOST_DESCRIBE_CLASS(UISaveTemplateDropdown, (Component), (), (), (templates))
};

}  // namespace quib
