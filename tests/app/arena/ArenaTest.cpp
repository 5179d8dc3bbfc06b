#include <fmt/format.h>

#include <set>

#include "app/SceneTest.h"
#include "app/arena/ArenaBattle.h"
#include "app/arena/ArenaHand.h"
#include "app/arena/ArenaHeart.h"
#include "app/arena/ArenaMonster.h"
#include "battle/grid/modules/EnemyProximityDetectionModule.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "battle/grid/traversal/GridTraversal.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/Random.h"
#include "engine/input/Devices.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

/// Plays in the arena with one finger.
class ArenaTest : public SceneTest {
protected:
    ArenaTest() : SceneTest("scenes/arena.json") {}

    ArenaBattle& Arena() { return ArenaBattle::Current(); }
    Grid& Field() { return *Arena().CurrentGrid(); }
    ArenaHero& Hero() { return *world.scenes.FindFirst<ArenaHand>()->ChosenHero(); }

    void Press(const std::string& button) {
        world.scenes.FindObject("Arena")->Find("Tools/Bar/" + button)->Get<QuibButton>()->Press();
    }
    /// In the middle of the cell, where the feet of a figure are.
    glm::vec2 PlaceOf(glm::ivec2 coords) {
        return Camera::Main()->WorldToScreen(Field().WorldPointForCell(coords));
    }
    void Tap(const Cell& cell, float seconds = 1.5f) {
        devices.FingerDown(1, PlaceOf(cell.coords));
        RunFrames(2);
        devices.FingerUp(1, PlaceOf(cell.coords));
        RunFrames(1);
        RunSeconds(seconds);
    }

    template <class T>
    std::vector<T*> All() {
        std::vector<T*> all;
        for (const Ref<CellElement>& element : Arena().AllElements())
            if (auto* found = dynamic_cast<T*>(element.Get())) all.push_back(found);
        return all;
    }
    /// The one with so many hitpoints.
    ArenaMonster& Monster(int hitpoints) {
        for (ArenaMonster* monster : All<ArenaMonster>())
            if (monster->Hitpoints()->MaxHitpoints() == hitpoints) return *monster;
        throw std::invalid_argument("nobody has so many");
    }
    /// An empty one that the hero can reach, so many steps away.
    Cell& FreeCell(size_t steps) {
        for (int x = 0; x < Field().Size().x; ++x)
            for (int y = 0; y < Field().Size().y; ++y)
                if (Cell& cell = Field().CellAt({x, y});
                    cell.ElementCount() == 0 && Hero().PathTo(cell).size() == steps + 1)
                    return cell;
        throw std::out_of_range("no cell is that far away");
    }

    /// All that stands on the field, and how well it is.
    std::string Look() {
        std::string seen;
        for (const Ref<CellElement>& element : Arena().AllElements()) {
            const glm::vec3 place = element->Owner().transform.LocalPosition();
            seen += fmt::format("{} in {} at {:.2f} {:.2f}, looks {}", element->Owner().Name(),
                                element->MainCell()->Text(), place.x, place.y, element->EffectDirection().x);
            if (element->Hitpoints()) seen += fmt::format(", has {}", element->Hitpoints()->Hitpoints());
            if (element->Proximity()) seen += element->Proximity()->IsAlerted() ? ", awake" : ", asleep";
            seen += fmt::format(", {} buffs\n", element->AllBuffs().size());
        }
        return seen;
    }

    /// Strikes whoever is left until nobody is; says how many blows that took.
    int WinByStriking() {
        int blows = 0;
        while (!Arena().IsLevelEnding() && blows < 50) {
            const auto monsters = All<ArenaMonster>();
            if (!monsters.empty()) Tap(*monsters.front()->MainCell(), 4);
            ++blows;
        }
        return blows;
    }

    Devices& devices = world.Part<Devices>();
};

