#include <array>
#include <functional>
#include <set>
#include <sstream>

#include "app/player/PlayerTest.h"
#include "app/player/RandomButtons.h"
#include "battle/elements/hazards/MineElement.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/foresight/IHidingPlace.h"
#include "battle/flow/heroes/PlannedTurn.h"
#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "battle/hud/markers/UIHarm.h"
#include "battle/hud/markers/UIMonsterExclamation.h"
#include "engine/data/Record.h"
#include "engine/frame/Rehearsal.h"

namespace quib {
namespace {

/// What the field promises during planning. Each promise can be broken.
enum Promise {
    Bar,
    Blanket,
    Culprit,
    Death,
    Struck,
    Plaster,
    DangerousCell,
    Wakes,
    Stops,
    Announced,
    SamePlan,
    Rests,
    Count
};
constexpr std::array<const char*, Count> promiseNames{"bar",    "blanket",   "who hurts",      "death",
                                                      "struck", "plaster",   "dangerous cell", "wakes",
                                                      "stops",  "announced", "same plan",      "rests"};

using Place = std::pair<int, int>;

Place PlaceOf(const Cell* cell) {
    return cell ? Place(cell->coords.x, cell->coords.y) : Place(-1, -1);
}

std::string Text(const Place& place) {
    return "(" + std::to_string(place.first) + ", " + std::to_string(place.second) + ")";
}

/// The values of a hitpoints bar.
struct Life {
    explicit Life(const CellElement& element) {
        if (const ShieldBuff* buff = ShieldBuff::Of(element)) shield = buff->Hitpoints();
        if (element.Hitpoints() && !element.IsDepleted()) hitpoints = element.Hitpoints()->Hitpoints();
    }
    int LostUntil(const Life& later) const {
        return std::max(0, shield - later.shield) + std::max(0, hitpoints - later.hitpoints);
    }
    int shield = 0, hitpoints = 0;
};

/// Compares what the field shows after planning with what then happens. Hidden monsters only show what they
/// will do to the heroes.
class Turn : public Tracked {
public:
    Turn() {
        for (const Ref<CellElement>& element : Battle().AllElements())
            if (!element->Is(ElementKind::PlayerGhost) &&
                (element->UIVisible() || element->Is(ElementKind::GhostEnemy)))
                all.emplace_back(*element);
        dangers = LookAtDangers();
        blanket = blanketBefore = BlanketLeft();
        HitpointsContainer& hitpoints = Battle().MainPlayer()->Hitpoints()->Container();
        whole = hitpoints.MaxHitpoints();
        hitpoints.OnHitpointsChanged.Subscribe(this, &Turn::BlanketChanged);
        blanketBlinks = PlannedHeroDamage();
        for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All()) {
            const auto* pattern = hero && hero->IsReadyToAttack()
                                      ? dynamic_cast<PlayerActionPattern*>(hero->Attack()->pattern.Get())
                                      : nullptr;
            strikesLate |= pattern && pattern->ActsBeforeEnemyAttacks();
        }
        Battle().OnBeforePhaseChanged.Subscribe(this, &Turn::PhaseWillChange);
        Battle().OnAttackTaken.Subscribe(this, &Turn::AttackTaken);
    }

    using Tell = std::function<void(Promise, const std::string& whatIsUntrue)>;
    void Compare(const Tell& tell) const {
        const int lost = blanketBefore - std::min(blanket, whole);  // healing beyond the maximum is lost
        // A boss who is found stops attacking, which the field keeps secret.
        const bool isFound =
            std::ranges::any_of(all, [](const One& one) { return one.isHidingPlace && one.isStruck; });
        const bool isHarmKnown = !hasEnded && !isFound;
        if (isHarmKnown && lost != blanketBlinks)
            tell(Blanket, std::to_string(blanketBlinks) + " blink, came " + std::to_string(lost));
        for (const One& one : all) {
            const auto compare = [&](Promise promise, auto shown, auto came) {
                std::ostringstream text;
                text << one.name << " at " << Text(one.place) << ": " << shown << ", came " << came;
                if (shown != came) tell(promise, text.str());
            };
            if (isHarmKnown) compare(Culprit, one.isBlamed, one.hasHarmed);
            if (one.isHero) {
                const bool isSpared = !one.isStruckLater && !one.isStruckEarly;
                if (one.isMarked ? isSpared && isHarmKnown : one.isStruckAsAnnounced)
                    compare(Plaster, one.isMarked, !one.isMarked);
            } else {
                if (!one.isHidingPlace && !isFound) {
                    compare(Bar, one.blinks, one.lost);
                    const int all = one.life.hitpoints + one.life.shield;
                    if (one.life.hitpoints > 0) compare(Death, one.blinks >= all, one.lost >= all);
                }
                if (one.isMarked)
                    compare(Struck, true, one.isStruck || isFound);  // being struck wakes everybody
                else
                    compare(Wakes, one.isAlarmed, one.hasWoken);
            }
            if (one.stoppedAt != one.place && one.stoppedAt != Place(-1, -1))
                compare(Stops, Text(one.stop), Text(one.stoppedAt));
        }
        CompareDangers(tell);
    }

