#pragma once

#include "engine/input/Fingers.h"
#include "engine/objects/Component.h"
#include "input/camera/CameraRig.h"

namespace quib {

class CellElement;
class Grid;

/// Stands in for the camera and the displays of a battle: fingers draw the heroes' paths, and buttons end the
/// turn, the level or the battle.
class PracticeBattle : public engine::Component {
public:
    void EndTurn();
    void Win();
    void GiveUp();

protected:
    void OnEnabled() override;

private:
    void ElementCame(CellElement& element);
    void Tapped(const engine::Finger& finger);
    void Moved(const engine::Finger& finger);
    void Lifted(const engine::Finger& finger);

    engine::Ref<CameraRig> rig;
    engine::Ref<const Grid> shown;

    BOOST_DESCRIBE_CLASS(PracticeBattle, (Component), (), (), (rig))
};

}  // namespace quib
