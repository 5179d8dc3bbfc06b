#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class UiText;
}

namespace quib {

enum class Phase;

/// Shows the current level and the version of the game.
class UIDebugInfo : public Component {
protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void Write();

    Ref<UiText> text;

    BOOST_DESCRIBE_CLASS(UIDebugInfo, (Component), (), (), (text))
};

}  // namespace quib
