/*
 * Turns the cell chosen through the cursor into a deed of the current tool, and shows the way
 * beforehand. Pointing only draws: for Strike and Push the planner shows a path to the cell or
 * beside its obstacle. Choosing acts: it gives the hero an order, lights the cell or wakes whoever
 * is in it. A cell with a hero chooses him instead, and when no hero is left, any choice starts
 * the level anew.
 */
#include "app/arena/ArenaHand.h"

#include <algorithm>

#include "app/arena/ArenaBattle.h"
#include "app/arena/ArenaCursor.h"
#include "battle/grid/modules/EnemyProximityDetectionModule.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/data/Enums.h"

namespace quib {

REGISTER_COMPONENT(ArenaHand)

namespace {

ArenaHero* HeroIn(const Cell& cell) {
    for (const Ref<CellElement>& element : cell.Elements())
        if (auto* hero = dynamic_cast<ArenaHero*>(element.Get())) return hero;
    return nullptr;
}

/// Whom the hero would run into there. None if he can go there.
CellElement* ObstacleIn(Cell& cell, ArenaHero& hero) {
    for (const Ref<CellElement>& element : cell.Elements())
        if (element->GetCostForTraversingElement(hero, true).IsImpassable()) return element.Get();
    return nullptr;
}

}  // namespace

void ArenaHand::OnEnabled() {
    cursor = Get<ArenaCursor>();
    planner.line = pathLine;
    planner.pathMark = pathMark;
    planner.targetMark = targetMark;
    if (InputAction* action = nextHero.Resolve())
        WhileEnabled(action->OnPerformed, &ArenaHand::NextHeroPerformed);
    if (InputAction* action = nextTool.Resolve())
        WhileEnabled(action->OnPerformed, &ArenaHand::NextToolPerformed);
    WhileEnabled(cursor->OnPointed, &ArenaHand::Pointed);
    WhileEnabled(cursor->OnChosen, &ArenaHand::Chosen);
}

void ArenaHand::OnLateFrame() {
    // A hero who is gone is replaced here by the first one in the list.
    if (!hero) ChooseNextHero();
    heroMark->SetActive(hero && hero->MainCell());
    if (hero) heroMark->transform.SetWorldPosition(hero->Owner().transform.WorldPosition());
}

void ArenaHand::Take(Tool value) {
    tool = value;
    hint->SetKey(std::string(NameOf(tool)));
    // The pointed cell stays the same, so the cursor tells nothing: the path has to be hidden or
    // shown for the new tool here.
    Pointed();
    OnToolChanged();
}

void ArenaHand::NextToolPerformed(const ActionEvent&) {
    // Wake is the last enumerator, so it leads back to Strike; a tool added after it would never
    // be reached.
    Take(tool == Tool::Wake ? Tool::Strike : Tool(int(tool) + 1));
}

void ArenaHand::Choose(ArenaHero* value) {
    planner.Clear();
    hero = value;
}

void ArenaHand::ChooseNextHero() {
    const std::vector<ArenaHero*> heroes = ArenaBattle::Current().Heroes();
    const auto current = std::ranges::find(heroes, hero.Get());
    if (heroes.empty()) return Choose(nullptr);
    // With two heroes the second leads back to the first, as does one who is no longer in the
    // list.
    Choose(current == heroes.end() || current + 1 == heroes.end() ? heroes.front() : *(current + 1));
}

void ArenaHand::Pointed() {
    Cell* cell = cursor->Pointed();
    const bool sendsHero = tool == Tool::Strike || tool == Tool::Push;
    if (!hero || !hero->MainCell() || !cell || !sendsHero || HeroIn(*cell)) return planner.Clear();
    // An obstacle comes before a drag: even while the player draws, the path becomes one that ends
    // beside it.
    if (CellElement* obstacle = ObstacleIn(*cell, *hero))
        planner.Show(*hero, hero->PathBeside(*obstacle), obstacle);
    else if (cursor->DragStart() && cursor->DragStart() == hero->MainCell())
        planner.DrawOnTo(*hero, *cell);
    else
        planner.Show(*hero, hero->PathTo(*cell));
}

void ArenaHand::Chosen(Cell& cell, bool wasPointedBefore) {
    if (ArenaBattle::Current().Heroes().empty()) return ArenaBattle::Current().StartAnew();
    if (ArenaHero* other = HeroIn(cell)) return Choose(other);
    switch (tool) {
        case Tool::Strike:
        case Tool::Push: return Send(cell, wasPointedBefore);
        case Tool::Fire: return SetOnFire(cell);
        case Tool::Wake: return Wake(cell);
    }
}

void ArenaHand::Send(Cell& cell, bool mayWalk) {
    if (!hero || !hero->MainCell()) return;
    CellElement* obstacle = ObstacleIn(cell, *hero);
    if (!obstacle && !mayWalk) return;  // first he sees the way
    ArenaHero::Order order;
    if (obstacle) {
        order.deed = tool == Tool::Push ? ArenaHero::Deed::Push : ArenaHero::Deed::Strike;
        order.target = obstacle;
    } else {
        // Copied before Clear wipes it below. One cell alone holds no step, so a way is looked for
        // instead.
        order.path = planner.Path();
        if (order.path.size() < 2) order.path = hero->PathTo(cell);  // he has come from there
    }
    planner.Clear();
    hero->Do(order);
}

void ArenaHand::SetOnFire(Cell& cell) {
    cell.HomeGrid().InstantiateInCell(*fireEffect, cell.coords);
    // Fire may destroy what stands here while the loop runs, hence the copy and the check.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements()))
        if (element) element->ReceiveAttack({.damageType = DamageType::Ignite, .origin = hero});
    ArenaBattle::Current().LetBurn();
}

void ArenaHand::Wake(Cell& cell) {
    cell.HomeGrid().InstantiateInCell(*wakeEffect, cell.coords);
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements()))
        if (element && element->Proximity()) element->Proximity()->Activate();
}

}  // namespace quib
