/*
 * Plays levels through the commander's drag input and checks how they end. Places given in cells
 * are turned into world and screen places, because a drag needs both. A listener on the phase
 * changes keeps the outcome, and the loops over turns run until it has one.
 */
#include "battle/SkirmishTest.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/drawing/Camera.h"
#include "input/camera/CameraManager.h"

namespace quib {
namespace {

/// Plays whole levels with a finger, from the first drag to the end.
class WholeLevelTest : public SkirmishTest {
protected:
    // Sets up a camera that looks down from a height of 50. Drag needs it to turn world places
    // into screen places.
    WholeLevelTest() {
        Object& object = Object::Create("Camera");
        object.transform.SetLocalAngles({90, 0, 0});
        object.transform.SetLocalPosition({8, 50, 0});
        camera = &object.Add<Camera>([](Camera& camera) { camera.size = 12; });
        object.Add<CameraManager>();
        battle.OnPhaseChanged.Subscribe(&end, &End::PhaseChanged);
    }

    /// Presses a finger on the first place and drags it over the others. Places are in cells.
    void Drag(std::vector<glm::vec2> places) {
        // Goes from cells to the grid's picture by the cell size, then through its view and its
        // object into the world.
        auto worldOf = [&](glm::vec2 cell) {
            const glm::vec2 picture = grid->View().TransformPoint(cell * grid->cellSize);
            return grid->Owner().transform.ToWorld(glm::vec3(picture, 0));
        };
        Finger finger{.isTap = false};
        // The start stays at the first place while the place and the time move on, one frame for
        // each place. The first place is sent as a drag too, so three places take three frames.
        finger.start = camera->WorldToScreen(worldOf(places.front()));
        for (glm::vec2 place : places) {
            finger.downSeconds += frameSeconds;
            finger.place = camera->WorldToScreen(worldOf(place));
            battle.Commander()->Drag(worldOf(place), finger);
            RunFrames(1);
        }
        // Without this call the drag is still open when the turn ends.
        if (isLiftHeard) battle.Commander()->EndDrag();
    }

    // Measures straight over obstacles, by Manhattan distance. Of equally near monsters the first
    // one found is kept; without monsters the result is null.
    CellElement* NearestMonster(PlayerElement& hero) {
        CellElement* nearest = nullptr;
        auto distance = [&](CellElement& one) { return GridTraversal::ManhattanDistance(one, hero); };
        for (const Ref<CellElement>& element : battle.AllElements())
            if (element->Is(ElementKind::Enemy) && (!nearest || distance(*element) < distance(*nearest)))
                nearest = element.Get();
        return nearest;
    }

    /// Moves him as far towards the monster as his steps go, then turns him to it.
    void SendToNearestMonster(PlayerElement& hero) {
        CellElement* monster = NearestMonster(hero);
        if (!monster) return;
        const auto path = CoordsOf(GridTraversal::FindPath(hero, *hero.MainCell(), monster->MainCell(),
                                                           GridTraversal::ReachCellOverlapNeighbor));
        if (path.size() > 1) {
            // The finger swings 2.1 cells away from the start and comes back before it follows the
            // path: (0, 0), (1, 0) becomes (0, 0), (0, 2.1), (0, 0), (1, 0).
            std::vector<glm::vec2> places{path.front(), glm::vec2(path.front()) + glm::vec2(0, 2.1f)};
            places.insert(places.end(), path.begin(), path.end());
            Drag(places);
        }
        // Read after the first drag, so that he turns from the cell where his planned move ends.
        const glm::vec2 place = hero.GhostOrOwnCell()->coords, target = monster->MainCell()->coords;
        const glm::vec2 way = target - place;
        // Shortens the way to a length of one cell: (3, 1) becomes (0.75, 0.25). The lower limit
        // of 1 prevents a division by zero if both are on the same cell.
        Drag({place, place + way / std::max(std::abs(way.x) + std::abs(way.y), 1.0f)});
    }

    // Holds nothing until the level ends, so a test can tell a lost level from one that still goes
    // on.
    struct End : Tracked {
        void PhaseChanged(Phase, Phase to) {
            if (to == Phase::LevelEnd) hasWon = Battleground::Current().HasCompletedLevel();
        }
        std::optional<bool> hasWon;
    } end;
    bool isLiftHeard = true;
    Ref<Camera> camera;
};

TEST_F(WholeLevelTest, IsWonByFighting) {
    Play({"Q....#..", "V..c....", "......z.", "..s....."});
    // The limit makes a fight that leads nowhere fail at the checks below rather than run on.
    for (int turn = 0; turn < 30 && !end.hasWon; ++turn) {
        for (const Ref<PlayerElement>& hero : battle.heroes.All())
            SendToNearestMonster(*hero);
        EndTurn();
    }
    EXPECT_EQ(end.hasWon, true);
    EXPECT_FALSE(battle.AnyEnemiesLeft(false, false));
    EXPECT_GT(battle.MainPlayer()->Hitpoints()->Hitpoints(), 0);
    RunSeconds(3);
    EXPECT_EQ(battle.CurrentPhase(), Phase::LevelEnd) << "nothing comes after a level without a record";
}

TEST_F(WholeLevelTest, AFingerLiftedInTheMonstersTurnIsForgotten) {
    Play({"Q...#c"});
    PlayerElement& quib = *battle.QuibPlayer();
    // The first drag is never ended, the second one is. Quib must still go from cell 1 to cell 2
    // in the second round, so nothing of the open drag may be left.
    for (const int x : {1, 2}) {
        isLiftHeard = x == 2;
        Drag({{x - 1, 0}, {x - 1, 2.1f}, {x, 0}});
        EndTurn();
        EXPECT_EQ(quib.MainCell(), &At({x, 0}));
    }
}

TEST_F(WholeLevelTest, IsLostByWaiting) {
    Play({"Q..c", "V..c", "...s"});
    // The heroes get no orders, so only the monsters can bring about the end.
    for (int turn = 0; turn < 30 && !end.hasWon; ++turn)
        EndTurn();
    EXPECT_EQ(end.hasWon, false);
    EXPECT_EQ(battle.MainPlayer()->Hitpoints()->Hitpoints(), 0);
    EXPECT_TRUE(battle.AnyEnemiesLeft(false, false));
}

}  // namespace
}  // namespace quib
