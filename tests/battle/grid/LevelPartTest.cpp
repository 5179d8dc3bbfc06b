/*
 * Plays the same short stretch of battle over and over on one grid and checks that it tells the
 * same story each time. SetUp draws the level and subscribes a Reporter, which adds a line to
 * `story` for each event; Play drives phases, moves, pushes, attacks and deaths and hands the
 * story over. BeginAnew switches the grid off and on, which has to bring back the starting state
 * whatever was still going on. It must run between two calls of Play, since Play looks for the
 * elements at their first cells.
 */
#include "battle/grid/LevelPart.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/field/GridSorted.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "battle/grid/signals/SignalType.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {
namespace {

using Sleeper = EnemyProximityDetectionModule;

struct FrequentHero : MovingElement {
    ElementKind Kinds() const override { return ElementKind::Player; }

    BOOST_DESCRIBE_CLASS(FrequentHero, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(FrequentHero)

/// Plays part of a busy battle, and reports what happened.
class LevelPartTest : public BattleTest {
protected:
    void SetUp() override {
        // The base SetUp is not called, as this level draws its own field. The templates have to
        // exist before Draw, because the legend names their objects.
        auto& hero = Template<FrequentHero>("hero");
        hero.outScreenIcon = UIOutScreenIconType::Quib;
        hero.moveSpeed = 4;
        LifeBuffConfig strength;
        strength.hitpoints = 5;
        hero.startBuffs = {strength};
        hero.Owner().Add<SharedHitpointsModule>([](SharedHitpointsModule& module) {
            module.hitpointsGroup = "heroes";
            module.hitpoints = module.maxHitpoints = 10;
        });
        auto& monster = Template<DyingElement>("monster");
        monster.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 8; });
        monster.Owner().Add<Sleeper>([](Sleeper& module) {
            module.gridDetectionDistance = 3;
            module.gridProximityActivationDistance = 3;
        });
        // The last string is row 0. So the hero starts at 0,1, the cube at 3,1 and the monsters at
        // 5,1 and 5,0, where Play looks them up.
        Draw({"......", "H..c.m", ".....m"},
             {{"H", {.elements = {&hero.Owner()}}},
              {"m", {.elements = {&monster.Owner()}}},
              {"c", {.elements = {&Template<MovingElement>("cube").Owner()}}}});
        // Subscribed after Draw, so the first arrivals are not in the story. BeginAnew takes later
        // arrivals out, and so every story from Play can be compared.
        battle.OnAttackTaken.Subscribe(&reporter, &Reporter::AttackTaken);
        battle.OnElementAddedToGrid.Subscribe(&reporter, &Reporter::Added);
        DeathLock::Current().OnUnlockedDeath.Subscribe(&reporter, &Reporter::Died);
    }

    /// Leaves the battle after these seconds, or after half of them, while deaths are still pending.
    std::string Play(double seconds, bool isLeftSooner = false) {
        Report("starts with " + std::to_string(battle.AllElements().size()) + " elements and " +
               std::to_string(OutScreenTargets::Current().Targets().size()) + " icon");
        battle.SetCurrentPhase(Phase::LevelStart);
        auto& hero = ElementAt<MovingElement>({0, 1});
        auto& cube = ElementAt<MovingElement>({3, 1});
        auto &first = ElementAt<DyingElement>({5, 1}), &second = ElementAt<DyingElement>({5, 0});
        const SignalType& death = *FindSignalType("DeathSignal");
        for (DyingElement* monster : {&first, &second})
            death.connect(*monster, *death.levelRecipient());
        battle.quib = &hero;
        battle.SetCurrentPhase(Phase::PlayerPlanification);
        hero.marks.MarkCell({2, 1}, {mark.Owner(), MarkTag::Movement});
        Report("would wake " + std::to_string(Sleeper::MarkEnemiesInRange(hero, 5)));
        battle.SetCurrentPhase(Phase::PlayerResolution);

        // Holds deaths back while it exists. It is optional so that it can be released halfway;
        // when Play is left sooner, it goes with the scope instead.
        std::optional<DeathLock::Hold> lock(std::in_place);
        battle.Start(hero.MoveTo({2, 1}));
        // Two cells from 3,1 is 5,1, where the first monster stands, so the cube has something to
        // bump into.
        battle.Start(
            ElementPushing::Push(&cube, &hero, {.distance = 2, .speed = 4, .bumpDamage = 2}, {1, 0}));
        hero.ReceiveAttack({.damage = 9});
        first.flammable = true;
        first.ReceiveAttack({.damage = 1, .damageType = DamageType::Ignite});
        // Takes all 8 hitpoints of the second monster while the lock is held, so its death is
        // still pending at the halfway point.
        second.ReceiveAttack({.damage = 8});
        RunSeconds(seconds / 2);
        if (isLeftSooner) return "";
        lock.reset();
        first.ReceiveAttack({.damage = 8});
        RunSeconds(seconds / 2);
        // Hands the story over and leaves an empty one for the next round.
        return std::exchange(reporter.story, "");
    }

    void BeginAnew() {
        // Whatever an interrupted round has left in the story goes first, so that the check below
        // sees just the arrivals caused by enabling the grid again.
        reporter.story.clear();
        battle.wins = 0;
        grid->SetEnabled(false);
        grid->SetEnabled(true);
        EXPECT_EQ(std::exchange(reporter.story, ""),
                  "hero comes\ncube comes\nmonster comes\nmonster comes\n");
    }

    template <class T>
    T& ElementAt(glm::ivec2 coords) {
        // The cast to a reference throws std::bad_cast if another kind of element stands there, so
        // a changed layout shows at once.
        return dynamic_cast<T&>(*At(coords).Elements().at(0));
    }
    void Report(const std::string& what) { reporter.story += what + "\n"; }

    struct Reporter : Tracked {
        void AttackTaken(const ElementAttack& attack, DamageResult result) {
            story += attack.target->Owner().Name() + ": " + std::to_string(int(result)) + ", has " +
                     std::to_string(attack.target->Hitpoints()->Hitpoints()) + "\n";
        }
        void Added(CellElement& element) { story += element.Owner().Name() + " comes\n"; }
        void Died(const RecordedDeath&) { story += "a death\n"; }
        std::string story;
    } reporter;
    GridSorted& mark = Template<GridSorted>("mark");
};

TEST_F(LevelPartTest, TheSameLevelIsTheSameAgainWheneverOneLeavesIt) {
    const std::string first = Play(0.1);
    // Makes sure that the story really contains the scene with both monsters, since two empty
    // stories would be equal too.
    EXPECT_NE(first.find("would wake 2"), std::string::npos) << first;
    // The different lengths interrupt the moves, the push and the deaths at different moments.
    for (const double seconds : {0.1, 0.3, 0.6, 1.2}) {
        for (const bool isLeftSooner : {false, true}) {
            SCOPED_TRACE(testing::Message() << seconds << isLeftSooner);
            BeginAnew();
            Play(seconds, isLeftSooner);
            BeginAnew();
            // Nothing is started here, so anything that shows up within these two seconds was left
            // over from the round before.
            RunSeconds(2);
            EXPECT_EQ(reporter.story, "") << "from the last time";
            EXPECT_EQ(battle.wins, 0);
            // Played for 0.1 seconds like the first time, because the story depends on how long it
            // runs.
            EXPECT_EQ(Play(0.1), first);
        }
    }
}

}  // namespace
}  // namespace quib
