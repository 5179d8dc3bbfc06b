#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/save/GameSaveTemplate.h"

namespace quib {

/// Puts a prepared saved game in the place of the player's. It stands beside a Dropdown.
class UISaveTemplateDropdown : public Component {
protected:
    void OnEnabled() override;

private:
    void Choose(int index);

    std::vector<Ref<GameSaveTemplate>> templates;

    BOOST_DESCRIBE_CLASS(UISaveTemplateDropdown, (Component), (), (), (templates))
};

}  // namespace quib
