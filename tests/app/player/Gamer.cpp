/*
 * Plans a turn by trying it out: moves are entered into the running battle as input of a gamepad,
 * the state this leads to gets a value, and the best plan is left standing for the caller to carry
 * out. Plan first looks at the level and gathers goals, doors, threats and the moves of each hero,
 * on which the later steps rely. Try and Judge then alternate, where Judge values whatever Try has
 * entered last. The most promising plans get a second judgement after a frame has passed, when the
 * battle's own foresight can be read. Boredom and experience carry over between turns.
 */
#include "app/player/Gamer.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <map>

#include "battle/elements/pickups/PickupElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/elements/switches/SwitchElement.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/foresight/ILooksForHeroes.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {

// The seed fixes the sequence of random draws. Who isn't careful leaves the dangers out of every
// judgement.
Gamer::Gamer(uint64_t seed, bool isCareful) : isCareful(isCareful) {
    chance.Seed(seed);
}

void Gamer::Plan(Battleground& newBattle) {
    battle = &newBattle;
    for (const Ref<CellElement>& element : battle->AllElements())
        element->marks.TakeBackCorrections();  // they are for who does nothing
    experience.TurnBegins(newBattle);
    // Has to come before Look, because the boredom it sets decides which cells MovesOf lets the
    // heroes enter.
    NoticeRepetition();
    Look();
    ideas.clear();
    // Climbs towards a good plan instead of trying all pairs. One hero's moves are varied while
    // the other's best move stays, then they swap, and the whole is repeated with the other hero
    // first. With two heroes of 30 moves each that makes 2 * 4 * 30 = 240 tries, where all pairs
    // in both orders would be 1800.
    for (size_t first = 0; first < heroes.size(); ++first) {
        std::vector<Move> plan;
        float value = -std::numeric_limits<float>::infinity();
        for (size_t round = 0; round < 2 * heroes.size(); ++round) {
            const HeroView& view = heroes[(first + round) % heroes.size()];
            std::vector<Move> others = plan;
            // The hero's earlier move goes and the new one is put at the end, so whoever is being
            // varied acts last and can build on what the other has done.
            std::erase_if(others, [&](const Move& move) { return move.hero == view.hero; });
            for (const Move& move : view.moves) {
                std::vector<Move> next = others;
                next.push_back(move);
                Try(next);
                const float nextValue = Judge();
                Remember(next, nextValue);
                // On a tie the earlier plan stays. Remember has noted the rejected one all the
                // same, and it may still win on second thought.
                if (nextValue <= value) continue;
                value = nextValue;
                plan = std::move(next);
            }
        }
    }
    Try(BestOnSecondThought());
    // The next turn begins with nothing entered, so Try must not compare its first plan with moves
    // from this one.
    tried.clear();
}

// Keeps the best plan for each set of places where the heroes end, so that the second thought
// isn't spent on near copies. It reads the places from the battle and therefore has to follow the
// Try of the same plan. Heroes ending at (3, 4) and (3, 5) give the key 3, 4, 3, 5 and count as
// together, being one cell apart.
void Gamer::Remember(const std::vector<Move>& plan, float value) {
    std::vector<int> places;
    for (const HeroView& view : heroes) {
        const glm::ivec2 place = view.hero->GhostOrOwnCell()->coords;
        places.insert(places.end(), {place.x, place.y});
    }
    const bool isTogether = places.size() == 4 && GridTraversal::ManhattanDistance(
                                                      {places[0], places[1]}, {places[2], places[3]}) == 1;
    Idea& idea = ideas.try_emplace(std::move(places), Idea{value, plan, isTogether}).first->second;
    // For a new key this changes nothing, as the idea was just stored with the same value.
    if (value > idea.value) idea = {value, plan, isTogether};
}

/// Where he who looks for the heroes will aim next.
static std::vector<Ref<CellMark>> Gazes() {
    // Empty if nobody looks for the heroes. If several do, the marks of the last one found are
    // returned.
    std::vector<Ref<CellMark>> gazes;
    for (const Ref<CellElement>& one : Battle().AllElements())
        if (dynamic_cast<const ILooksForHeroes*>(one.Get())) gazes = one->marks.EnumerateMarks(MarkTag::None);
    return gazes;
}

