/*
 * Decides in each frame whether the objectives appear as a note, as a button or not at all, and
 * brings the rows up to date after a change. Events leave flags and times behind:
 * objectivesChanged asks for ShowChanges, which OnFrame starts while the player plans or the level
 * ends. That routine matches the rows to the graph, then lets them animate one by one. IsToBeRead
 * combines the phase with isOpen, the player's choice, and openUntil, the end of an automatic
 * opening.
 */
#include "battle/hud/objectives/UIObjectivesList.h"

#include <algorithm>
#include <cmath>

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/display/ObjectivesPopup.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/objectives/UIObjective.h"
#include "battle/hud/windows/TutoWindow.h"
#include "core/ui/UiPlaces.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/input/Fingers.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/UiText.h"
#include "input/InputManager.h"
#include "presentation/audio/AudioManager.h"
#include "ui/buttons/QuibButton.h"
#include "ui/layout/AnimatedVisibility.h"
#include "ui/layout/PhoneLayout.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(UIObjectivesList)
REGISTER_CALL(UIObjectivesList, ClickOnObjectiveButton)

void UIObjectivesList::OnEnabled() {
    Battleground& battle = Battleground::Current();
    WhileEnabled(battle.OnPhaseChanged, &UIObjectivesList::PhaseChanged);
    WhileEnabled(battle.activeElements.OnTriggered, &UIObjectivesList::Triggered);
    WhileEnabled(battle.OnBeforeLevelEnd, &UIObjectivesList::BeforeLevelEnd);
    WhileEnabled(ObjectiveGraph::Current().OnObjectivesChanged, &UIObjectivesList::ObjectivesChanged);
    WhileEnabled(World::Current().Part<Locales>().OnSelected, &UIObjectivesList::LocaleSelected);
    WhileEnabled(World::Current().Part<Fingers>().OnDown, &UIObjectivesList::FingerDown);
    if (InputManager* input = InputManager::Main())
        WhileEnabled(input->OnCurrentInputTypeChanged, &UIObjectivesList::InputTypeChanged);
    isOpen = !LeavesByItself();
    // Asks for a first pass, as changes before this moment weren't heard.
    objectivesChanged = true;
}

/// The progress of an objective changes without an event from the graph.
void UIObjectivesList::PhaseChanged(Phase, Phase to) {
    if (to == Phase::PlayerPlanification || to == Phase::LevelEnd) objectivesChanged = true;
    if (to == Phase::LevelStart) {
        isNewLevel = true;
        isOpen = !LeavesByItself();
    }
    // Also keeps a pass that is already animating from opening the note again, since ShowChanges
    // sets a new end only if this is above 0.
    if (to == Phase::PlayerResolution) openUntil = 0;
    if (to == Phase::LevelEnd && ObjectiveGraph::Current().HasReachedFinalObjective())
        AudioManager::Instance()->TransitionToSnapshot(*this, levelEndSnapshot.Get());
}

/// The end of the level waits until the player has seen the last tick.
Routine UIObjectivesList::BeforeLevelEnd() {
    if (IsAnyShown()) {
        // Starts the last pass itself if OnFrame hasn't done so yet, so that there is something to
        // wait for.
        if (objectivesChanged && !showing.IsRunning()) Start(ShowChanges(), showing);
        co_await RoutineHandle(showing);
        // ShowChanges has left the end of the reading time in openUntil. If it is 0, the wait is
        // over at once.
        co_await While([this] { return World::Current().time.Exact(Clock::Scaled) < openUntil; });
    }
    AudioManager::Instance()->ResetSnapshot(*this, levelEndSnapshot.Get(), levelEndSnapshotOutTime);
}

void UIObjectivesList::OnDisabled() {
    HidePopup();
    AudioManager::Instance()->ResetSnapshot(*this, levelEndSnapshot.Get());
}

void UIObjectivesList::ClickOnObjectiveList() {
    isOpen = false;
    openUntil = 0;
}

/// The same key opens and closes it.
void UIObjectivesList::Triggered(BattleUIElements element) {
    if (element != BattleUIElements::Objectives) return;
    if (IsToBeRead())
        ClickOnObjectiveList();
    else if (objectiveButton->IsActive())
        objectiveButton->Get<QuibButton>()->Press();
}

void UIObjectivesList::LocaleSelected(Locale*) {
    for (const Ref<UIObjective>& row : objectiveUIs)
        row->UpdateText();
}

bool UIObjectivesList::IsAnyShown() const {
    return std::ranges::any_of(objectiveUIs,
                               [](const Ref<UIObjective>& row) { return row->Owner().IsActive(); });
}

/// A lesson says what to do now, and lies where the button is.
bool UIObjectivesList::IsCovered() {
    if (!lessons) lessons = World::Current().scenes.FindFirst<TutoWindow>();
    return lessons && lessons->IsBesideField();
}

