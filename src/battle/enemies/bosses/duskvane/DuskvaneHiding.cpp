// Hiding, and what happens to him and his clones when their glitches are opened.
#include <algorithm>
#include <limits>

#include "battle/enemies/bosses/duskvane/DuskvaneBossBehaviour.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/random/Picks.h"
#include "core/routines/Waiter.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/flow/DialoguePlayer.h"
#include "input/camera/CameraMovement.h"

namespace quib {

// Choosing the places.

static int ShortestDistanceToPlayer(glm::ivec2 coords) {
    // Without a hero on the field this maximum is returned for every place, so they all tie and
    // the stable sort keeps the order of the markers.
    int shortest = std::numeric_limits<int>::max();
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && hero->MainCell())
            shortest = std::min(shortest, GridTraversal::ManhattanDistance(hero->MainCell()->coords, coords));
    return shortest;
}

// Picks one cell near a different destination for each hider. The result either has a place for
// every chosen destination or is empty.
std::vector<glm::ivec2> DuskvaneBossBehaviour::ChooseHidingPlaces(BossElement& boss,
                                                                  const DuskvaneContext& context,
                                                                  int count) const {
    constexpr int maxTries = 100;
    std::vector<glm::ivec2> places = context.destinations;
    if (int(places.size()) > count) {
        // Farthest from the nearest hero comes first. With distances 3, 9 and 6 and two hiders,
        // the places at 9 and 6 remain.
        std::ranges::stable_sort(places, std::greater(), ShortestDistanceToPlayer);
        places.resize(count);
    }
    // The list holds the cells chosen so far as well as the destinations still to be replaced.
    // Checking against it keeps two hiders from sharing a cell and keeps anyone off those
    // destinations.
    auto isFree = [&](glm::ivec2 coords) {
        Cell* cell = boss.CurrentGrid()->TryCellAt(coords);
        return cell && std::ranges::find(places, coords) == places.end() && boss.CanTraverseCell(*cell);
    };
    for (glm::ivec2& place : places) {
        const glm::ivec2 destination = place;
        // A place that still equals its destination means nothing has been found yet, so the loop
        // stops at the first free cell or after 100 tries.
        for (int i = 0; i < maxTries && place == destination; ++i)
            if (const auto coords = destination + GridTraversal::RandomOffset(0, hideAreaSize);
                isFree(coords))
                place = coords;
        // One destination without a free cell gives up the whole choice, and Hide then returns
        // before anybody moves.
        if (!Check(place != destination,
                   "DuskvaneBossBehaviour: Could not find free cell around destination ({0}, {1})",
                   destination.x, destination.y))
            return {};
    }
    // Hide gives the first place to the boss. Unshuffled, that would be the farthest one whenever
    // the list was cut, and players could learn where to look.
    Shuffle(places);
    return places;
}

// Hiding.

Routine DuskvaneBossBehaviour::Hide(Ref<BossElement> boss, std::shared_ptr<DuskvaneContext> context,
                                    DuskvanePhase phase) {
    // The clones and the boss himself.
    const int hiders = phase.cloneCount + 1;
    if (!Check(int(context->destinations.size()) >= hiders,
               "DuskvaneBossBehaviour: Not enough destinations ({0} < {1})", context->destinations.size(),
               hiders))
        co_return;
    // Each new hiding starts the count towards maxHiddenRounds again.
    context->hiddenRounds = 0;
    const std::vector<glm::ivec2> places = ChooseHidingPlaces(*boss, *context, hiders);
    if (places.empty()) co_return;
    if (const auto movement = BossActions::ShowField()) co_await *movement;  // we have to see where he goes
    const EffectTiming timing = BossActions::Perform(*boss, hide);
    if (boss->Animation()) boss->Animation()->ChangeIdle(hiddenIdle);
    co_await UntilImpact(timing);

    std::vector<Routine> moves;
    moves.push_back(MoveAndGlitch(context, boss, places[0], phase));
    for (int i = 1; i < hiders; ++i)
        moves.push_back(MoveAndGlitch(context, &GetOrCreateClone(*boss, *context), places[i], phase));
    // They all move together, and the turn goes on when the last of them has finished.
    co_await Waiter::ForAllEnumerator(*boss, std::move(moves));
    if (!std::exchange(context->bossFirstHide, true))
        co_await PlayDialogue(bossFirstHide, DialoguePlayer::Skip::Allowed);
}