/// What a plan will lead to is only shown to who waits a moment, so he does that with the most promising
/// ones. If somebody looks for the heroes he also drags them about to see where that one's eyes go.
std::vector<Gamer::Move> Gamer::BestOnSecondThought() {
    // The six best ideas are judged again, and eight more if somebody is looking for the heroes,
    // so at most 14. Only these compete in the end: the first value merely decides who gets a
    // second look.
    constexpr size_t patience = 6, curiosity = 8;
    std::vector<Idea> all;
    for (auto& [places, idea] : ideas)
        all.push_back(std::move(idea));
    std::ranges::stable_sort(all, std::greater(), &Idea::value);
    Idea best{-std::numeric_limits<float>::infinity(), {}};
    for (size_t i = 0; i < std::min(all.size(), patience + (Gazes().empty() ? 0 : curiosity)); ++i) {
        // The swap brings the chosen idea to position i. What lies before i has had its turn, so
        // no idea is judged twice.
        if (i >= patience) std::swap(all[i], all[SomethingElse(all, i)]);
        Try(all[i].plan);
        if (i >= patience && all[i].isTogether) {
            // The plan has to be entered already, since the direction is worked out from where the
            // heroes now stand. The second Try then adds the look.
            LookTheSameWay(all[i].plan);
            Try(all[i].plan);
        }
        // Foresight needs this frame. Only afterwards may isForeseen be set, which lets the
        // judgement use fates and gazes; it is cleared at once so that the quick tries of the next
        // turn go without them.
        World::Current().RunFrame(1.0 / 50);
        isForeseen = true;
        all[i].value = Judge();
        isForeseen = false;
        if (all[i].value > best.value) best = all[i];
    }
    return best.plan;
}

/// From side by side, as those do whom nobody shall see.
void Gamer::LookTheSameWay(std::vector<Move>& plan) {
    // Needs two heroes side by side, which isTogether ensures. The difference of their places is
    // then one step long, and swapping its parts turns it across: from (0, 1) comes (1, 0) or (-1,
    // 0), so both look away from the line that joins them, in the same direction.
    const glm::ivec2 between =
        heroes[0].hero->GhostOrOwnCell()->coords - heroes[1].hero->GhostOrOwnCell()->coords;
    const glm::ivec2 ahead =
        chance.Range(0, 2) == 0 ? glm::ivec2(between.y, between.x) : -glm::ivec2(between.y, between.x);
    for (const HeroView& view : heroes) {
        const auto last = std::find_if(plan.rbegin(), plan.rend(),
                                       [&](const Move& move) { return move.hero == view.hero; });
        // Changes the last move of this hero. If the plan has none, he gets one without steps,
        // just to turn.
        Move& move = last == plan.rend() ? plan.emplace_back(Move{view.hero}) : *last;
        move.look = ahead;
    }
}

/// Now the best one in which they are together, now any.
size_t Gamer::SomethingElse(const std::vector<Idea>& all, size_t from) {
    // Returns a position at or after from, so ideas that were judged already can't come back. On
    // even positions the first remaining idea with both together is taken, on odd ones, or if
    // there is none, a random one.
    const auto together = std::find_if(all.begin() + from, all.end(), std::mem_fn(&Idea::isTogether));
    if (from % 2 == 0 && together != all.end()) return together - all.begin();
    return chance.Range(int(from), int(all.size()));
}

/// Whoever stands where he has stood before, and has hurt nobody meanwhile, tries something else.
void Gamer::NoticeRepetition() {
    // The state is a list of place and hitpoints for heroes, for whatever has hitpoints and for
    // what can move. For heroes the hitpoints are written as 0: being hurt is no progress, while
    // hurting somebody else makes the state a new one.
    std::vector<int> state;
    for (const Ref<CellElement>& element : battle->AllElements()) {
        if (!element->MainCell()) continue;
        const bool isHero = element->Is(ElementKind::Player);
        if (!isHero && !element->Hitpoints() && !dynamic_cast<MovingElement*>(element.Get())) continue;
        state.push_back(element->MainCell()->coords.x);
        state.push_back(element->MainCell()->coords.y);
        state.push_back(!isHero && element->Hitpoints() ? element->Hitpoints()->Hitpoints() : 0);
    }
    // A known state adds 2 and a new one takes 1 away, so boredom outlasts the first change. New,
    // known, known, new gives 0, 2, 4, 3.
    boredom = seen.insert(std::move(state)).second ? std::max(boredom - 1, 0) : boredom + 2;
}

