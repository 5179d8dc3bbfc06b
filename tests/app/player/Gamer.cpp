#include "app/player/Gamer.h"

#include <algorithm>
#include <limits>
#include <map>

#include "battle/elements/pickups/PickupElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/elements/switches/SwitchElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/commander/BattleCommander.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/EnemyProximityDetectionModule.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "battle/grid/traversal/GridTraversal.h"

namespace quib {

Gamer::Gamer(float skill, uint64_t seed) : skill(skill) {
    chance.Seed(seed);
}

void Gamer::Plan(Battleground& newBattle) {
    battle = &newBattle;
    experience.TurnBegins(newBattle);
    Look();
    std::vector<Move> best;
    float bestValue = -std::numeric_limits<float>::infinity();
    const size_t attempts = skill > 0.5f ? heroes.size() : 1;
    for (size_t first = 0; first < attempts; ++first) {
        std::vector<Move> plan;
        float value = -std::numeric_limits<float>::infinity();
        const size_t rounds = heroes.size() * (skill > 0.5f ? 2 : 1);
        for (size_t round = 0; round < rounds; ++round) {
            const HeroView& view = heroes[(first + round) % heroes.size()];
            std::vector<Move> others = plan;
            std::erase_if(others, [&](const Move& move) { return move.hero == view.hero; });
            for (const Move& move : view.moves) {
                std::vector<Move> next = others;
                next.push_back(move);
                Try(next);
                const float nextValue = Judge();
                if (nextValue <= value) continue;
                value = nextValue;
                plan = std::move(next);
            }
        }
        if (value <= bestValue) continue;
        bestValue = value;
        best = std::move(plan);
    }
    Try(best);
    tried.clear();
}

// What he sees.

void Gamer::Look() {
    errands = Errands::OfLevel();
    std::vector<WayMap::Place> goals;
    for (glm::ivec2 place : errands.places)
        goals.push_back({place});
    for (const Ref<CellElement>& target : errands.targets)
        for (const Ref<Cell>& cell : target->AllCells())
            goals.push_back({cell->coords});

    const DoorView doors = LookAtDoors();
    std::vector<WayMap::Place> withOpeners = goals;
    for (glm::ivec2 opener : doors.openers)
        withOpeners.push_back({opener, WayMap::shutDoor / 2});
    buttons = doors.buttons;

    heroes.clear();
    for (const Ref<PlayerElement>& hero : battle->heroes.All())
        if (hero && hero->MainCell())
            heroes.push_back({hero, WayMap(*hero, withOpeners, doors.shut),
                              WayMap(*hero, goals, doors.shutForGood), MovesOf(*hero)});
    threats.clear();
    for (const Ref<CellElement>& element : battle->AllElements())
        if (element->Is(ElementKind::Enemy) && element->MainCell())
            threats.push_back({element, WayMap(*element, {{element->MainCell()->coords}})});
}

/// Whoever stands on a button holds a door for the other one.
Gamer::DoorView Gamer::LookAtDoors() const {
    DoorView view;
    for (const Ref<CellElement>& door : battle->AllElements()) {
        if (!door->Is(ElementKind::Door)) continue;
        const Errands openers = Errands::For(*door);
        auto isButton = [&](glm::ivec2 place) {
            return std::ranges::any_of(
                battle->CurrentGrid()->CellAt(place).Elements(), [](const Ref<CellElement>& element) {
                    const auto* one = dynamic_cast<const SwitchElement*>(element.Get());
                    return one && one->trigger == SwitchElement::TriggerType::StandingButton;
                });
        };
        const bool isOpen = !door->GetCostForTraversingElement(*battle->MainPlayer(), false).IsImpassable();
        const bool isHeld = std::ranges::any_of(openers.places, isButton);
        if (isOpen && !isHeld) continue;
        view.shut.push_back(door.Get());
        if (!isHeld) view.shutForGood.push_back(door.Get());
        for (glm::ivec2 place : openers.places)
            (isButton(place) ? view.buttons : view.openers).push_back(place);
        for (const Ref<CellElement>& target : openers.targets)
            view.openers.push_back(target->MainCell()->coords);
    }
    view.openers.insert(view.openers.end(), view.buttons.begin(), view.buttons.end());
    return view;
}

/// To each cell that he can reach, and from there a look at whatever could be struck.
std::vector<Gamer::Move> Gamer::MovesOf(PlayerElement& hero) const {
    const StepsBuff* reserve = battle->MainPlayer()->GetBuff<StepsBuff>();
    const int steps = hero.stepsPerTurn + (reserve ? reserve->ExtraSteps() : 0);
    struct Way {
        int steps = 0;
        Move move;
    };
    std::map<std::pair<int, int>, Way> ways;
    std::vector<glm::ivec2> open{hero.MainCell()->coords};
    ways[{open[0].x, open[0].y}] = {0, {&hero}};
    for (size_t i = 0; i < open.size(); ++i) {
        const Way way = ways[{open[i].x, open[i].y}];
        for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
            const glm::ivec2 next = open[i] + direction;
            Cell* cell = battle->CurrentGrid()->TryCellAt(next);
            if (!cell || ways.contains({next.x, next.y})) continue;
            const GridTraversal::Cost cost = hero.CostForTraversingCell(*cell, true);
            if (cost.IsImpassable() || way.steps + cost.step > steps) continue;
            Way& longer = ways[{next.x, next.y}] = way;
            longer.steps += cost.step;
            longer.move.steps.push_back(direction);
            open.push_back(next);
        }
    }
    std::vector<Move> moves;
    for (glm::ivec2 end : open) {
        Move move = ways[{end.x, end.y}].move;
        moves.push_back(move);
        for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
            const bool looksThere =
                move.steps.empty() ? hero.Direction() == direction : move.steps.back() == direction;
            if (looksThere || !IsWorthALook(hero, end, direction)) continue;
            move.look = direction;
            moves.push_back(move);
        }
    }
    return moves;
}