/// Appears in his cell. Clones that are still on their way out aren't reused.
BossPartElement& DuskvaneBossBehaviour::GetOrCreateClone(BossElement& boss, DuskvaneContext& context) const {
    Cell& cell = *boss.MainCell();
    Grid& grid = cell.HomeGrid();
    // Inactive clones are free: HitCloneAndDisable switches them off once their hit clip is over.
    const auto waiting = std::ranges::find_if(
        context.clones, [](const Ref<BossPartElement>& clone) { return !clone->Owner().IsActive(); });
    if (waiting == context.clones.end()) {
        BossPartElement& clone = grid.InstantiateElement(*cloneTemplate, cell.coords);
        // Listed so that a later hiding can reuse it, and so that an opened glitch can be matched
        // to it.
        context.clones.push_back(&clone);
        cell.AddElement(clone);
        return clone;
    }
    BossPartElement& clone = **waiting;
    // A reused clone is still where it was switched off, so it is moved to his cell before it
    // shows. Being active also keeps the next call from picking the same clone again.
    clone.Owner().transform.SetLocalPosition(grid.LocalPointForCell(cell));
    clone.Owner().SetActive(true);
    cell.AddElement(clone);
    return clone;
}

/// Whether another hider is just passing through. A glitch would cover him, too, and break when he moves on.
static bool IsSomebodyPassing(const MovingElement& hider, const DuskvaneContext& context) {
    return std::ranges::any_of(hider.MainCell()->Elements(), [&](const Ref<CellElement>& element) {
        return element != &hider && (element->Is(ElementKind::Boss) ||
                                     std::ranges::find(context.clones, element) != context.clones.end());
    });
}

// Takes a hider over some detours to his cell and puts a glitch on him there. Each wait may
// outlast the mover's stay on the grid, so his cell is checked again before it is used.
Routine DuskvaneBossBehaviour::MoveAndGlitch(std::shared_ptr<DuskvaneContext> context,
                                             Ref<MovingElement> mover, glm::ivec2 coords,
                                             DuskvanePhase phase) {
    constexpr int maxDraws = 11;
    const float speed = phase.hideSpeed.Random();
    // A rejected stop costs a draw but doesn't count as a detour. If two detours are wanted and
    // the first and third draws are rejected, the loop ends after four draws. After eleven he goes
    // on with fewer detours than wanted.
    for (int draws = 0, stops = 0; draws < maxDraws && stops < phase.layoversWhenHiding; ++draws) {
        const glm::ivec2 stop =
            RandomElement(context->destinations) + GridTraversal::RandomOffset(0, hideAreaSize);
        // Not his final cell, which he would visit too early, nor the cell he is in, nor one
        // outside the grid.
        if (stop == coords || stop == mover->MainCell()->coords ||
            !mover->CurrentGrid()->ValidateCellCoords(stop))
            continue;
        co_await mover->MoveTo(stop, speed);
        if (!mover->MainCell()) co_return;
        ++stops;
    }
    co_await mover->MoveTo(coords, speed);
    // This wait can end because the hiders of one round have different final cells: another one in
    // this cell is still on his way. It also ends if the mover himself loses his cell, hence the
    // check after it.
    co_await While([&] { return mover->MainCell() && IsSomebodyPassing(*mover, *context); });
    if (!mover->MainCell()) co_return;
    Cell& cell = *mover->MainCell();
    GlitchElement& glitch = cell.HomeGrid().InstantiateElement(*RandomElement(phase.glitches), cell.coords);
    cell.AddElement(glitch);
    // From here on, opening the glitch leads to OnGlitchCellChanged, which finds out who was under
    // it.
    glitch.OnCellChanged.Subscribe(this, &DuskvaneBossBehaviour::OnGlitchCellChanged);
    context->cloneGlitches.push_back(&glitch);
}