// What he sees.

void Gamer::Look() {
    errands = Errands::OfLevel();
    flight = FlightPlan(*battle, errands.targets);
    if (flight.IsNeeded()) errands.targets = flight.targets;
    // Comes before the goals are gathered, because it removes errands that a pushed thing has to
    // do in place of a hero.
    LookAtThings();
    std::vector<WayMap::Place> goals;
    for (glm::ivec2 place : errands.places)
        goals.push_back({place});
    for (const Ref<CellElement>& target : errands.targets)
        for (const Ref<Cell>& cell : target->AllCells())
            goals.push_back({cell->coords});

    const DoorView doors = LookAtDoors();
    std::vector<WayMap::Place> withOpeners = goals;
    buttons.clear();
    for (const DoorView::Opener& opener : doors.openers) {
        const WayMap::Doors shut = doors.ShutAfter(opener);
        // An opener is as good as the way that is left once it has been used. If 5 steps to the
        // goal remain then, its place is entered with 6, so the heroes prefer openers that really
        // bring them nearer over those that open something useless.
        float left = WayMap(*battle->MainPlayer(), goals, shut).From(opener.place);
        for (const Ref<PlayerElement>& hero : battle->heroes.All())  // it may help only the other one
            if (hero && hero->MainCell())
                left = std::min(left, WayMap(*hero, goals, shut).From(hero->MainCell()->coords));
        withOpeners.push_back({opener.place, left + 1});
        if (opener.isButton) buttons.push_back(opener.place);
    }

    for (const auto& [thing, plan] : things)
        for (const PushPlan::Step& step : plan.NextSteps())
            withOpeners.push_back({step.from, 1 + 4 * float(step.left)});

    heroes.clear();
    for (const Ref<PlayerElement>& hero : battle->heroes.All()) {
        if (!hero || !hero->MainCell()) continue;
        // While a flight is needed nothing else counts, and each hero gets places of his own.
        if (flight.IsNeeded()) goals = withOpeners = PlacesForFlight(*hero);
        auto but = [&](std::vector<WayMap::Place> places) {
            std::erase_if(places, [&](const WayMap::Place& place) { return IsHeldFor(*hero, place.coords); });
            return places;
        };
        // The first way map treats every door that needs somebody on a button as shut and leads to
        // the openers. The second leads straight to the goals through those doors and is used by
        // JudgePlaces when the other hero holds one.
        heroes.push_back({hero, WayMap(*hero, but(withOpeners), doors.shut),
                          WayMap(*hero, but(goals), doors.shutForGood), MovesOf(*hero)});
    }
    threats.clear();
    for (const Ref<CellElement>& element : battle->AllElements())
        if (element->Is(ElementKind::Enemy) && element->MainCell())
            threats.push_back({element, WayMap(*element, {{element->MainCell()->coords}})});
}

/// The other one, or a thing, keeps this button down already.
bool Gamer::IsHeldFor(const PlayerElement& hero, glm::ivec2 place) const {
    const auto& there = battle->CurrentGrid()->CellAt(place).Elements();
    const bool isButton = std::ranges::any_of(there, [](const Ref<CellElement>& element) {
        const auto* one = dynamic_cast<const SwitchElement*>(element.Get());
        return one && one->cubeTriggered;
    });
    return isButton && std::ranges::any_of(there, [&](const Ref<CellElement>& element) {
               const auto* one = dynamic_cast<const MovingElement*>(element.Get());
               // The hero himself is left out, or he would lose his goal by reaching it.
               return one && one != &hero &&
                      (one->Is(ElementKind::Player) || one->weight >= WeightClass::MediumCube);
           });
}

std::vector<WayMap::Place> Gamer::PlacesForFlight(const PlayerElement& hero) const {
    std::vector<WayMap::Place> places;
    if (flight.flyer == &hero)
        for (const FlightPlan::Perch& perch : flight.perches)
            places.push_back({perch.place});
    else
        for (const glm::ivec2 button : flight.buttons)
            places.push_back({button});
    return places;
}

