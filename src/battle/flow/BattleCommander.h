#pragma once

#include <glm/vec3.hpp>
#include <span>

#include "battle/flow/heroes/HeroSelection.h"
#include "engine/events/Multicast.h"
#include "engine/input/Fingers.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace engine {
class Camera;
}

namespace quib {

enum class Phase;
class Cell;
class CellElement;
class Grid;
class MovingElement;
class PlayerElement;

/// Knows which hero the player commands, and passes him the drags of a finger. Belongs on the grid's object
/// or below it.
class BattleCommander : public Component, public HeroSelection {
public:
    void SetSelected(PlayerElement* value, bool playAnimation = true) override;
    PlayerElement* LastSelected() const { return lastSelected.Get(); }
    /// Selects the hero now, or with a gamepad when the next planning phase begins.
    void SelectNext(PlayerElement& hero);
    /// Fired one frame after a change, unless it has been undone by then.
    Multicast<PlayerElement*, PlayerElement*> OnSelectionChangedDelayed;

    void CycleSelection();
    /// Selects the hero closest to this point on the screen, if he is close enough. False if he is locked,
    /// which he then shows.
    bool SelectClosestPlayer(glm::vec2 screenPlace);

    // The gestures of one finger. `place` is in the world.

    void Tap(const Finger& finger) { SelectClosestPlayer(finger.place); }
    void Drag(glm::vec3 place, const Finger& finger);
    void EndDrag();
    /// Ignores the rest of the gesture.
    void AbortDrag(PlayerElement* dragged);

    /// Called when keys have steered the selected hero.
    void OnSteeredWithKeys();
    /// Whether the player is steering a hero, and a menu or a moving camera would disturb him.
    bool IsSteering() const;

    float selectionDistance = 1;  // inches

protected:
    void OnEnabled() override;

private:
    /// The figure of a hero or of his ghost.
    struct Figure {
        PlayerElement* hero = nullptr;
        Ref<Cell> cell{};
    };

    Figure FindClosestFigure(glm::vec2 screenPlace) const;
    void BeginDrag(const Finger& finger);
    void PhaseWillChange(Phase from, Phase to);
    void PhaseChanged(Phase from, Phase to);
    void SelectedChanged(PlayerElement& hero);
    void SelectedMoved(Cell*, std::span<const Ref<Cell>>, CellElement& hero);
    Routine NotifyDelayed(Ref<PlayerElement> previous);

    Ref<Grid> grid;
    Ref<PlayerElement> lastSelected;
    RoutineHandle telling;
    bool isDragging = false;
    bool isDragAborted = false;  // until the finger is lifted
    double fingerSeconds = 0;    // how long it has been down
    double lastKey = -1000;      // when keys last steered a hero

    BOOST_DESCRIBE_CLASS(BattleCommander, (Component), (selectionDistance), (), ())
};

}  // namespace quib
