#include "app/player/Situation.h"

#include <algorithm>

#include "battle/elements/switches/SwitchElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/ILooksForHeroes.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {
namespace {

/// The doors of a level, and what opens them.
struct DoorView {
    struct Opener {
        glm::ivec2 place;
        bool isButton;  // only works while somebody stands on it
        DistanceMap::Doors doors;
    };

    /// The doors that stay shut when this opener is used.
    DistanceMap::Doors ShutAfter(const Opener& opener) const;

    DistanceMap::Doors shut;         // includes those that are only held open
    DistanceMap::Doors shutForGood;  // without a button to hold them open
    std::vector<Opener> openers;
};

DistanceMap::Doors DoorView::ShutAfter(const Opener& opener) const {
    DistanceMap::Doors after = shut;
    for (const CellElement* door : opener.doors)
        if (std::erase(after, door) == 0) after.push_back(door);
    return after;
}

/// Finds the doors and their openers. A hero on a button holds its door open for the other one.
DoorView LookAtDoors(const Battleground& battle) {
    DoorView view;
    auto standsAt = [&](glm::ivec2 place, auto isMeant) {
        return std::ranges::any_of(battle.CurrentGrid()->CellAt(place).Elements(), isMeant);
    };
    auto addOpener = [&](glm::ivec2 place, bool isButton, const CellElement& door) {
        auto known = std::ranges::find(view.openers, place, &DoorView::Opener::place);
        if (known == view.openers.end())
            known = view.openers.insert(view.openers.end(), {place, isButton, {}});
        known->doors.push_back(&door);
    };
    for (const Ref<CellElement>& door : battle.AllElements()) {
        if (!door->Is(ElementKind::Door)) continue;
        bool isHeld = false;
        const LevelTasks openers = LevelTasks::For(*door);
        for (glm::ivec2 place : openers.places) {
            const bool isButton = standsAt(place, [](const Ref<CellElement>& element) {
                const auto* one = dynamic_cast<const SwitchElement*>(element.Get());
                return one && one->trigger == SwitchElement::TriggerType::StandingButton;
            });
            const bool isTaken = standsAt(
                place, [](const Ref<CellElement>& element) { return element->Is(ElementKind::Player); });
            isHeld |= isButton;
            if (isButton || !isTaken) addOpener(place, isButton, *door);
        }
        for (const Ref<CellElement>& target : openers.targets)
            addOpener(target->MainCell()->coords, false, *door);
        const bool isOpen = !door->GetCostForTraversingElement(*battle.MainPlayer(), false).IsImpassable();
        if (isOpen && !isHeld) continue;
        view.shut.push_back(door.Get());
        if (!isHeld) view.shutForGood.push_back(door.Get());
    }
    return view;
}

/// Whether there is a button that crates can hold down, too.
bool TakesThings(const Cell& cell) {
    return std::ranges::any_of(cell.Elements(), [](const Ref<CellElement>& element) {
        const auto* one = dynamic_cast<const SwitchElement*>(element.Get());
        return one && one->cubeTriggered;
    });
}

/// Whether the other hero or a crate already holds this button down.
bool IsHeldFor(const PlayerElement& hero, glm::ivec2 place) {
    const Cell& cell = hero.CurrentGrid()->CellAt(place);
    return TakesThings(cell) && std::ranges::any_of(cell.Elements(), [&](const Ref<CellElement>& element) {
               const auto* one = dynamic_cast<const MovingElement*>(element.Get());
               return one && one != &hero &&
                      (one->Is(ElementKind::Player) || one->weight >= WeightClass::MediumCube);
           });
}

}  // namespace

