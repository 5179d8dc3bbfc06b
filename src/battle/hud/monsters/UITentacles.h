#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "engine/routines/Routine.h"

namespace quib {

enum class Phase;

/// Arms that reach in from the edges of the screen during the turn of a certain boss and his monsters. The
/// turn waits while they come, and while they leave.
class UITentacles : public Component {
protected:
    void OnEnabled() override;

private:
    Routine BeforeEnemyTurns() { return Show(true); }
    Routine AfterEnemyTurns() { return Show(false); }
    void PhaseChanged(Phase from, Phase to);
    Routine Show(bool isShown);

    std::string boss;  // his object's name
    std::vector<Ref<Object>> tentacles;
    float transitionTime = 0.4f;

    BOOST_DESCRIBE_CLASS(UITentacles, (Component), (), (), (boss, tentacles, transitionTime))
};

}  // namespace quib