/// More buttons than heroes: something else has to lie on the others. And whom no blow can hurt may mind
/// being run into.
void Gamer::LookAtThings() {
    // Decides which errands need something pushed. Things that already lie on a fitting button
    // stay out of it, so that no plan drags them off again.
    things.clear();
    const Grid& grid = *battle->CurrentGrid();
    auto takesThings = [&](glm::ivec2 place) {
        return std::ranges::any_of(grid.CellAt(place).Elements(), [](const Ref<CellElement>& element) {
            const auto* one = dynamic_cast<const SwitchElement*>(element.Get());
            return one && one->cubeTriggered;
        });
    };
    auto isThing = [](const Ref<CellElement>& element) {
        const auto* one = dynamic_cast<const MovingElement*>(element.Get());
        return one && one->weight >= WeightClass::MediumCube && one->MainCell();
    };
    auto push = [&](const std::vector<glm::ivec2>& wanted, bool isTarget) {
        for (const Ref<CellElement>& element : battle->AllElements())
            if (isThing(element) && !takesThings(element->MainCell()->coords))
                things.emplace_back(element,
                                    PushPlan(dynamic_cast<MovingElement&>(*element), wanted, isTarget));
    };

    std::vector<glm::ivec2> wanted;
    for (glm::ivec2 place : errands.places)
        if (takesThings(place) && std::ranges::none_of(grid.CellAt(place).Elements(), isThing))
            wanted.push_back(place);
    // With two heroes, three free buttons call for things to be pushed, while two can be held by
    // the heroes themselves. In the first case the buttons stop being errands for walking.
    if (wanted.size() > battle->heroes.All().size()) {
        std::erase_if(errands.places, takesThings);
        push(wanted, false);
    }
    // Without anything to push, the targets stay as they are, even those that ignore blows.
    if (std::ranges::none_of(battle->AllElements(), isThing)) return;
    wanted.clear();
    // A blow that is marked as a probe asks how the target would respond. If it would be ignored,
    // the target leaves the errands, and its cells become places to push something into.
    std::erase_if(errands.targets, [&](const Ref<CellElement>& target) {
        const bool isUnhurt =
            target->Hitpoints() &&
            target->ReceiveAttack({.damage = 10, .attacker = battle->MainPlayer(), .isProbe = true}) ==
                DamageResult::Ignored;
        if (isUnhurt)
            for (const Ref<Cell>& cell : target->AllCells())
                wanted.push_back(cell->coords);
        return isUnhurt;
    });
    for (const Ref<CellElement>& element : battle->AllElements()) {  // no blow is meant for these walls
        const bool isWall = element->Hitpoints() && !element->Is(ElementKind::Player) &&
                            !HasAny(element->blocking, Blocking::Target) &&
                            element->GetCostForTraversingElement(*battle->MainPlayer(), false).IsImpassable();
        if (isWall && element->MainCell()) wanted.push_back(element->MainCell()->coords);
    }
    if (!wanted.empty()) push(wanted, true);
}

// Switches the doors of this opener: shut ones open and open ones shut. With A and B shut, an
// opener for A and C leaves B and C shut.
WayMap::Doors Gamer::DoorView::ShutAfter(const Opener& opener) const {
    WayMap::Doors after = shut;
    for (const CellElement* door : opener.doors)
        if (std::erase(after, door) == 0) after.push_back(door);
    return after;
}