Situation::Situation(const Battleground& battle) : tasks(LevelTasks::OfLevel()) {
    flight = FlightPlan(battle, tasks.targets);
    if (flight.IsNeeded()) tasks.targets = flight.targets;
    LookAtThings(battle);
    std::vector<DistanceMap::Place> goals;
    for (glm::ivec2 place : tasks.places)
        goals.push_back({place});
    for (const Ref<CellElement>& target : tasks.targets)
        for (const Ref<Cell>& cell : target->AllCells())
            goals.push_back({cell->coords});

    const DoorView doors = LookAtDoors(battle);
    std::vector<DistanceMap::Place> withOpeners = goals;
    for (const DoorView::Opener& opener : doors.openers) {
        const DistanceMap::Doors shut = doors.ShutAfter(opener);
        float left = DistanceMap(*battle.MainPlayer(), goals, shut).From(opener.place);
        for (const Ref<PlayerElement>& hero : battle.heroes.All())  // it may help only the other hero
            if (hero && hero->MainCell())
                left = std::min(left, DistanceMap(*hero, goals, shut).From(hero->MainCell()->coords));
        withOpeners.push_back({opener.place, left + 1});
        if (opener.isButton) buttons.push_back(opener.place);
    }

    for (const auto& [thing, plan] : things)
        for (const PushPlan::Step& step : plan.NextSteps())
            withOpeners.push_back({step.from, 1 + 4 * float(step.left)});

    for (const Ref<PlayerElement>& hero : battle.heroes.All()) {
        if (!hero || !hero->MainCell()) continue;
        if (flight.IsNeeded()) goals = withOpeners = PlacesForFlight(*hero);
        auto but = [&](std::vector<DistanceMap::Place> places) {
            std::erase_if(places,
                          [&](const DistanceMap::Place& place) { return IsHeldFor(*hero, place.coords); });
            return places;
        };
        heroes.push_back({hero, DistanceMap(*hero, but(withOpeners), doors.shut),
                          DistanceMap(*hero, but(goals), doors.shutForGood)});
    }
    for (const Ref<CellElement>& element : battle.AllElements())
        if (element->Is(ElementKind::Enemy) && element->MainCell())
            threats.push_back({element, DistanceMap(*element, {{element->MainCell()->coords}})});
}

std::vector<DistanceMap::Place> Situation::PlacesForFlight(const PlayerElement& hero) const {
    std::vector<DistanceMap::Place> places;
    if (flight.flyer == &hero)
        for (const FlightPlan::LaunchPoint& start : flight.launchPoints)
            places.push_back({start.place});
    else
        for (const glm::ivec2 button : flight.buttons)
            places.push_back({button});
    return places;
}

/// If there are more buttons than heroes, crates have to hold down the others. And monsters that no blow can
/// hurt may be hurt by a crate that hits them.
void Situation::LookAtThings(const Battleground& battle) {
    const Grid& grid = *battle.CurrentGrid();
    auto takesThings = [&](glm::ivec2 place) { return TakesThings(grid.CellAt(place)); };
    auto isThing = [](const Ref<CellElement>& element) {
        const auto* one = dynamic_cast<const MovingElement*>(element.Get());
        return one && one->weight >= WeightClass::MediumCube && one->MainCell();
    };
    auto push = [&](const std::vector<glm::ivec2>& wanted, bool isTarget) {
        for (const Ref<CellElement>& element : battle.AllElements())
            if (isThing(element) && !takesThings(element->MainCell()->coords))
                things.emplace_back(element,
                                    PushPlan(dynamic_cast<MovingElement&>(*element), wanted, isTarget));
    };

    std::vector<glm::ivec2> wanted;
    for (glm::ivec2 place : tasks.places)
        if (takesThings(place) && std::ranges::none_of(grid.CellAt(place).Elements(), isThing))
            wanted.push_back(place);
    if (wanted.size() > battle.heroes.All().size()) {
        std::erase_if(tasks.places, takesThings);
        push(wanted, false);
    }
    if (std::ranges::none_of(battle.AllElements(), isThing)) return;
    wanted.clear();
    std::erase_if(tasks.targets, [&](const Ref<CellElement>& target) {
        const bool isUnhurt =
            target->Hitpoints() &&
            target->ReceiveAttack({.damage = 10, .attacker = battle.MainPlayer(), .isProbe = true}) ==
                DamageResult::Ignored;
        if (isUnhurt)
            for (const Ref<Cell>& cell : target->AllCells())
                wanted.push_back(cell->coords);
        return isUnhurt;
    });
    for (const Ref<CellElement>& element : battle.AllElements()) {  // walls that attacks aren't meant for
        const bool isWall = element->Hitpoints() && !element->Is(ElementKind::Player) &&
                            !HasAny(element->blocking, Blocking::Target) &&
                            element->GetCostForTraversingElement(*battle.MainPlayer(), false).IsImpassable();
        if (isWall && element->MainCell()) wanted.push_back(element->MainCell()->coords);
    }
    if (!wanted.empty()) push(wanted, true);
}

std::vector<Ref<CellMark>> Situation::BossAims() {
    std::vector<Ref<CellMark>> gazes;
    for (const Ref<CellElement>& one : Battle().AllElements())
        if (dynamic_cast<const ILooksForHeroes*>(one.Get())) gazes = one->marks.EnumerateMarks(MarkTag::None);
    return gazes;
}

}  // namespace quib
