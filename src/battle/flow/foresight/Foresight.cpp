/*
 * Keeps a rehearsal of the turn up to date while the player plans, and turns its report into marks
 * and into answers for displays. FrameOver drives it: it asks when something is outdated and no
 * tasks are running, and takes the answer as soon as there is one. In the copy, PlayTurn adopts
 * the plans, runs frames until the observer calls the turn over, and returns the report as text.
 * Elements are identified by their position in field.elements, so the field must not change
 * between the making of the copy and the reading of its answer.
 */
#include "battle/flow/foresight/Foresight.h"

#include <algorithm>
#include <utility>

#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/IHidingPlace.h"
#include "battle/flow/foresight/ILooksForHeroes.h"
#include "battle/flow/heroes/PlannedTurn.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/data/Record.h"
#include "engine/frame/Tasks.h"

namespace quib {

REGISTER_COMPONENT(Foresight)

void Foresight::OnEnabled() {
    InstanceOf<Foresight>() = this;
    Battleground& battle = Battleground::Current();
    WhileEnabled(battle.OnPhaseChanged, &Foresight::PhaseChanged);
    WhileEnabled(battle.heroes.OnAttacksMarked, &Foresight::PlansChanged);
    WhileEnabled(World::Current().OnFrameOver, &Foresight::FrameOver);
}

void Foresight::OnDisabled() {
    rehearsal.reset();
    outcome = {};
    ClearCorrections();
}

const ElementOutcome* Foresight::Of(const CellElement& element) {
    const Foresight* main = InstanceOf<Foresight>().Get();
    const bool isHiding = !element.UIVisible() && element.Is(ElementKind::Boss);
    if (!main || main->outcome.elements.empty() || isHiding) return nullptr;
    const TurnObserver::Field& known = main->field.elements;
    // Outcomes have the same order as the field, so the position found here leads to the right
    // one. An element that has joined since the copy was made isn't found and gives null.
    const auto found = std::ranges::find(known, &element, &Ref<CellElement>::Get);
    return found == known.end() || dynamic_cast<const IHidingPlace*>(&element)
               ? nullptr
               : &main->outcome.elements[found - known.begin()];
}

void Foresight::PhaseChanged(Phase, Phase to) {
    // The copy is dropped at each change of phase, but the outcome stays until the next planning
    // begins, so it can still be shown while the turn is played.
    rehearsal.reset();
    if (to != Phase::PlayerPlanification) return;
    outcome = {};
    ClearCorrections();
}

void Foresight::FrameOver() {
    const World& world = World::Current();
    // The copy contains this component as well, and must not start a rehearsal of its own.
    if (world.IsRehearsal() || Battle().CurrentPhase() != Phase::PlayerPlanification) return;
    if (isOutdated && !world.tasks.IsAnyRunning()) Ask();
    if (const auto told = rehearsal ? rehearsal->Answer() : std::nullopt) Take(*told);
}

Foresight::FieldState Foresight::FieldState::Now() {
    FieldState now;
    for (const Ref<CellElement>& one : Battle().AllElements()) {
        // Ghosts belong to the plans. If they counted, a changed plan would look like a changed
        // field and cost a new copy.
        if (one->Is(ElementKind::PlayerGhost)) continue;
        now.elements.push_back(one);
        // The three lists stay parallel: an element without a cell or hitpoints is entered with
        // null or 0, not left out.
        now.cells.push_back(one->MainCell());
        now.hitpoints.push_back(one->Hitpoints() ? one->Hitpoints()->Hitpoints() : 0);
    }
    return now;
}

/// The copy is made at the start of the turn, and again whenever something other than the plans has changed.
/// The change, the new copy and the first question to it get a frame each, since all take time.
void Foresight::Ask() {
    // The first two branches leave isOutdated set, so FrameOver returns here in a later frame for
    // the next step. The field has to be stored before the copy is made, since PlayTurn reads it
    // there.
    if (FieldState now = FieldState::Now(); now != field) {
        field = std::move(now);
        outcome = {};
        rehearsal.reset();
    } else if (!rehearsal) {
        rehearsal.emplace([this](const std::string& plans) { return PlayTurn(plans); });
    } else {
        isOutdated = false;
        rehearsal->Ask(ToJson(PlannedTurn::Now()));
    }
}

/// Runs in the copy.
std::string Foresight::PlayTurn(const std::string& plans) const {
    constexpr double frameSeconds = 1.0 / 60;  // as on most screens: longer ones could change who comes first
    // 3600 frames of 1/60 second are one minute of game time. If the turn isn't over by then, the
    // report covers what has happened so far.
    constexpr int mostFrames = 3600;
    PlannedTurn planned;
    // Take treats the empty text as a failure.
    if (!FromJson(planned, plans, "plans") || !planned.TakeOver()) return "";
    // Has to come before the observer is made, since that reads the marks at once.
    ClearCorrections();
    TurnObserver observer(field.elements);
    Battleground::Current().EndPlayerMovement();
    for (int frame = 0; frame < mostFrames && !observer.IsTurnOver(); ++frame)
        World::Current().RunFrame(frameSeconds);
    return observer.Report().ToText();
}

/// After a failure a new copy is made, which already knows the plans. It gives up after a few attempts: the
/// plans may trigger a bug in the game, or the system may not support copies.
void Foresight::Take(const std::string& told) {
    ClearCorrections();
    outcome = TurnOutcome::FromText(told, field.elements.size());
    if (outcome.elements.empty()) {
        rehearsal.reset();
        constexpr int mostFailures = 3;
        // The third failure in a row clears the flag, which ends the attempts until a plan
        // changes. After that, up to three more follow.
        isOutdated = ++failures % mostFailures != 0;
        return;
    }
    failures = 0;
    CorrectMarks();
    MarkLandings();
    for (size_t i = 0; i < outcome.elements.size(); ++i)
        if (CellElement* culprit = outcome.elements[i].hurtHeroes != 0 ? field.elements[i].Get() : nullptr)
            OnHarmPredicted(*culprit);
}

void Foresight::CorrectMarks() {
    for (const MarkCorrection& one : outcome.corrections) {
        CellElement* element = field.elements[one.number].Get();
        if (!element || !element->MainCell() || !element->UIVisible()) continue;
        if (one.kind != MarkCorrection::WillMark)
            element->marks.Correct(element->CurrentGrid()->CellAt(one.place),
                                   one.kind == MarkCorrection::WillStrike);
        else if (const Object* gaze = dynamic_cast<const ILooksForHeroes&>(*element).GazeMark())
            element->marks.MarkCell(one.place, {.mark = *gaze, .color = Color()});
    }
    // An idle hero has finished without carrying out his attack, so none of his marked cells will
    // be struck.
    for (size_t i = 0; i < outcome.elements.size(); ++i)
        if (CellElement* idle = outcome.elements[i].isIdle ? field.elements[i].Get() : nullptr)
            for (const Ref<CellMark>& mark : idle->marks.EnumerateMarks(MarkTag::Attack))
                idle->marks.Correct(*mark->cell, false);
}

void Foresight::ClearCorrections() const {
    for (const Ref<CellElement>& one : field.elements)
        if (one) {
            one->marks.ClearCorrections();
            if (dynamic_cast<const ILooksForHeroes*>(one.Get())) one->marks.ClearMarks(MarkTag::None);
        }
}

/// These marks disappear with those of the attacks, when a plan changes.
void Foresight::MarkLandings() {
    MovingElement* main = Battleground::Current().MainPlayer();
    for (size_t i = 0; i < outcome.elements.size(); ++i) {
        auto* moving = dynamic_cast<MovingElement*>(field.elements[i].Get());
        const bool isSeen = moving && (moving->UIVisible() || moving->Is(ElementKind::GhostEnemy));
        const Cell* cell = isSeen ? moving->GhostOrOwnCell() : nullptr;
        const glm::ivec2 place = outcome.elements[i].place;
        // Whoever ends where he, or his ghost, already stands needs no mark.
        if (!cell || cell->coords == place) continue;
        const bool isHero = moving->Is(ElementKind::Player);
        // Marks belong to an element: a hero holds his own, and the main player holds those for
        // all others.
        MovingElement* marking = isHero ? moving : main;
        if (const Ref<Object>& mark = isHero ? landingMark : stopMark; mark && marking)
            marking->marks.MarkCell(
                place, {.mark = *mark, .tag = MarkTag::Attack, .color = Color(), .isCertain = true});
    }
}

}  // namespace quib