/// A second chance for players who looked away when he hid.
void DuskvaneBossBehaviour::ShowGiveaway(const BossElement& boss, const DuskvaneContext& context) const {
    // His glitch is the one that shares his cell. If there is none, nothing is shown.
    const auto his = std::ranges::find(context.cloneGlitches, boss.MainCell(), &CellElement::MainCell);
    if (his != context.cloneGlitches.end() && (*his)->Animation()) (*his)->Animation()->ChangeIdle(giveaway);
}

// Being found.

static Routine HitCloneAndDisable(Ref<BossPartElement> clone) {
    if (AnimationModule* animation = clone->Animation())
        co_await AwaitIfAny(animation->PlayAnimationAndWait(AnimationType::Hit));
    // Now GetOrCreateClone may take it again. Until the clip has ended it counts as busy.
    clone->Owner().SetActive(false);
}

/// An opened glitch has left its cell and has no hitpoints; one removed with the level still has some. In the
/// rehearsal that predicts a turn he is never found: the damage spared to the heroes would give away where he
/// is.
void DuskvaneBossBehaviour::OnGlitchCellChanged(Cell* oldCell, std::span<const Ref<Cell>>,
                                                CellElement& element) {
    BossElement* boss = BossElement::Main();
    if (element.MainCell() || !element.IsDepleted() || !boss || World::Current().IsRehearsal()) return;
    const auto context = ContextOf(*boss);
    if (!context) return;
    // Removed before Reveal runs, which attacks every glitch left in this list and would otherwise
    // hit the opened one again.
    std::erase(context->cloneGlitches, &element);
    if (oldCell == boss->MainCell()) {
        // He is already out. When he comes out by himself, Reveal opens his own glitch too, and
        // without this check that would count as a find and make him Dizzy.
        if (context->currentPattern == Pattern::Dizzy || context->currentPattern == Pattern::Timeout) return;
        Reveal(*boss, *context, dynamic_cast<GlitchElement*>(&element));
        if (!std::exchange(context->bossFirstStunned, true))
            Battle().QueueCoroutine(OnBossFirstStunned(boss));
        return;
    }
    // A glitch that covered neither him nor a clone has no further effect.
    const auto clone = std::ranges::find(context->clones, oldCell, &CellElement::MainCell);
    if (clone != context->clones.end()) boss->Start(HitCloneAndDisable(*clone));
}

// Brings him out and opens all remaining glitches, so that the clones are exposed with him. A find
// makes him vulnerable for a while; coming out by himself leaves his hitpoints as they are.
void DuskvaneBossBehaviour::Reveal(BossElement& boss, DuskvaneContext& context, GlitchElement* found) {
    constexpr int deadly = 100;
    // Calls off a strike that is already marked: with the pattern changed below, his next turn no
    // longer leads to Attack.
    boss.marks.ClearMarks(MarkTag::Attack);
    BossActions::Perform(boss, reveal);
    if (found) {
        context.currentPattern = Pattern::Dizzy;
        context.dizzyRemainingRounds = dizzyRounds;
        boss.Hitpoints()->SetEnabled(true);
        found->SetHitpointsEnabled(boss, true);
        // Remembered so that OnBossDamaged can switch these hitpoints off again after the first
        // hit.
        context.foundIn = found;
        if (boss.Animation()) boss.Animation()->ChangeIdle(dizzyIdle);
    } else {
        context.currentPattern = Pattern::Timeout;
        if (boss.Animation()) boss.Animation()->ResetIdle();
    }
    // Loops over a copy, because an opened glitch comes back through OnGlitchCellChanged, which
    // erases it from the original list. The pattern has to be set by then, as that method reads
    // it.
    for (const Ref<GlitchElement>& glitch : std::vector(context.cloneGlitches))
        if (glitch)
            glitch->ReceiveAttack({.damage = deadly,
                                   .damageType = DamageType::CleanGlitch,
                                   .origin = &boss,
                                   .attacker = &boss});
}

Routine DuskvaneBossBehaviour::OnBossFirstStunned(Ref<BossElement> boss) {
    // This runs from the battle's queue, so he may be gone by then. The dialogue plays in either
    // case.
    if (boss) FocusOnBoss(*boss);
    co_await PlayDialogue(bossFirstStunned, DialoguePlayer::Skip::Allowed);
}

}  // namespace quib