/// Whoever stands on a button holds a door for the other one.
Gamer::DoorView Gamer::LookAtDoors() const {
    DoorView view;
    auto standsAt = [&](glm::ivec2 place, auto isMeant) {
        return std::ranges::any_of(battle->CurrentGrid()->CellAt(place).Elements(), isMeant);
    };
    auto addOpener = [&](glm::ivec2 place, bool isButton, const CellElement& door) {
        // One opener may work several doors, so it is listed once for its place and collects them.
        // This happens for open doors too, since using the opener would shut them.
        auto known = std::ranges::find(view.openers, place, &DoorView::Opener::place);
        if (known == view.openers.end())
            known = view.openers.insert(view.openers.end(), {place, isButton, {}});
        known->doors.push_back(&door);
    };
    for (const Ref<CellElement>& door : battle->AllElements()) {
        if (!door->Is(ElementKind::Door)) continue;
        bool isHeld = false;
        const Errands openers = Errands::For(*door);
        for (glm::ivec2 place : openers.places) {
            const bool isButton = standsAt(place, [](const Ref<CellElement>& element) {
                const auto* one = dynamic_cast<const SwitchElement*>(element.Get());
                return one && one->trigger == SwitchElement::TriggerType::StandingButton;
            });
            const bool isTaken = standsAt(
                place, [](const Ref<CellElement>& element) { return element->Is(ElementKind::Player); });
            isHeld |= isButton;
            // A switch under a hero isn't offered again, but a button is, because it only works as
            // long as somebody stays on it.
            if (isButton || !isTaken) addOpener(place, isButton, *door);
        }
        for (const Ref<CellElement>& target : openers.targets)
            addOpener(target->MainCell()->coords, false, *door);
        const bool isOpen = !door->GetCostForTraversingElement(*battle->MainPlayer(), false).IsImpassable();
        // A door with a button stays on the list of shut ones even while it is open, as it can't
        // be relied on once the button is left. Only shut doors without a button are shut for
        // good.
        if (isOpen && !isHeld) continue;
        view.shut.push_back(door.Get());
        if (!isHeld) view.shutForGood.push_back(door.Get());
    }
    return view;
}

/// To each cell that he can reach, and from there a look at whatever could be struck. Into a trap he only
/// goes when he gets no further.
std::vector<Gamer::Move> Gamer::MovesOf(PlayerElement& hero) const {
    // Spreads out from the hero's cell and keeps the first way found to each cell. The steps of a
    // buff are looked up at the main player, so either hero may plan with them.
    const StepsBuff* reserve = battle->MainPlayer()->GetBuff<StepsBuff>();
    const int steps = hero.stepsPerTurn + (reserve ? reserve->ExtraSteps() : 0);
    struct Way {
        int steps = 0;
        Move move;
    };
    std::map<std::pair<int, int>, Way> ways;
    std::vector<glm::ivec2> open{hero.MainCell()->coords};
    ways[{open[0].x, open[0].y}] = {0, {&hero}};
    // Runs by index because open grows inside the loop, which could invalidate iterators.
    for (size_t i = 0; i < open.size(); ++i) {
        const Way way = ways[{open[i].x, open[i].y}];
        for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
            const glm::ivec2 next = open[i] + direction;
            Cell* cell = battle->CurrentGrid()->TryCellAt(next);
            if (!cell || ways.contains({next.x, next.y})) continue;
            const GridTraversal::Cost cost = hero.CostForTraversingCell(*cell, true);
            // Boredom relaxes the rule from passable cells to any that aren't closed, which lets
            // in the costly ones he would otherwise avoid.
            const bool goesThere = boredom > 0 ? !cost.IsClosed() : !cost.IsImpassable();
            if (!goesThere || way.steps + cost.step > steps) continue;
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
            // After his last step he faces that way anyhow, so this look would only repeat the
            // move without one. Ten reachable cells thus give between 10 and 41 moves: four looks
            // at the start and up to three elsewhere.
            const bool looksThere = !move.steps.empty() && move.steps.back() == direction;
            if (looksThere || !IsWorthALook(hero, end, direction)) continue;
            move.look = direction;
            moves.push_back(move);
        }
    }
    return moves;
}

bool Gamer::IsWorthALook(PlayerElement& hero, glm::ivec2 from, glm::ivec2 direction) const {
    if (flight.flyer == &hero &&
        std::ranges::find(flight.perches, FlightPlan::Perch{from, direction}) != flight.perches.end())
        return true;
    // A rough sieve to save tries: nine cells, three deep and three wide. Looking along (1, 0) it
    // covers x from 1 to 3 and y from -1 to 1. Whether a blow really lands there is only seen from
    // the marks once the move is entered.
    constexpr int range = 3;
    for (int ahead = 1; ahead <= range; ++ahead)
        for (int beside = -1; beside <= 1; ++beside) {
            const glm::ivec2 offset = ahead * direction + beside * glm::ivec2(direction.y, direction.x);
            Cell* cell = battle->CurrentGrid()->TryCellAt(from + offset);
            if (cell && hero.IsBlockedByCell(*cell, AnyTarget, DamageType::Regular,
                                             CellElement::DisabledCells::Check))
                return true;
        }
    return false;
}

