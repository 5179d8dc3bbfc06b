#include "app/player/PlanRating.h"

#include <algorithm>

#include "app/player/Experience.h"
#include "app/player/Situation.h"
#include "battle/elements/pickups/PickupElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "battle/hud/PlannedHits.h"

namespace quib {
namespace {

/// Some bosses ignore all blows; their arms and locks can only be hurt by one of the heroes.
bool IsWasted(const CellMark& mark, CellElement& element) {
    const bool isChoosy = dynamic_cast<BossElement*>(&element) || dynamic_cast<BossPartElement*>(&element);
    return isChoosy && IsIneffective(element, mark);
}

/// The targets marked by this hero, without duplicates.
std::vector<CellElement*> StruckBy(const PlayerElement& hero) {
    std::vector<CellElement*> struck;
    if (!hero.IsReadyToAttack()) return struck;
    for (const Ref<CellMark>& mark : hero.marks.EnumerateMarks(MarkTag::Attack)) {
        if (mark->isCertain) continue;  // opens a crack, and strikes nobody
        for (const Ref<CellElement>& element : mark->cell->Elements())
            if (!element->Is(ElementKind::Player | ElementKind::PlayerGhost) &&
                std::ranges::find(struck, element.Get()) == struck.end() && !IsWasted(*mark, *element))
                struck.push_back(element.Get());
    }
    return struck;
}

}  // namespace

PlanRating::PlanRating(const Situation& situation, const Experience& experience, bool isForeseen)
    : situation(situation), experience(experience), isForeseen(isForeseen), battle(Battleground::Current()) {}

float PlanRating::Value(bool isCareful) {
    float value = RateAttacks();
    if (isForeseen) value += RateBossAims();
    value += RatePositions();
    value += RatePickups();
    return isCareful ? value - RateDangers() : value;
}

template <class IsMeant>
bool PlanRating::IsAnyHero(IsMeant isMeant) const {
    return std::ranges::any_of(situation.heroes,
                               [&](const Situation::Hero& view) { return isMeant(*view.hero); });
}

/// Whether this is an obstacle, such as a crate, with a shorter way behind it.
bool PlanRating::IsInTheWay(const CellElement& element) const {
    if (!element.MainCell()) return false;
    auto& obstacle = const_cast<CellElement&>(element);
    if (!obstacle.GetCostForTraversingElement(*Battle().MainPlayer(), false).IsImpassable()) return false;
    const glm::ivec2 place = element.MainCell()->coords;
    return std::ranges::any_of(situation.heroes, [&](const Situation::Hero& view) {
        return view.ways.From(place) < view.ways.From(view.hero->GhostOrOwnCell()->coords);
    });
}

float PlanRating::RatePushes(const PlayerElement& hero, const CellElement& thing) const {
    const auto known =
        std::ranges::find(situation.things, &thing, [](const auto& one) { return one.first.Get(); });
    if (known == situation.things.end()) return 0;
    const PushPlan& plan = known->second;
    const glm::ivec2 from = thing.MainCell()->coords;
    const glm::ivec2 landing = plan.Landing(from, const_cast<PlayerElement&>(hero).GhostOrOwnDirection());
    return 10 * float(std::min(plan.PushesFrom(from), 4) - std::min(plan.PushesFrom(landing), 4));
}

/// The damage from others that he has lured into shooting there: cannons also hit what no hero can reach.
int PlanRating::DamageByHazards(const CellElement& target) const {
    if (!target.MainCell()) return 0;
    int hurt = 0;
    for (const Ref<CellMark>& mark : target.MainCell()->Marks())
        if (mark->tag == MarkTag::Attack && mark->element &&
            !mark->element->Is(ElementKind::Player | ElementKind::Enemy))
            hurt += experience.Of(*mark->element).damage;
    return hurt;
}

float PlanRating::RateAttacks() {
    std::vector<std::pair<CellElement*, int>> all;  // with the damage each takes
    float value = 0;
    for (const Situation::Hero& view : situation.heroes)
        for (CellElement* element : StruckBy(*view.hero)) {
            value += RatePushes(*view.hero, *element);
            auto known = std::ranges::find(all, element, &std::pair<CellElement*, int>::first);
            if (known == all.end()) known = all.insert(all.end(), {element, 0});
            known->second += experience.DamageOf(*view.hero);
        }
    for (const Ref<CellElement>& target : situation.tasks.targets)
        if (const int hurt = target->Is(ElementKind::Enemy) ? 0 : DamageByHazards(*target); hurt > 0)
            all.emplace_back(target.Get(), hurt);
    for (size_t i = 0; isForeseen && i < battle.AllElements().size(); ++i) {
        CellElement* element = battle.AllElements()[i].Get();
        const ElementOutcome* outcome = Foresight::Of(*element);
        if (!outcome || !element->Hitpoints() || element->Is(ElementKind::Player)) continue;
        auto known = std::ranges::find(all, element, &std::pair<CellElement*, int>::first);
        if (known == all.end()) known = all.insert(all.end(), {element, 0});
        known->second = outcome->lost;
    }
    for (const auto& [element, damage] : all) {
        const bool isWanted =
            std::ranges::find(situation.tasks.targets, element) != situation.tasks.targets.end();
        const bool isChest = dynamic_cast<ChestElement*>(element);
        if (isChest && !ChestElement::HasBeenOpened()) value += 8;
        if (isChest || !element->Hitpoints()) {
            value += isWanted ? 12 : 0;
            continue;
        }
        const int hitpoints = element->Hitpoints()->Hitpoints();
        const float hurt = float(std::min(damage, hitpoints));
        if (damage >= hitpoints) beaten.push_back(element);
        if (isWanted && !element->Is(ElementKind::Enemy) && DamageByHazards(*element) >= hitpoints)
            value += 12 + hurt * 0.9f;  // a reward, as it is hard to reach
        else if (isWanted)
            value += hurt * 0.9f;
        else if (element->Is(ElementKind::Enemy))
            value += hurt * 0.4f;
        else if (IsInTheWay(*element))
            value += 4;
    }
    return value;
}

/// Rewards luring a boss into aiming where he hurts himself.
float PlanRating::RateBossAims() const {
    float value = 0;
    for (const Ref<CellMark>& mark : Situation::BossAims())
        for (const Ref<CellElement>& element : mark->cell->Elements())
            if (dynamic_cast<const SwitchElementBossSpy*>(element.Get()) &&
                element->ShouldShowTargetMark(*mark))
                value += 15;
    return value;
}

float PlanRating::RatePositions() const {
    float value = 0;
    for (const Situation::Hero& view : situation.heroes) {
        PlayerElement& hero = *view.hero;
        PlayerElement* other = battle.heroes.Other(hero);
        const Cell* others = other ? other->GhostOrOwnCell() : nullptr;
        const bool isDoorHeld =
            others && std::ranges::find(situation.buttons, others->coords) != situation.buttons.end();
        const glm::ivec2 place = hero.GhostOrOwnCell()->coords;
        value -= 1.5f * (isDoorHeld ? view.openWays : view.ways).From(place);
        value -= 0.1f * float(hero.plan.PathLength());
        if (hero.plan.EndsWhereHeCannotStop()) value -= 20;
    }
    return value;
}

float PlanRating::RatePickups() const {
    const HitpointsContainer& life = battle.MainPlayer()->Hitpoints()->Container();
    float value = 0;
    for (const Situation::Hero& view : situation.heroes)
        for (const auto& node : view.hero->plan.Path())
            for (const Ref<IPickup>& pickup : node.userData.pickups) {
                const auto* thing = dynamic_cast<const PickupElement*>(pickup.Get());
                const auto* heart = thing ? dynamic_cast<const LifeBuffConfig*>(thing->buff.Get()) : nullptr;
                const int missing = life.MaxHitpoints() - life.Hitpoints();
                value += heart ? float(std::min(heart->hitpoints, missing)) * 0.4f : 4;
            }
    return value;
}

/// The expected damage from monsters that are awake and near enough.
int PlanRating::ExpectedMonsterDamage() const {
    int hurt = 0;
    for (const Situation::Threat& threat : situation.threats) {
        if (!threat.monster || std::ranges::find(beaten, threat.monster.Get()) != beaten.end()) continue;
        const Experience::KnownAttack& attack = experience.Of(*threat.monster);
        const auto* sleep = threat.monster->Proximity();
        const bool isAwake = !sleep || sleep->IsAlerted() ||
                             IsAnyHero([&](PlayerElement& hero) { return sleep->ShouldDetect(hero); });
        if (isAwake && !attack.isAnnounced && IsAnyHero([&](PlayerElement& hero) {
                return threat.ways.From(hero.GhostOrOwnCell()->coords) <= float(attack.reach);
            }))
            hurt += attack.damage;
    }
    return hurt;
}

/// The expected damage from marks on his last cell, and from traps on his way and next to its end.
int PlanRating::DamageByCells(PlayerElement& hero) const {
    const Cell& end = *hero.GhostOrOwnCell();
    int hurt = 0;
    for (const Ref<CellMark>& mark : end.Marks())
        if (mark->tag == MarkTag::Attack && mark->element && !mark->element->Is(ElementKind::Player))
            hurt += experience.Of(*mark->element).damage;
    for (const auto& node : hero.plan.Path())
        for (const Ref<CellElement>& element : node.cell->Elements())
            if (element->Is(ElementKind::Trap) &&
                element->GetCostForTraversingElement(hero, false).IsImpassable())
                hurt += experience.Of(*element).damage;
    for (const glm::ivec2 direction : GridTraversal::CardinalDirections)
        if (const Cell* beside = end.HomeGrid().TryCellAt(end.coords + direction))
            for (const Ref<CellElement>& element : beside->Elements())
                if (element->Is(ElementKind::Trap) && experience.Knows(*element))
                    hurt += experience.Of(*element).damage;
    return hurt;
}

float PlanRating::RateDangers() const {
    auto hurt = float(ExpectedMonsterDamage());
    for (const Situation::Hero& view : situation.heroes)
        hurt += float(DamageByCells(*view.hero));
    const HitpointsContainer& life = battle.MainPlayer()->Hitpoints()->Container();
    const float all = float(life.MaxHitpoints()), left = float(life.Hitpoints());
    if (isForeseen) {
        const bool isStruck = IsAnyHero([](PlayerElement& hero) {
            const ElementOutcome* outcome = Foresight::Of(hero);
            return !outcome || outcome->isStruck;
        });
        hurt = isStruck ? std::max(hurt, 10.0f) : hurt * 0.2f;  // standing next to danger will hurt later
        for (const Situation::Hero& view : situation.heroes)
            if (const ElementOutcome* outcome = Foresight::Of(*view.hero)) {  // both share one blanket
                hurt = float(std::max(0, outcome->harm)) + (isStruck ? 0 : hurt);
                if (outcome->harm >= life.Hitpoints()) hurt += all;
                break;
            }
    }
    const float lost = 1 - std::max(left - hurt / 2, 0.0f) / all;
    return hurt * (0.3f + 0.7f * lost);
}

}  // namespace quib