/// Whether the player has moved his hero on, or selected the other one.
bool UIObjectivesList::HasHeroMoved() {
    const BattleCommander* commander = Battleground::Current().Commander();
    PlayerElement* hero = commander ? commander->Selected() : nullptr;
    const Cell* now = hero ? hero->GhostOrOwnCell() : nullptr;
    const Ref<const Cell> before = std::exchange(lastHeroCell, now);
    // Without a cell both before and now there is nothing to compare, so selecting a first hero is
    // no move.
    return before && now && before != now;
}

static bool LeavesFor(InputType type) {
    return type == InputType::Touch || (type == InputType::Undefined && PhoneLayout::IsOnPhone());
}

bool UIObjectivesList::LeavesByItself() {
    const InputManager* input = InputManager::Main();
    return !input || LeavesFor(input->CurrentInputType());
}

void UIObjectivesList::InputTypeChanged(InputType from, InputType to) {
    // Only a change between touch and the other ways of playing counts. Going from gamepad to
    // mouse leaves the note as the player left it.
    if (LeavesFor(from) != LeavesFor(to)) isOpen = !LeavesFor(to);
}

/// Closes the note. Whatever lies below it still gets the touch.
void UIObjectivesList::FingerDown(const Finger& finger) {
    const MenuManager* menus = MenuManager::Instance();
    if (menus && menus->CaptureInput()) return;
    // When the note leaves by itself, a touch anywhere closes it; otherwise only one on the paper
    // does.
    if (LeavesByItself() || GetScreenRect(UiRect::Of(*paper)).Contains(finger.place)) ClickOnObjectiveList();
}

static bool LooksAround() {
    const auto* input = BattleInputManager::Main();
    return input && input->CameraMode();
}

bool UIObjectivesList::IsToBeRead() const {
    const Phase phase = Battle().CurrentPhase();
    // Here it only matters whether openUntil is set, not whether its time has passed, and isOpen
    // doesn't count.
    if (phase == Phase::LevelEnd) return openUntil > 0;  // until the interface leaves
    if (phase != Phase::PlayerPlanification) return false;
    return isOpen || LooksAround() || World::Current().time.Exact(Clock::Scaled) < openUntil;
}

void UIObjectivesList::OnFrame() {
    const Battleground& battle = Battleground::Current();
    const Phase phase = battle.CurrentPhase();
    const bool isPlanning = phase == Phase::PlayerPlanification;
    // ShowChanges clears the flag near its start. A change that comes later in a pass sets it
    // again, and the next pass follows when this one has ended.
    if (objectivesChanged && (isPlanning || phase == Phase::LevelEnd) && !showing.IsRunning())
        Start(ShowChanges(), showing);
    const bool isAny = IsAnyShown() && !BattleInputManager::IsConfirmHeld() && !IsCovered() &&
                       battle.activeElements.Has(BattleUIElements::Objectives);
    // HasHeroMoved stands first because it remembers the cell whenever it is called. Behind the
    // other conditions it would be skipped at times, and then compare with a cell from long ago.
    if (HasHeroMoved() && isPlanning && LeavesByItself()) ClickOnObjectiveList();
    const bool isRead = IsToBeRead();
    // With a note of 300 by 200 and a paper of 250 by 400 the ratios are 1.2 and 0.5, so the paper
    // is scaled to 0.5. The 1 in the minimum keeps a short list from being enlarged.
    const glm::vec2 room = UiRect::Of(*note).LocalRect().size / UiRect::Of(*paper).LocalRect().size;
    UiRect::Of(*paper).SetAnchoredPosition({0, LooksAround() ? aboveHelp : 0});
    paper->transform.SetLocalScale(glm::vec3(std::min({room.x, room.y, 1.0f})));
    AnimatedVisibility::Show(*note, isAny && isRead);
    LiftBed(isAny && isRead);
    AnimatedVisibility::Show(*objectiveButton, isAny && !isRead && isPlanning);
}

void UIObjectivesList::LiftBed(bool isNoteThere) {
    constexpr float belowBlanket = 34, most = 88, perSecond = 200;
    const float scale = paper->transform.LocalScale().y * note->transform.LocalScale().y;
    const float height = UiRect::Of(*paper).LocalRect().size.y * scale;
    // A paper 100 high lifts the bed by 66, one of 150 by no more than 88, and one below 34 not at
    // all.
    const float wanted = isNoteThere ? std::clamp(height - belowBlanket, 0.0f, most) : 0;
    const float step = World::Current().time.Delta(Clock::Unscaled) * perSecond;
    // Goes at most one step towards the goal, up or down, and never past it. The full 88 take 0.44
    // seconds.
    lift += std::clamp(wanted - lift, -step, step);
    if (!bed) return;
    UiRect& place = UiRect::Of(*bed);
    // The pivot is a fraction of the height: a lift of 88 on a bed 400 high gives -0.22. Lowering
    // the pivot raises the bed and leaves its anchored position alone.
    const glm::vec2 pivot(0, -lift / place.SizeDelta().y);  // its position depends on the screen
    if (place.Pivot() == pivot) return;
    place.SetPivot(pivot);
    // It would rise with the bed, so it is moved down by the same amount.
    if (besideBed) UiRect::Of(*besideBed).SetAnchoredPosition({0, -lift});
}