// What he does.

/// Takes back only what differs.
void Gamer::Try(const std::vector<Move>& plan) {
    // The common beginning of both plans stays entered. From A, B to A, C only B is taken back and
    // C led, which fits Plan, where the varied move comes last.
    size_t same = 0;
    while (same < tried.size() && same < plan.size() && tried[same] == plan[same])
        ++same;
    // Goes backwards, last move first. A move that left nothing planned for its hero needs no
    // reset. In the end tried has to match what the battle holds, because the next call relies on
    // it.
    for (; tried.size() > same; tried.pop_back())
        if (tried.back().hero && tried.back().hero->plan.HasStartedPlanning()) battle->ResetPlayerMovement();
    for (size_t i = same; i < plan.size(); ++i)
        Lead(plan[i]);
    tried = plan;
}

void Gamer::Lead(const Move& move) {
    // The hero has to be selected before the stick moves.
    if (BattleCommander* commander = battle->Commander()) commander->SetSelected(move.hero.Get());
    PlayerGamepadMovement& stick = move.hero->gamepad;
    for (glm::ivec2 step : move.steps)
        stick.OnMove(step);
    stick.OnMoveEnd();
    // A look of zero means that he keeps facing where his steps have led him.
    if (move.look != glm::ivec2(0)) stick.OnRotate(move.look);
    stick.OnRotateEnd();
}

// What he thinks of it.

float Gamer::Judge() {
    // Chance is normally worth at most 0.01 and only settles ties. With a boredom of 2 it reaches
    // 6.01, enough to outweigh several steps of the way.
    const float mood = float(boredom) * 3 + 0.01f;
    return JudgeBlows() + (isForeseen ? JudgeGazes() : 0) + JudgePlaces() + JudgePickups() -
           (isCareful ? JudgeDangers() : 0) + chance.Range(0.0f, mood);
}

/// A crate that blocks the way: behind it one would be nearer.
bool Gamer::IsInTheWay(const CellElement& element) const {
    if (!element.MainCell()) return false;
    auto& obstacle = const_cast<CellElement&>(element);
    if (!obstacle.GetCostForTraversingElement(*battle->MainPlayer(), false).IsImpassable()) return false;
    const glm::ivec2 place = element.MainCell()->coords;
    return std::ranges::any_of(heroes, [&](const HeroView& view) {
        return view.ways.From(place) < view.ways.From(view.hero->GhostOrOwnCell()->coords);
    });
}

/// Some bosses don't mind blows, and their arms or locks only those of one hero.
static bool IsInVain(const CellMark& mark, CellElement& element) {
    // Only bosses and their parts are asked, with a probe of the same damage type and attacker as
    // the mark. For anybody else a blow counts as useful.
    const bool isChoosy = dynamic_cast<BossElement*>(&element) || dynamic_cast<BossPartElement*>(&element);
    return isChoosy && element.ReceiveAttack({.damage = 10,
                                              .damageType = mark.damageType,
                                              .origin = mark.element,
                                              .attacker = mark.element,
                                              .isProbe = true}) == DamageResult::Ignored;
}

/// Whom the marks of this hero mean, each once.
static std::vector<CellElement*> StruckBy(const PlayerElement& hero) {
    std::vector<CellElement*> struck;
    if (!hero.IsReadyToAttack()) return struck;
    for (const Ref<CellMark>& mark : hero.marks.EnumerateMarks(MarkTag::Attack)) {
        if (mark->isCertain) continue;  // no blow: a crack opens
        // Somebody large may stand on several marked cells but is listed once, as the damage is
        // added per hero and not per cell.
        for (const Ref<CellElement>& element : mark->cell->Elements())
            if (!element->Is(ElementKind::Player | ElementKind::PlayerGhost) &&
                std::ranges::find(struck, element.Get()) == struck.end() && !IsInVain(*mark, *element))
                struck.push_back(element.Get());
    }
    return struck;
}