TEST_F(ArenaTest, TheFirstTapShowsTheWayAndTheSecondOneGoesIt) {
    Cell& target = FreeCell(4);
    Cell* start = Hero().MainCell();
    Tap(target);
    EXPECT_EQ(Hero().MainCell(), start);
    EXPECT_EQ(target.Marks().size(), 1u);
    Tap(target, 3);
    EXPECT_EQ(Hero().MainCell(), &target);
    EXPECT_TRUE(target.Marks().empty());
}

TEST_F(ArenaTest, HeWalksWhereAFingerHasDrawnWhichMayTurnBack) {
    const std::vector<glm::ivec2> path = Hero().PathTo(FreeCell(4));
    devices.FingerDown(1, PlaceOf(path[0]));
    for (int i : {1, 2, 3, 4, 3, 2}) {
        devices.FingerMoved(1, PlaceOf(path[i]));
        RunFrames(1);
        EXPECT_EQ(Hero().plan.PathLength(), i + 1);
    }
    devices.FingerUp(1, PlaceOf(path[2]));
    RunSeconds(2);
    EXPECT_EQ(Hero().MainCell()->coords, path[2]);
}

TEST_F(ArenaTest, HeTurnsRoundAtTheNextCellWhenHeIsToldSomethingElse) {
    Cell *start = Hero().MainCell(), &target = FreeCell(5);
    Tap(target, 0);
    Tap(target, 0.5f);
    Tap(*start, 0);
    Tap(*start, 0);
    EXPECT_NE(Hero().MainCell(), start);
    RunSeconds(2);
    EXPECT_EQ(Hero().MainCell(), start);
    EXPECT_EQ(Hero().Owner().transform.LocalPosition(), Field().LocalPointForCell(*start));
}

TEST_F(ArenaTest, ATapOnAHeroChoosesHim) {
    ArenaHero* first = &Hero();
    for (ArenaHero* hero : Arena().Heroes()) {
        Tap(*hero->MainCell(), 0);
        EXPECT_EQ(&Hero(), hero);
    }
    EXPECT_NE(&Hero(), first);
}

TEST_F(ArenaTest, WhoeverIsStruckWakesUpAndDiesInTheEndAndLeavesAHeart) {
    const Ref<ArenaMonster> monster = &Monster(30);
    Cell& cell = *monster->MainCell();
    const size_t hearts = All<ArenaHeart>().size();
    EXPECT_FALSE(monster->Proximity()->IsAlerted());
    Tap(cell, 4);
    EXPECT_TRUE(monster->Proximity()->IsAlerted());
    EXPECT_EQ(monster->Hitpoints()->Hitpoints(), 20);
    Tap(cell);
    Tap(cell, 3);
    EXPECT_FALSE(monster);
    ASSERT_EQ(All<ArenaHeart>().size(), hearts + 1);
    Hero().Hitpoints()->Container().Damage({.damage = 15});
    Tap(cell);
    Tap(cell);
    EXPECT_EQ(All<ArenaHeart>().size(), hearts);
    EXPECT_EQ(Hero().Hitpoints()->Hitpoints(), 95);
}

TEST_F(ArenaTest, APushMovesAMonster) {
    ArenaMonster& monster = Monster(30);
    Cell& cell = *monster.MainCell();
    Press("Push");
    Tap(cell, 4);
    EXPECT_NE(monster.MainCell(), &cell);
}

TEST_F(ArenaTest, FireBurnsForAWhileAndGoesOut) {
    ArenaMonster& monster = Monster(50);
    Press("Fire");
    Tap(*monster.MainCell(), 0.5f);
    EXPECT_TRUE(monster.Fire());
    EXPECT_EQ(monster.Hitpoints()->Hitpoints(), 45);
    RunSeconds(2);
    EXPECT_FALSE(monster.Fire());
    EXPECT_EQ(monster.Hitpoints()->Hitpoints(), 35);
}

