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
enum class BattleUIElements;
enum class Phase;

/// What the player has to do, on a note that lies on the heroes' bed, where nothing of the field is. It is
/// there in the first seconds of a level, when something on it has changed, and when the player opens it or
/// looks around, until he does anything else. Then it is a button.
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
    void Triggered(BattleUIElements element);
    void ObjectivesChanged() { objectivesChanged = true; }
    Routine BeforeLevelEnd();
    void LocaleSelected(Locale*);
    void FingerDown(const Finger&);

    bool IsAnyShown() const;
    bool IsToBeRead() const;
    bool HasGoneOn();
    bool IsCovered();
    void LiftBed(bool isNoteThere);
    void UpdateObjectives();
    UIObjective& RowFor(ObjectiveElement& objective, size_t place);
    static bool IsNews(const UIObjective& row);
    Routine ShowChanges();

    Ref<UIObjective> objectiveTemplate, subQuestTemplate;
    Ref<Object> note;               // as large as there is room
    Ref<Object> paper;              // on it, smaller if it is a long one
    Ref<Object> bed;                // stands behind the note, so high that the blanket shows
    Ref<Object> container;          // of the rows
    Ref<Object> optionalSeparator;  // a line before those that are optional
    Ref<Object> objectiveButton;    // in place of the note
    float aboveHelp = 0;            // that is there while the player looks around
    float timeBeforeHideAfterStart = 5;
    float timeToRead = 1.2f;              // when all has been shown
    Ref<AudioSnapshot> levelEndSnapshot;  // how the rest sounds while the last tick is drawn

    Ref<TutoWindow> lessons;                     // once they are needed
    std::vector<Ref<UIObjective>> objectiveUIs;  // in their order
    RoutineHandle showing;
    bool objectivesChanged = false;
    bool isNewLevel = true;
    bool isOpen = false;         // the player wants it
    double openUntil = 0;        // by itself; 0 if he doesn't want that
    float lift = 0;              // of the bed, now
    Ref<const Cell> heroStands;  // the selected one, in the last frame, or where he will

    BOOST_DESCRIBE_CLASS(UIObjectivesList, (UiComponent), (), (),
                         (objectiveTemplate, subQuestTemplate, note, paper, bed, container, optionalSeparator,
                          objectiveButton, aboveHelp, timeBeforeHideAfterStart, timeToRead, levelEndSnapshot))
};

}  // namespace quib