float Gamer::JudgePushes(const PlayerElement& hero, const CellElement& thing) const {
    const auto known = std::ranges::find(things, &thing, [](const auto& one) { return one.first.Get(); });
    if (known == things.end()) return 0;
    const PushPlan& plan = known->second;
    const glm::ivec2 from = thing.MainCell()->coords;
    const glm::ivec2 landing = plan.Landing(from, const_cast<PlayerElement&>(hero).GhostOrOwnDirection());
    // Ten points for each push saved, and as many lost for a push in the wrong direction: from 3
    // to 2 gives 10, from 3 to 4 gives -10. Beyond 4 the differences vanish, so from 6 to 5 gives
    // 0.
    return 10 * float(std::min(plan.PushesFrom(from), 4) - std::min(plan.PushesFrom(landing), 4));
}

/// By what he has lured to shoot there: cannons, which also hit what no hero can reach.
int Gamer::HurtByHazards(const CellElement& target) const {
    if (!target.MainCell()) return 0;
    int hurt = 0;
    // Marks of heroes and enemies are left out; what remains are hazards. The damage is what
    // experience has noted for them.
    for (const Ref<CellMark>& mark : target.MainCell()->Marks())
        if (mark->tag == MarkTag::Attack && mark->element &&
            !mark->element->Is(ElementKind::Player | ElementKind::Enemy))
            hurt += experience.Of(*mark->element).damage;
    return hurt;
}

float Gamer::JudgeBlows() {
    std::vector<std::pair<CellElement*, int>> all;  // with the damage
    float value = 0;
    for (const HeroView& view : heroes)
        for (CellElement* element : StruckBy(*view.hero)) {
            value += JudgePushes(*view.hero, *element);
            auto known = std::ranges::find(all, element, &std::pair<CellElement*, int>::first);
            if (known == all.end()) known = all.insert(all.end(), {element, 0});
            // Blows of both heroes add up, so that 3 and 2 together can beat somebody with 5
            // hitpoints.
            known->second += experience.DamageOf(*view.hero);
        }
    for (const Ref<CellElement>& target : errands.targets)
        if (const int hurt = target->Is(ElementKind::Enemy) ? 0 : HurtByHazards(*target); hurt > 0)
            all.emplace_back(target.Get(), hurt);
    for (size_t i = 0; isForeseen && i < battle->AllElements().size(); ++i) {
        CellElement* element = battle->AllElements()[i].Get();
        const Fate* fate = Foresight::Of(*element);
        if (!fate || !element->Hitpoints() || element->Is(ElementKind::Player)) continue;
        auto known = std::ranges::find(all, element, &std::pair<CellElement*, int>::first);
        if (known == all.end()) known = all.insert(all.end(), {element, 0});
        // What the battle foresees replaces the estimate and isn't added to it.
        known->second = fate->lost;
    }
    beaten.clear();
    for (const auto& [element, damage] : all) {
        const bool isWanted = std::ranges::find(errands.targets, element) != errands.targets.end();
        const bool isChest = dynamic_cast<ChestElement*>(element);
        if (isChest && !ChestElement::HasBeenOpened()) value += 8;
        if (isChest || !element->Hitpoints()) {
            value += isWanted ? 12 : 0;
            continue;
        }
        const int hitpoints = element->Hitpoints()->Hitpoints();
        // More damage than there are hitpoints is worth nothing extra. A blow of 5 against an
        // enemy with 3 left gives 2.7 if he is a target and 1.2 if not, and puts him among the
        // beaten, whom JudgeDangers no longer fears.
        const float hurt = float(std::min(damage, hitpoints));
        if (damage >= hitpoints) beaten.push_back(element);
        if (isWanted && !element->Is(ElementKind::Enemy) && HurtByHazards(*element) >= hitpoints)
            value += 12 + hurt * 0.9f;  // it isn't easy to get at
        else if (isWanted)
            value += hurt * 0.9f;
        else if (element->Is(ElementKind::Enemy))
            value += hurt * 0.4f;
        else if (IsInTheWay(*element))
            value += 4;
    }
    return value;
}

/// Who will aim at what hurts himself shall do so.
float Gamer::JudgeGazes() const {
    float value = 0;
    for (const Ref<CellMark>& mark : Gazes())
        for (const Ref<CellElement>& element : mark->cell->Elements())
            if (dynamic_cast<const SwitchElementBossSpy*>(element.Get()) &&
                element->ShouldShowTargetMark(*mark))
                value += 15;
    return value;
}