TEST_F(ArenaTest, AnAlarmWakesASleeper) {
    ArenaMonster& monster = Monster(50);
    Press("Wake");
    Tap(*monster.MainCell(), 0);
    EXPECT_TRUE(monster.Proximity()->IsAlerted());
}

/// Whatever has happened: hitpoints of groups, who has yet to die, who sleeps, who was counted for the
/// victory.
TEST_F(ArenaTest, StartedAnewItIsAsItWasAtFirst) {
    const std::string first = Look();
    Press("Fire");
    Tap(*Monster(20).MainCell(), 0);
    Press("Maze");
    Hero().Hitpoints()->Container().Damage({.damage = 30});
    Press("Strike");
    Tap(*Monster(10).MainCell(), 0.7f);
    EXPECT_NE(Look(), first);
    Press("Anew");
    EXPECT_EQ(Look(), first);
    RunSeconds(3);
    EXPECT_EQ(Look(), first) << "something came later";

    const int blows = WinByStriking();
    EXPECT_LT(blows, 50);
    EXPECT_TRUE(All<ArenaMonster>().empty());
    Press("Anew");
    EXPECT_EQ(Look(), first);
    EXPECT_EQ(WinByStriking(), blows);
}

TEST_F(ArenaTest, NothingLocksUpHoweverWildlyOneTaps) {
    const std::string first = Look();
    Random hand;
    for (int taps = 0; taps < 2000; ++taps) {
        static constexpr const char* tools[] = {"Strike", "Push", "Fire", "Wake", "Maze"};
        if (hand.Range(0, 8) == 0) Press(tools[hand.Range(0, 5)]);
        const glm::ivec2 coords(hand.Range(0, Field().Size().x), hand.Range(0, Field().Size().y));
        Tap(Field().CellAt(coords), hand.Range(0.0f, 0.5f));
    }
    Press("Anew");
    EXPECT_EQ(Look(), first);
    RunFrames(1);
    Press("Strike");
    Cell& target = FreeCell(3);
    Tap(target);
    Tap(target);
    EXPECT_EQ(Hero().MainCell(), &target);
    TakeErrors();  // mazes that went wrong
}

TEST_F(ArenaTest, WhoHasLostBothHeroesBeginsAnewWithATap) {
    const std::string first = Look();
    Hero().Hitpoints()->Container().Damage({.damage = 1000});
    RunSeconds(3);
    EXPECT_TRUE(Arena().Heroes().empty());
    EXPECT_TRUE(Arena().IsLevelEnding());
    Tap(Field().CellAt(Monster(30).MainCell()->coords), 0);
    EXPECT_EQ(Look(), first);
}

TEST_F(ArenaTest, AMazeCutsNobodyOff) {
    const size_t elements = Arena().AllElements().size();
    Arena().ZendriPlayer()->Owner().DestroyNow();  // he could stand in the way
    std::vector<Cell*> reachable;
    for (int x = 0; x < Field().Size().x; ++x)
        for (int y = 0; y < Field().Size().y; ++y)
            if (Cell& cell = Field().CellAt({x, y}); !Hero().PathTo(cell).empty()) reachable.push_back(&cell);
    ASSERT_GT(reachable.size(), 30u);

    std::set<size_t> counts;
    for (int seed = 0; seed < 30; ++seed) {
        world.random.Seed(seed);
        Press("Maze");
        counts.insert(Arena().AllElements().size() - elements);
        for (Cell* cell : reachable) {
            const bool isWalled = std::ranges::any_of(cell->Elements(), [](const Ref<CellElement>& element) {
                return element->Owner().Name() == "Wall";
            });
            EXPECT_NE(isWalled, !Hero().PathTo(*cell).empty()) << seed << cell->Text();
        }
    }
    EXPECT_GT(counts.size(), 5u) << "they should differ";
    EXPECT_GT(*counts.begin(), 3u);
    TakeErrors();  // attempts that went wrong
}

}  // namespace
}  // namespace quib