    /// No simulation reveals who hides there, or what happens when he is found.
    bool IsAnyHidingPlaceOpened() const {
        return std::ranges::any_of(
            all, [](const One& one) { return one.isHidingPlace && one.lost >= one.life.hitpoints; });
    }

private:
    /// An element on the field.
    struct One {
        explicit One(CellElement& one) : element(&one), name(one.Owner().Name()), life(one) {
            isHero = one.Is(ElementKind::Player);
            isBoss = one.Is(ElementKind::Boss);
            isMine = dynamic_cast<MineElement*>(&one);          // the heroes set it off in their own turn
            isHidingPlace = dynamic_cast<IHidingPlace*>(&one);  // doesn't show its own outcome
            place = stoppedAt = PlaceOf(one.MainCell());
            wasAwake = IsAwake();
            blinks = PlannedDamage(one);
            for (const auto& sign : one.Owner().AllInChildren<UIElementTarget>(Include::All))
                isMarked |= sign->ShouldBeVisible();
            for (const auto& sign : one.Owner().AllInChildren<UIMonsterExclamation>(Include::All))
                isAlarmed |= sign->ShouldBeVisible();
            for (const auto& sign : one.Owner().AllInChildren<UIHarm>(Include::All))
                isBlamed |= sign->ShouldBeVisible();
            const auto* outcome = Foresight::Of(one);
            stop = outcome ? Place(outcome->place.x, outcome->place.y) : place;
        }
        bool IsAwake() const {
            const auto* module = element ? element->Get<EnemyProximityDetectionModule>() : nullptr;
            return !module || module->IsAlerted();
        }

        Ref<CellElement> element;
        std::string name;
        Life life;
        Place place;
        bool isHero = false, isBoss = false, isMine = false, isHidingPlace = false, wasAwake = false;
        // What the field showed.
        int blinks = 0;
        bool isMarked = false, isAlarmed = false, isBlamed = false;
        Place stop;
        // What happened.
        int lost = 0;
        bool isStruck = false, isStruckLater = false, isStruckAsAnnounced = false, hasWoken = false,
             hasHarmed = false;
        bool isStruckEarly = false;  // in the heroes' own turn, but not by them
        Place stoppedAt;
    };
    /// An element's index in `all`, and the place it threatens.
    using Dangers = std::set<std::pair<int, Place>>;

    static int BlanketLeft() {
        HitpointsModule* life = Battle().MainPlayer()->Hitpoints();
        return life ? life->Hitpoints() : 0;
    }

    int NumberOf(const CellElement* element) const {
        const auto found = std::ranges::find(all, element, [](const One& one) { return one.element.Get(); });
        return element && found != all.end() ? int(found - all.begin()) : -1;
    }

    Dangers LookAtDangers() const {
        Dangers found;
        for (size_t i = 0; i < all.size(); ++i)
            if (all[i].element && !all[i].isHero && !all[i].isMine)
                for (const Ref<CellMark>& mark : all[i].element->marks.EnumerateMarks(MarkTag::Attack))
                    found.insert({int(i), PlaceOf(mark->cell.Get())});
        return found;
    }

    void PhaseWillChange(Phase from, Phase to) {
        hasEnded |= to == Phase::LevelEnd;
        if (from == Phase::PlayerResolution) {
            left = LookAtDangers();
            for (One& one : all) {
                one.stoppedAt = PlaceOf(one.element ? one.element->MainCell() : nullptr);
                one.isStruck |= one.stoppedAt != one.place;
                one.hasWoken = !one.wasAwake && one.element && one.element->MainCell() && one.IsAwake();
            }
        }
        if (from == Phase::PlayerResolution || (from == Phase::Enemies && strikesLate))
            for (One& one : all)
                one.lost = one.element ? one.life.LostUntil(Life(*one.element)) : one.life.hitpoints;
        const bool isOver = to == Phase::PlayerPlanification || to == Phase::LevelEnd || to == Phase::Other;
        for (One& one : all)  // bosses also hurt themselves
            if (isOver && one.isBoss)
                one.lost = one.element ? one.life.LostUntil(Life(*one.element)) : one.life.hitpoints;
        if (to != Phase::PlayerPlanification) return;
        later = LookAtDangers();
        blanket = BlanketLeft();
        for (One& one : all)
            one.isStruckLater |=
                one.isHero && one.element && PlaceOf(one.element->MainCell()) != one.stoppedAt;
    }

