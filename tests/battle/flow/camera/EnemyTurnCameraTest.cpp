/*
 * Checks where the camera turns when monsters are about to act. The battle's event is raised by
 * hand with chosen monsters, the camera gets a second to move, and its place is compared with the
 * point halfway between the heroes' centre and the expected monster. No enemy turn is played for
 * this.
 */
#include "battle/flow/camera/EnemyTurnCamera.h"

#include "battle/flow/HeroTest.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "engine/data/Describe.h"

namespace quib {
namespace {

// Either attacks or moves, never both. Its target is the cell it stands on, so a mover is looked
// for at its own place too.
struct Monster : CellElement {
    ElementKind Kinds() const override { return isMinion ? ElementKind::Minion : ElementKind::None; }
    bool WillAttackPlayer() const override { return attacks; }
    bool WillMove() const override { return !attacks; }
    glm::ivec2 MovementTargetCoords() const override { return MainCell()->coords; }
    bool attacks = false, isMinion = false;

    BOOST_DESCRIBE_CLASS(Monster, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Monster)

class EnemyTurnCameraTest : public HeroTest {
protected:
    void SetUp() override {
        // Comes first, because the camera parts are made for a battle and a grid that already
        // exist.
        HeroTest::SetUp();
        Object& rig = Object::Create("rig");
        camera = &rig.Add<CameraMovementManagerXZ>();
        rig.Add<EnemyTurnCamera>();
        TakeErrors();
    }
    Ref<CellElement> Stand(glm::ivec2 coords, bool attacks = false, bool isMinion = false) {
        auto& monster = Place<Monster>(coords);
        monster.attacks = attacks;
        monster.isMinion = isMinion;
        return &monster;
    }
    /// Where the camera looks when these monsters act, with heroes at (2, 2) and (6, 6).
    glm::vec2 LookAt(std::vector<Ref<CellElement>> monsters) {
        // Starts each case from the same place, so none can pass because the camera was left there
        // by the one before.
        camera->Owner().transform.SetWorldPosition(glm::vec3(0));
        battle.OnEnemiesShouldBeSeen(std::move(monsters));
        RunSeconds(1);
        return camera->Place();
    }
    // Also takes places between cells, which WorldPointForCell is not asked for here: it adds up
    // the world vectors of one cell along each axis.
    glm::vec2 PlaceOf(glm::vec2 coords) {
        const glm::vec3 origin = grid->WorldPointForCell({0, 0});
        const glm::vec3 x = grid->WorldPointForCell({1, 0}) - origin,
                        y = grid->WorldPointForCell({0, 1}) - origin;
        const glm::vec3 place = origin + x * coords.x + y * coords.y;
        return {place.x, place.z};
    }

    Ref<CameraMovementManagerXZ> camera;
};

TEST_F(EnemyTurnCameraTest, LooksBetweenTheHeroesAndTheMostImportantMonster) {
    struct Case {
        const char* what;
        std::vector<Ref<CellElement>> monsters;
        glm::vec2 expected;  // the monster in view
    };
    const auto mover = Stand({0, 6}), attacker = Stand({5, 2}, true), minion = Stand({3, 0}, true, true);
    for (const Case& one : {
             Case{"who comes", {mover}, glm::vec2(0, 6)},
             Case{"attackers first", {mover, attacker}, glm::vec2(5, 2)},
             Case{"minions alone", {minion}, glm::vec2(3, 0)},
             Case{"minions never beside others", {attacker, minion}, glm::vec2(5, 2)},
         }) {
        const glm::vec2 place = LookAt(one.monsters);
        // The heroes at (2, 2) and (6, 6) have their centre at (4, 4). For the mover at (0, 6)
        // that gives (2, 5), and for the attacker at (5, 2) it gives (4.5, 3).
        const glm::vec2 expected = PlaceOf((glm::vec2(4, 4) + one.expected) / 2.0f);
        EXPECT_NEAR(place.x, expected.x, 0.01f) << one.what;
        EXPECT_NEAR(place.y, expected.y, 0.01f) << one.what;
    }
}

}  // namespace
}  // namespace quib