bool Gamer::IsWorthALook(PlayerElement& hero, glm::ivec2 from, glm::ivec2 direction) const {
    constexpr int range = 3;
    for (int ahead = 1; ahead <= range; ++ahead)
        for (int beside = -1; beside <= 1; ++beside) {
            const glm::ivec2 offset = ahead * direction + beside * glm::ivec2(direction.y, direction.x);
            Cell* cell = battle->CurrentGrid()->TryCellAt(from + offset);
            if (cell && HasAny(hero.BlockingForCell(*cell, DamageType::Regular), AnyTarget)) return true;
        }
    return false;
}

// What he does.

/// Takes back only what differs.
void Gamer::Try(const std::vector<Move>& plan) {
    size_t same = 0;
    while (same < tried.size() && same < plan.size() && tried[same] == plan[same])
        ++same;
    for (; tried.size() > same; tried.pop_back())
        if (tried.back().hero && tried.back().hero->plan.HasStartedPlanning()) battle->ResetPlayerMovement();
    for (size_t i = same; i < plan.size(); ++i)
        Lead(plan[i]);
    tried = plan;
}

void Gamer::Lead(const Move& move) {
    if (BattleCommander* commander = battle->Commander()) commander->SetSelected(move.hero.Get());
    PlayerGamepadMovement& stick = move.hero->gamepad;
    for (glm::ivec2 step : move.steps)
        stick.OnMove(step);
    stick.OnMoveEnd();
    if (move.look != glm::ivec2(0)) stick.OnRotate(move.look);
    stick.OnRotateEnd();
}

// What he thinks of it.

float Gamer::Judge() {
    const float mood = (1 - skill) * 6;
    return JudgeBlows() + JudgePlaces() + (JudgePickups() - JudgeDangers()) * skill +
           chance.Range(0.0f, mood + 0.01f);
}

/// A crate that blocks the way: behind it one would be nearer.
bool Gamer::IsInTheWay(const CellElement& element) const {
    if (!element.MainCell()) return false;
    const glm::ivec2 place = element.MainCell()->coords;
    return std::ranges::any_of(heroes, [&](const HeroView& view) {
        return view.ways.From(place) < view.ways.From(view.hero->GhostOrOwnCell()->coords);
    });
}

/// Whom the marks of this hero mean, each once.
static std::vector<CellElement*> StruckBy(const PlayerElement& hero) {
    std::vector<CellElement*> struck;
    if (!hero.IsReadyToAttack()) return struck;
    for (const Ref<CellMark>& mark : hero.marks.EnumerateMarks(MarkTag::Attack))
        for (const Ref<CellElement>& element : mark->cell->Elements())
            if (!element->Is(ElementKind::Player | ElementKind::PlayerGhost) &&
                std::ranges::find(struck, element.Get()) == struck.end())
                struck.push_back(element.Get());
    return struck;
}