    /// Whether he had marked his targets. Others decide in their own turn, and promise nothing.
    bool IsThreatening(int number) const {
        return std::ranges::any_of(left, [&](const auto& danger) { return danger.first == number; });
    }

    /// Burning elements hurt themselves. Those that appeared during this turn couldn't be predicted.
    void BlanketChanged(const HitpointsEventArgs& change) {
        const ElementAttack& attack = change.attack;
        if (change.hitpointsDelta >= 0) return;
        for (const CellElement* by :
             {attack.origin.Get(), attack.attacker ? attack.attacker.Get() : attack.target.Get()})
            if (const int number = NumberOf(by); number >= 0) {
                all[number].hasHarmed = true;
                break;
            }
    }

    void AttackTaken(const ElementAttack& attack, DamageResult) {
        const int struck = NumberOf(attack.target.Get());
        if (struck < 0) return;
        if (!all[struck].isHero || Battle().CurrentPhase() == Phase::PlayerResolution) {
            all[struck].isStruck = true;
            const CellElement* by = attack.OriginOrAttacker().Get();
            all[struck].isStruckEarly |= attack.damage > 0 && by && !by->Is(ElementKind::Player);
        } else if (attack.damage > 0) {
            all[struck].isStruckLater = true;
            for (const CellElement* by : {attack.origin.Get(), attack.attacker.Get()})
                if (const int number = NumberOf(by); IsThreatening(number)) {
                    strokes.insert({number, PlaceOf(attack.target->MainCell())});
                    all[struck].isStruckAsAnnounced = true;
                }
        }
    }

    /// On the heroes' cells it counts whether they were struck, elsewhere whether the danger was still there.
    void CompareDangers(const Tell& tell) const {
        const auto isTaken = [&](const Place& place) {
            return std::ranges::any_of(all,
                                       [&](const One& one) { return one.isHero && one.stoppedAt == place; });
        };
        const auto isSpared = [&](const Place& place) {
            return std::ranges::none_of(
                all, [&](const One& one) { return one.isStruckLater && one.stoppedAt == place; });
        };
        const auto say = [&](Promise promise, const auto& danger, const char* what) {
            tell(promise, all[danger.first].name + " at " + Text(all[danger.first].place) + what +
                              Text(danger.second));
        };
        for (const auto& stroke : strokes)
            if (!dangers.contains(stroke)) say(DangerousCell, stroke, " strikes where nothing was marked, ");
        for (const auto& danger : dangers)
            if (!isTaken(danger.second)) {
                if (!left.contains(danger)) say(Announced, danger, " doesn't threaten ");
            } else if (!hasEnded && isSpared(danger.second) && !later.contains(danger)) {
                say(DangerousCell, danger, " spares ");
            }
        for (const auto& danger : left)
            if (!isTaken(danger.second) && !dangers.contains(danger))
                say(Announced, danger, " also threatens ");
    }

    std::vector<One> all;
    Dangers dangers;      // as the field showed them
    Dangers left, later;  // still there after the heroes' turn, and after the monsters'
    Dangers strokes;
    int blanketBefore, blanketBlinks, blanket, whole;
    bool strikesLate = false;
    bool hasEnded = false;
};

/// Plays all levels with plans of many kinds, and checks whether what the field shows comes true.
/// FORESIGHT=20 begins each level twenty times, LEVELS selects some, and SEED repeats one of the twenty:
///
///     LEVELS="hell-3 spy" FORESIGHT=20 build/app-tests --gtest_filter='*ForesightOfLevels*'
///     LEVELS=hell-3 SEED=7 build/app-tests --gtest_filter='*ForesightOfLevels*'
class ForesightOfLevelsTest : public PlayerTest, public testing::WithParamInterface<int> {
protected:
    struct Tally {
        int turns = 0;
        std::array<int, Count> untrue{};
    };

    /// The complete state at the start of the next turn.
    std::string Outcome() {
        RunToDecision();
        run->RunFrames(50);  // hearts and stars may still be flying
        std::ostringstream text;
        for (const Ref<CellElement>& one : Battle().AllElements()) {
            if (one->Is(ElementKind::PlayerGhost) || !one->MainCell()) continue;
            text << one->Owner().Name() << " " << Text(PlaceOf(one->MainCell()));
            if (one->Hitpoints()) text << " " << one->Hitpoints()->Hitpoints();
            text << "; ";
        }
        return text.str();
    }