float Gamer::JudgePlaces() const {
    float value = 0;
    for (const HeroView& view : heroes) {
        PlayerElement& hero = *view.hero;
        PlayerElement* other = battle->heroes.Other(hero);
        const Cell* others = other ? other->GhostOrOwnCell() : nullptr;
        // If the other hero ends on a button, this one may count on the doors that it holds open.
        const bool isDoorHeld = others && std::ranges::find(buttons, others->coords) != buttons.end();
        const glm::ivec2 place = hero.GhostOrOwnCell()->coords;
        // The way that is left weighs far more than the way walked: 4 steps left after a path of 3
        // give -6 - 0.3 = -6.3. So he walks on towards the goal but makes no detours.
        value -= 1.5f * (isDoorHeld ? view.openWays : view.ways).From(place);
        value -= 0.1f * float(hero.plan.PathLength());
        if (hero.plan.EndsWhereHeCannotStop()) value -= 20;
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
                // A heart counts for what it can really heal: one of 5 with 2 hitpoints missing is
                // worth 0.8, and nothing at full life. Other pickups are worth 4.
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
        // An enemy without a sleep module is awake from the start. A sleeping one counts as soon
        // as a hero's planned place would wake it.
        const bool isAwake = !sleep || sleep->IsAlerted() ||
                             anyHero([&](PlayerElement& hero) { return sleep->ShouldDetect(hero); });
        // Announced attacks are left to the marks below, or they would count twice.
        if (isAwake && !bite.isAnnounced && anyHero([&](PlayerElement& hero) {
                return threat.ways.From(hero.GhostOrOwnCell()->coords) <= float(bite.reach);
            }))
            hurt += float(bite.damage);
    }
    for (const HeroView& view : heroes) {
        for (const Ref<CellMark>& mark : view.hero->GhostOrOwnCell()->Marks())
            if (mark->tag == MarkTag::Attack && mark->element && !mark->element->Is(ElementKind::Player))
                hurt += float(experience.Of(*mark->element).damage);
        // Traps on the path count if crossing them is costly enough to be called impassable. Those
        // beside the last cell count only once experience knows them.
        for (const auto& node : view.hero->plan.Path())
            for (const Ref<CellElement>& element : node.cell->Elements())
                if (element->Is(ElementKind::Trap) &&
                    element->GetCostForTraversingElement(*view.hero, false).IsImpassable())
                    hurt += float(experience.Of(*element).damage);
        for (const glm::ivec2 direction : GridTraversal::CardinalDirections)
            if (const Cell* beside =
                    battle->CurrentGrid()->TryCellAt(view.hero->GhostOrOwnCell()->coords + direction))
                for (const Ref<CellElement>& element : beside->Elements())
                    if (element->Is(ElementKind::Trap) && experience.Knows(*element))
                        hurt += float(experience.Of(*element).damage);
    }
    const HitpointsContainer& life = battle->MainPlayer()->Hitpoints()->Container();
    const float all = float(life.MaxHitpoints()), left = float(life.Hitpoints());
    if (isForeseen) {
        const bool isStruck = anyHero([](PlayerElement& hero) {
            const Fate* fate = Foresight::Of(hero);
            return !fate || fate->isStruck;
        });
        // The guess is corrected by what is foreseen: if nobody is struck, a fifth of it remains,
        // and a hero without a fate counts as struck.
        hurt = isStruck ? std::max(hurt, 10.0f) : hurt * 0.2f;  // next to them it will come to that later
        for (const HeroView& view : heroes)
            if (const Fate* fate = Foresight::Of(*view.hero)) {  // the blanket of both shows it
                // The foreseen harm takes the place of the guess. If it uses up the life that is
                // left, the maximum is added on top, so a deadly plan loses against nearly any
                // other.
                hurt = float(fate->harm) + (isStruck ? 0 : hurt);
                if (fate->harm >= life.Hitpoints()) hurt += all;
                break;
            }
    }
    // The same harm weighs more the less life remains. Of 20 hitpoints and a hurt of 4, full life
    // gives lost = 1 - 18 / 20 = 0.1 and a result of 4 * 0.37 = 1.48; with 10 left, lost is 0.6
    // and the result 4 * 0.72 = 2.88.
    const float lost = 1 - std::max(left - hurt / 2, 0.0f) / all;
    return hurt * (0.3f + 0.7f * lost);
}

}  // namespace quib
