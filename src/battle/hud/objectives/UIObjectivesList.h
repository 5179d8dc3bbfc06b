#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class AudioSnapshot;
struct Finger;
class Locale;
class UiText;
}  // namespace engine

namespace quib {

class Cell;
class ObjectiveElement;
class TutoWindow;
class UIObjective;
enum class BattleUIElements;
enum class InputType;
enum class Phase;

/// The objectives, on a note on the heroes' bed, where it covers nothing of the field. It stays there until
/// the player puts it away, and then turns into a button. For those who play with their fingers it is only
/// shown in the first seconds of a level, when something on it has changed, and when they open it or look
/// around: it leaves as soon as they do anything else.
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
    void FingerDown(const Finger& finger);
    void InputTypeChanged(InputType from, InputType to);

    bool IsAnyShown() const;
    bool IsToBeRead() const;
    bool HasHeroMoved();
    bool IsCovered();
    void LiftBed(bool isNoteThere);
    void UpdateObjectives();
    UIObjective& RowFor(ObjectiveElement& objective, size_t place);
    static bool LeavesByItself();
    static bool IsNews(const UIObjective& row);
    Routine ShowChanges();
    Routine ShowPopup(Ref<UIObjective> row);
    void HidePopup();

    Ref<UIObjective> objectiveTemplate, subQuestTemplate;
    Ref<Object> note;                           // as large as there is room
    Ref<Object> paper;                          // on the note; shrinks if the list is long
    Ref<Object> bed;                            // behind the note; rises until the blanket shows
    Ref<Object> besideBed;                      // a part of it that stays down, where no field is
    Ref<Object> container;                      // of the rows
    Ref<Object> optionalSeparator;              // a line before the optional ones
    Ref<Object> objectiveButton;                // in place of the note
    Ref<Object> popupContainer;                 // at the top of the screen, for great news
    Ref<Object> popupObjective, popupSubQuest;  // in it
    Ref<UiText> popupObjectiveText, popupSubQuestText;
    float popupSeconds = 1.3f;
    float aboveHelp = 0;  // offset, above the help shown while the player looks around
    float timeBeforeHideAfterStart = 5;
    float timeToRead = 1.2f;              // after everything has been shown
    float levelEndSnapshotOutTime = -1;   // seconds; negative: the usual time
    Ref<AudioSnapshot> levelEndSnapshot;  // how the rest sounds while the last tick is drawn

    Ref<TutoWindow> lessons;                     // found when first needed
    std::vector<Ref<UIObjective>> objectiveUIs;  // in display order
    RoutineHandle showing;
    bool objectivesChanged = false;
    bool isNewLevel = true;
    bool isOpen = false;           // opened by the player
    double openUntil = 0;          // end of an automatic opening; 0 once he has closed it
    float lift = 0;                // how far the bed is raised now
    Ref<const Cell> lastHeroCell;  // where the selected hero stood, or would, in the last frame

    BOOST_DESCRIBE_CLASS(UIObjectivesList, (UiComponent), (), (),
                         (objectiveTemplate, subQuestTemplate, note, paper, bed, besideBed, container,
                          optionalSeparator, objectiveButton, popupContainer, popupObjective, popupSubQuest,
                          popupObjectiveText, popupSubQuestText, popupSeconds, aboveHelp,
                          timeBeforeHideAfterStart, timeToRead, levelEndSnapshot, levelEndSnapshotOutTime))
};

}  // namespace quib