    /// Makes a good plan, a careless one, or none, sometimes after discarding others.
    void Plan(Battleground& battle, SkilledPlayer& good, SkilledPlayer& careless) {
        const auto runFrames = [&](int frames) { run->RunFrames(frames); };
        const int kind = chance.Range(0, 8);
        if (kind % 2)
            for (int i = 0; i < 10; ++i)
                PressRandomButtons(battle, chance, runFrames);
        if (kind < 5)
            while (battle.NextPlayerToReset())
                battle.ResetPlayerMovement();
        if (kind < 5) (kind < 3 ? good : careless).Plan(battle);
        run->RunFrames(2);
    }

    Tally Play(BattleLevel& level, int seed) {
        constexpr int mostTurns = 6;
        Tally tally;
        chance.Seed(seed);
        run->world.random.Seed(seed);
        SkilledPlayer good(seed), careless(seed, false);
        EnterLevel(level);
        Battleground& battle = Battleground::Current();
        while (tally.turns < mostTurns && RunToDecision() && !battle.IsLevelEnding()) {
            Rehearsal straight([&](const std::string& plan) {
                PlannedTurn planned;
                if (!FromJson(planned, plan, "plan") || !planned.TakeOver())
                    return "only " + ToJson(PlannedTurn::Now());
                battle.EndPlayerMovement();
                return Outcome();
            });
            Plan(battle, good, careless);
            const ActionPatternType combination = battle.heroes.PlayerCombination();
            // A hero released on a cell where he can't stop steps back, perhaps next to the other hero.
            const bool isSettled = std::ranges::none_of(
                battle.heroes.All(),
                [](const Ref<PlayerElement>& hero) { return hero && hero->plan.EndsWhereHeCannotStop(); });
            if (chance.Range(0, 2)) run->RunFrames(35);  // ends right after a key press
            const bool hasChanged = isSettled && battle.heroes.PlayerCombination() != combination;
            std::string plan;
            while (plan != ToJson(PlannedTurn::Now())) {
                plan = ToJson(PlannedTurn::Now());
                run->RunFrames(1);
            }
            straight.Ask(plan);
            const std::string expected = straight.Answer().value_or("");

            ++tally.turns;
            std::array<bool, Count> isUntrue{};
            const auto tell = [&](Promise promise, const std::string& what) {
                isUntrue[promise] = true;
                std::printf("%s seed %d turn %d, %s: %s\n    %s\n", level.blueprint.path.c_str(), seed,
                            tally.turns, promiseNames[promise], what.c_str(), plan.c_str());
            };
            if (hasChanged) tell(Rests, "they strike together or not without another key");
            const Turn turn;
            battle.EndPlayerMovement();
            const std::string came = Outcome();
            turn.Compare(tell);
            if (came != expected && !turn.IsAnyHidingPlaceOpened())
                tell(SamePlan, expected + "\n    came " + came);
            for (int i = 0; i < Count; ++i)
                tally.untrue[i] += isUntrue[i];
        }
        return tally;
    }

    Random chance;
};

TEST_P(ForesightOfLevelsTest, PlansShowWhatReallyHappens) {
    const char *wanted = std::getenv("FORESIGHT"), *only = std::getenv("SEED");
    const int first = only ? std::atoi(only) : 1, last = only ? first : wanted ? std::atoi(wanted) : 1;
    QuickReader::answer = 1;  // "Wait, I want it!": the field shows the outcome of staying
    EnterBedroom();
    const auto& chapters = Catalog::Current().Settings()->chapters;
    Tally all;
    if (GetParam() < int(chapters.size()))
        for (const Ref<BattleLevel>& level : chapters[GetParam()]->levels) {
            if (!IsWanted(*level)) continue;
            Tally ofLevel;
            for (int seed = first; seed <= last; ++seed) {
                const Tally once = Play(*level, seed);
                ofLevel.turns += once.turns;
                for (int i = 0; i < Count; ++i)
                    ofLevel.untrue[i] += once.untrue[i];
            }
            all.turns += ofLevel.turns;
            for (int i = 0; i < Count; ++i)
                all.untrue[i] += ofLevel.untrue[i];
        }
    std::printf("%d turns;", all.turns);
    for (int i = 0; i < Count; ++i) {
        std::printf(" %s %d", promiseNames[i], all.untrue[i]);
        EXPECT_LE(all.untrue[i], all.turns / 500) << promiseNames[i];
    }
    std::printf("\n");
    run->TakeErrors();  // other tests check the errors
    EndGame();
}

INSTANTIATE_TEST_SUITE_P(Chapter, ForesightOfLevelsTest, testing::Range(0, 10));

}  // namespace
}  // namespace quib
