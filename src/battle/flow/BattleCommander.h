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

/// Knows which hero the player commands, and hands him the drags of a finger. It lies on the level's grid, or
/// below it.
class BattleCommander : public Component, public HeroSelection {
public:
    void SetSelected(PlayerElement* value, bool playAnimation = true) override;
    PlayerElement* LastSelected() const { return lastSelected.Get(); }
    /// Selects him as soon as he can be selected.
    void SelectNext(PlayerElement& hero);
    /// Comes one frame later, and only if it is still another hero.
    Multicast<PlayerElement*, PlayerElement*> OnSelectionChangedDelayed;

    void CycleSelection();
    /// Selects the hero who is nearest to this place on the screen, if he is near enough. False if he is
    /// locked, which he shows.
    bool SelectClosestPlayer(glm::vec2 screenPlace);
    /// A gesture that begins there is meant for a hero.
    bool IsOnHero(glm::vec2 screenPlace) const;

    // The gestures of one finger. The places are in the world.

    void Tap(const Finger& finger) { SelectClosestPlayer(finger.place); }
    void Drag(glm::vec3 place, const Finger& finger);
    void EndDrag();
    /// The rest of the gesture does nothing.
    void AbortDrag(PlayerElement* dragged);

    /// Keys have led the selected hero, and may go on doing so.
    void KeysUsed();
    /// Opening a menu or moving the camera now would take the hero out of the player's hand.
    bool IsLeading() const;

    float selectionDistance = 1;  // inches

protected:
    void OnEnabled() override;

private:
    /// A hero's figure, or that of his ghost.
    struct Figure {
        PlayerElement* hero = nullptr;
        Ref<Cell> cell{};
    };

    Figure FindClosestFigure(glm::vec2 screenPlace, float inches) const;
    void BeginDrag(const Finger& finger);
    void PhaseWillChange(Phase from, Phase to);
    void PhaseChanged(Phase from, Phase to);
    void SelectedChanged(PlayerElement& hero);
    void SelectedMoved(Cell*, std::span<const Ref<Cell>>, CellElement& hero);
    Routine TellDelayed(Ref<PlayerElement> previous);

    Ref<Grid> grid;
    Ref<PlayerElement> lastSelected;
    RoutineHandle telling;
    bool isDragging = false;
    bool isDragAborted = false;  // until the finger is lifted
    double fingerSeconds = 0;    // for which it has been down
    double lastKey = -1000;      // seconds

    BOOST_DESCRIBE_CLASS(BattleCommander, (Component), (selectionDistance), (), ())
};

}  // namespace quib