/// Optional objectives are only news when they are ticked.
bool UIObjectivesList::IsNews(const UIObjective& row) {
    return row.Owner().IsActive() &&
           (row.WillBeTicked() ||
            (row.IsNewlyActive() && !HasAny(row.Element()->State(), ObjectiveState::Optional)));
}

/// Waits a frame, to show simultaneous changes together. The graph forgets the objectives when the level is
/// over, but the player still wants to see the last tick.
Routine UIObjectivesList::ShowChanges() {
    co_await NextFrame();
    objectivesChanged = false;
    if (Battle().CurrentPhase() != Phase::LevelEnd) UpdateObjectives();
    // The loop below waits between the rows, so it goes over a copy that a change of objectiveUIs
    // can't upset.
    const auto rows = objectiveUIs;
    // Keeps the note open however long the rows take. The real end is set after the last one.
    if (std::ranges::any_of(rows, [](const Ref<UIObjective>& row) { return IsNews(*row); }))
        openUntil = INFINITY;
    if (!note->IsActive()) co_await Wait::ForSeconds(0.4);
    for (const Ref<UIObjective>& row : rows)
        if (row && row->Owner().IsActive()) {
            if (row->WantsPopup()) co_await ShowPopup(row);
            co_await row->ShowChanges();
        }
    // Reading the flag clears it, so with the default times the first pass of a level leaves 5
    // seconds and later ones 1.2.
    const float time = std::exchange(isNewLevel, false) ? timeBeforeHideAfterStart : timeToRead;
    if (openUntil > 0) openUntil = World::Current().time.Exact(Clock::Scaled) + time;  // he hasn't closed it
}

Routine UIObjectivesList::ShowPopup(Ref<UIObjective> row) {
    const bool isSubQuest = HasAny(row->Element()->State(), ObjectiveState::Optional);
    popupObjective->SetActive(!isSubQuest);
    popupSubQuest->SetActive(isSubQuest);
    (isSubQuest ? popupSubQuestText : popupObjectiveText)->SetText(row->Element()->Description());
    // This state lies outside the list, so whatever ends the popup has to go through HidePopup, as
    // OnDisabled does.
    ObjectivesPopup::Current().isShown = true;
    AnimatedVisibility::Show(*popupContainer, true);
    co_await Wait::ForSeconds(popupSeconds);
    HidePopup();
}

void UIObjectivesList::HidePopup() {
    ObjectivesPopup::Current().isShown = false;
    if (popupContainer) AnimatedVisibility::Show(*popupContainer, false);
}

// Follows the order of the graph. RowFor brings the matching row to index i, so after the loop the
// rows behind the last objective belong to none of the current ones and are destroyed.
void UIObjectivesList::UpdateObjectives() {
    const auto& objectives = ObjectiveGraph::Current().CurrentObjectives();
    int place = 0;
    bool isAnyAbove = false, isSeparated = false;
    for (size_t i = 0; i < objectives.size(); ++i) {
        UIObjective& row = RowFor(*objectives[i], i);
        const bool isShown = objectives[i]->IsShownInUI();
        if (isShown && isAnyAbove && !isSeparated &&
            HasAny(objectives[i]->State(), ObjectiveState::Optional)) {
            isSeparated = true;
            optionalSeparator->SetSiblingIndex(place++);
        }
        row.Owner().SetSiblingIndex(place++);
        row.Owner().SetActive(isShown);
        isAnyAbove |= isShown;
    }
    optionalSeparator->SetActive(isSeparated);
    for (size_t i = objectives.size(); i < objectiveUIs.size(); ++i)
        objectiveUIs[i]->Owner().Destroy();
    objectiveUIs.resize(objectives.size());
}

// Rows before this place are settled, so the search starts here, and the places have to be asked
// for in ascending order. A row found further back changes places with the one here, which a later
// call can still find.
UIObjective& UIObjectivesList::RowFor(ObjectiveElement& objective, size_t place) {
    const auto from = objectiveUIs.begin() + ptrdiff_t(place);
    auto row = std::find_if(from, objectiveUIs.end(),
                            [&](const Ref<UIObjective>& one) { return one->Element() == &objective; });
    if (row == objectiveUIs.end()) {
        const bool isSubQuest = HasAny(objective.State(), ObjectiveState::Optional);
        Object& added = Copy((isSubQuest ? subQuestTemplate : objectiveTemplate)->Owner(), container.Get());
        // Inserting makes the old iterators invalid, so row is taken from the result and begin()
        // is asked again below. The new row already lies at its place, and the swap then changes
        // nothing.
        row = objectiveUIs.insert(from, added.Get<UIObjective>());
        (*row)->SetElement(objective);
    }
    std::iter_swap(row, objectiveUIs.begin() + ptrdiff_t(place));
    return *objectiveUIs[place];
}

}  // namespace quib
