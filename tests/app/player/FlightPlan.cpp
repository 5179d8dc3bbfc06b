#include "app/player/FlightPlan.h"

#include <algorithm>

#include "app/player/DistanceMap.h"
#include "battle/elements/switches/SwitchElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/effects/CE_pinball.h"
#include "battle/grid/elements/IReboundWall.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

/// Null if he doesn't fly.
static const CE_pinball* FlightOf(const PlayerElement& hero) {
    for (const auto& pattern : hero.playerProfile->actionPatterns)
        for (const ActionPatternCell& cell : pattern->cells)
            if (const auto* flight = dynamic_cast<const CE_pinball*>(cell.effect.Get());
                flight && pattern->patternType == ActionPatternType::Solo)
                return flight;
    return nullptr;
}

static bool Has(const std::vector<const CellElement*>& things, const CellElement* one) {
    return std::ranges::find(things, one) != things.end();
}

FlightPlan::FlightPlan(const Battleground& battle, const std::vector<Ref<CellElement>>& wanted) {
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        if (hero && hero->MainCell() && FlightOf(*hero)) flyer = hero;
    if (!flyer) return;
    const CE_pinball& flight = *FlightOf(*flyer);
    const ElementAttack probe{
        .damage = flight.damage, .damageType = flight.damageType, .attacker = flyer, .isProbe = true};
    const DistanceMap ways(*flyer, {{flyer->MainCell()->coords}});
    for (const Ref<CellElement>& target : wanted)
        if (ways.From(target->MainCell()->coords) >= DistanceMap::unreachable &&
            !WasIgnored(target->ReceiveAttack(probe)))
            targets.push_back(target);
    if (targets.empty()) return;

    struct Button {
        glm::ivec2 place;
        Things things{};
    };
    std::vector<Button> known;
    Things held;  // what has changed because somebody stands on a button
    for (const Ref<SwitchElement>& one : battle.AllOf<SwitchElement>()) {
        if (one->trigger != SwitchElement::TriggerType::StandingButton) continue;
        Button& button = known.emplace_back(Button{one->MainCell()->coords});
        for (const Ref<ISignalRecipient<TriggerSignal>>& recipient :
             one->ISignalSender<TriggerSignal>::recipients)
            if (auto* thing = dynamic_cast<const CellElement*>(recipient.Get()))
                button.things.push_back(thing);
        if (one->activeObject && one->activeObject->IsActive())
            held.insert(held.end(), button.things.begin(), button.things.end());
    }

    Things alone, now;
    launchPoints = LaunchPointsFor(held, {}, alone);
    if (const auto open = LaunchPointsFor({}, {}, now); !open.empty()) launchPoints = open;
    const PlayerElement* other = battle.heroes.Other(*flyer);
    if (!other || !other->MainCell()) return;
    float nearest = DistanceMap::unreachable;
    for (const Button& button : known) {
        Things changed = held;
        for (const CellElement* thing : button.things)
            if (std::erase(changed, thing) == 0) changed.push_back(thing);
        Things more;
        const std::vector<LaunchPoint> together = LaunchPointsFor(changed, alone, more);
        const float way =
            DistanceMap(const_cast<PlayerElement&>(*other), {{button.place}}).From(other->MainCell()->coords);
        if (more.empty() || way >= nearest) continue;
        nearest = way;
        buttons = {button.place};
        if (alone.empty() && now.empty()) launchPoints = together;
    }
}

const CellElement* FlightPlan::Struck(LaunchPoint start, const Things& changed) const {
    constexpr int farthest = 16;
    glm::ivec2 place = start.place, direction = start.direction;
    for (int flown = 0; flown < farthest; ++flown) {
        place += direction;
        Cell* cell = flyer->CurrentGrid()->TryCellAt(place);
        if (!cell) return nullptr;
        for (const Ref<CellElement>& element : cell->Elements()) {
            if (std::ranges::find(targets, element) != targets.end()) return element.Get();
            const bool isChanged = Has(changed, element.Get());
            if (const auto* wall = dynamic_cast<const IReboundWall*>(element.Get())) {
                direction = wall->Rebound(direction) * (isChanged ? -1 : 1);
                break;
            }
            const bool blocks =
                HasAny(element->BlockingForElement(*flyer, DamageType::Regular), Blocking::BigAttack);
            if (!element->Is(ElementKind::Player) && blocks != (isChanged && element->Is(ElementKind::Door)))
                return nullptr;
        }
    }
    return nullptr;
}

/// Also after the other hero has left his button.
bool FlightPlan::CanStandAt(glm::ivec2 place) const {
    Cell& cell = flyer->CurrentGrid()->CellAt(place);
    const bool isFree = &cell == flyer->MainCell() || flyer->CanTraverseCell(cell);
    return isFree && std::ranges::none_of(cell.Elements(), [](const Ref<CellElement>& element) {
               return element->Is(ElementKind::Door);
           });
}

/// Searches the whole field, including cells out of reach this turn.
std::vector<FlightPlan::LaunchPoint> FlightPlan::LaunchPointsFor(const Things& changed, const Things& without,
                                                                 Things& struck) const {
    const DistanceMap ways(*flyer, {{flyer->MainCell()->coords}});
    const glm::ivec2 size = flyer->CurrentGrid()->Size();
    std::vector<LaunchPoint> found;
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y)
            for (const glm::ivec2 direction : GridTraversal::CardinalDirections) {
                const LaunchPoint start{{x, y}, direction};
                if (ways.From(start.place) >= DistanceMap::unreachable || !CanStandAt(start.place)) continue;
                const CellElement* target = Struck(start, changed);
                if (!target || Has(without, target)) continue;
                found.push_back(start);
                if (!Has(struck, target)) struck.push_back(target);
            }
    return found;
}

}  // namespace quib
