#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class CellElement;
class PlayerElement;

/// In the monsters' turn, shows the heroes together with the monsters about to attack them, or else with
/// those approaching, clear of curtains and displays if possible. Belongs on the object of the
/// CameraMovementManagerXZ.
class EnemyTurnCamera : public Component {
public:
    // Distances in cells.
    static constexpr int CameraPlayerSeparationDistance = 10;  // beyond it only one hero is shown
    static constexpr int CameraMonsterMaxDistance = 8;         // monsters farther away don't matter
    static constexpr int CameraMonsterMaxCount = 8;            // per hero
    static constexpr float CameraZoomBaseOffset = 1;
    static constexpr float CameraZoomPerMonster = 0.1f;
    static constexpr float CameraMinDuration = 0.2f;            // seconds
    static constexpr float CameraPlayerVsMonsterWeight = 0.5f;  // 0 looks at the heroes, 1 at the monsters

protected:
    void OnEnabled() override;

private:
    void ShowEnemies(std::vector<Ref<CellElement>> elements);

    BOOST_DESCRIBE_CLASS(EnemyTurnCamera, (Component), (), (), ())
};

}  // namespace quib