float Gamer::JudgeBlows() {
    std::vector<std::pair<CellElement*, int>> all;  // with the damage
    for (const HeroView& view : heroes)
        for (CellElement* element : StruckBy(*view.hero)) {
            auto known = std::ranges::find(all, element, &std::pair<CellElement*, int>::first);
            if (known == all.end()) known = all.insert(all.end(), {element, 0});
            known->second += experience.DamageOf(*view.hero);
        }
    beaten.clear();
    float value = 0;
    for (const auto& [element, damage] : all) {
        const bool isWanted = std::ranges::find(errands.targets, element) != errands.targets.end();
        const bool isChest = dynamic_cast<ChestElement*>(element);
        if (isChest && !ChestElement::HasBeenOpened()) value += 8 * skill;
        if (isChest || !element->Hitpoints()) {
            value += isWanted ? 12 : 0;
            continue;
        }
        const int hitpoints = element->Hitpoints()->Hitpoints();
        const float hurt = float(std::min(damage, hitpoints));
        if (damage >= hitpoints) beaten.push_back(element);
        if (isWanted)
            value += hurt * 0.9f;
        else if (element->Is(ElementKind::Enemy))
            value += hurt * 0.4f;
        else if (IsInTheWay(*element))
            value += 4;
    }
    return value;
}

float Gamer::JudgePlaces() const {
    float value = 0;
    for (const HeroView& view : heroes) {
        PlayerElement& hero = *view.hero;
        PlayerElement* other = battle->heroes.Other(hero);
        const Cell* others = other ? other->GhostOrOwnCell() : nullptr;
        const bool isDoorHeld = others && std::ranges::find(buttons, others->coords) != buttons.end();
        const glm::ivec2 place = hero.GhostOrOwnCell()->coords;
        value -= 1.5f * (isDoorHeld ? view.openWays : view.ways).From(place);
        value -= 0.1f * float(hero.plan.PathLength());
    }
    return value;
}

float Gamer::JudgePickups() const {
    const HitpointsContainer& life = battle->MainPlayer()->Hitpoints()->Container();
    float value = 0;
    for (const HeroView& view : heroes)
        for (const auto& node : view.hero->plan.Path())
            for (const Ref<IPickup>& pickup : node.userData.pickups) {
                const auto* thing = dynamic_cast<const PickupElement*>(pickup.Get());
                const auto* heart = thing ? dynamic_cast<const LifeBuffConfig*>(thing->buff.Get()) : nullptr;
                const int missing = life.MaxHitpoints() - life.Hitpoints();
                value += heart ? float(std::min(heart->hitpoints, missing)) * 0.4f : 4;
            }
    return value;
}

float Gamer::JudgeDangers() const {
    float hurt = 0;
    auto anyHero = [&](auto isMeant) {
        return std::ranges::any_of(heroes, [&](const HeroView& view) { return isMeant(*view.hero); });
    };
    for (const Threat& threat : threats) {
        if (!threat.monster || std::ranges::find(beaten, threat.monster.Get()) != beaten.end()) continue;
        const Experience::Bite& bite = experience.Of(*threat.monster);
        const auto* sleep = threat.monster->Proximity();
        const bool isAwake = !sleep || sleep->IsAlerted() ||
                             anyHero([&](PlayerElement& hero) { return sleep->ShouldDetect(hero); });
        if (isAwake && !bite.isAnnounced && anyHero([&](PlayerElement& hero) {
                return threat.ways.From(hero.GhostOrOwnCell()->coords) <= float(bite.reach);
            }))
            hurt += float(bite.damage);
    }
    for (const HeroView& view : heroes) {
        for (const Ref<CellMark>& mark : view.hero->GhostOrOwnCell()->Marks())
            if (mark->tag == MarkTag::Attack && mark->element && !mark->element->Is(ElementKind::Player))
                hurt += float(experience.Of(*mark->element).damage);
        for (const auto& node : view.hero->plan.Path())
            for (const Ref<CellElement>& element : node.cell->Elements())
                if (element->Is(ElementKind::Trap)) hurt += float(experience.Of(*element).damage);
    }
    const HitpointsContainer& life = battle->MainPlayer()->Hitpoints()->Container();
    const float lost = 1 - float(life.Hitpoints()) / float(life.MaxHitpoints());
    return hurt * (0.3f + 0.7f * lost);
}

}  // namespace quib
