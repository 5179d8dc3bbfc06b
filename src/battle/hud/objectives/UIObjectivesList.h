#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class AudioSnapshot;
struct Finger;
class Locale;
}  // namespace engine

namespace quib {

class Cell;
class ObjectiveElement;
class TutoWindow;
class UIObjective;
class UIObjectivePopup;
enum class Phase;

/// What the player has to do, on a note in the corner. It is there while he plans, and when something on it
/// has changed. Where there is little room a popup says that, and the note is a button: it is open for the
/// first seconds of a level, and when the player opens it or looks around, until he does anything else.
class UIObjectivesList : public UiComponent {
public:
    void ClickOnObjectiveButton() { isOpen = true; }
    void ClickOnObjectiveList();

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void ObjectivesChanged() { objectivesChanged = true; }
    Routine AfterPlayerResolution();
    Routine BeforeLevelEnd();
    void HoldBegan(float) { isHeld = true; }
    void HoldEnded(bool) { isHeld = false; }
    void LocaleSelected(Locale*);
    void FingerDown(const Finger&);

    bool IsAnyShown() const;
    bool IsToBeRead() const;
    bool HasGoneOn();
    static bool HasLittleRoom();
    bool IsCovered();
    void UpdateObjectives();
    UIObjective& RowFor(ObjectiveElement& objective, size_t place);
    void Announce(const UIObjective& row);
    Routine ShowChanges();

    Ref<UIObjective> objectiveTemplate, subQuestTemplate;
    Ref<Object> note, paper;
    Ref<Object> container;          // of the rows
    Ref<Object> optionalSeparator;  // a line before those that are optional
    Ref<UIObjectivePopup> popup;
    Ref<Object> objectiveButton;  // in place of the note
    float aboveHeroes = 0;        // how far down the paper ends where there is little room
    float timeBeforeHideAfterStart = 5;
    float timeToRead = 0.8f;              // when all has been shown
    Ref<AudioSnapshot> levelEndSnapshot;  // how the rest sounds while the last tick is drawn

    Ref<TutoWindow> lessons;                     // once they are needed
    std::vector<Ref<UIObjective>> objectiveUIs;  // in their order
    RoutineHandle showing;
    bool objectivesChanged = false;
    bool isNewLevel = true;
    bool isFirstLook = true;  // at this level
    bool isOpen = false;      // the player wants it
    double openUntil = 0;
    bool isHeld = false;         // the end of the turn
    Ref<const Cell> heroStands;  // the selected one, in the last frame, or where he will

    BOOST_DESCRIBE_CLASS(UIObjectivesList, (UiComponent), (), (),
                         (objectiveTemplate, subQuestTemplate, note, paper, container, optionalSeparator,
                          popup, objectiveButton, aboveHeroes, timeBeforeHideAfterStart, timeToRead,
                          levelEndSnapshot))
};

}  // namespace quib
