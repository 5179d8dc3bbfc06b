/*
 * Plays battles drawn from numbered seeds and checks that none logs an error and that a replayed
 * seed tells the same story. Each battle draws a field, then alternates random hero inputs with
 * ended turns and writes the state down as text. The test's generator and the world's are seeded
 * together, so the order of the random calls belongs to a seed: one call added or moved makes a
 * different battle of it.
 */
#include <cstdlib>

#include "battle/SkirmishTest.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/basics/Random.h"

namespace quib {
namespace {

/// Battles with random players, levels and moments of leaving. None may hang or log an error. After changes
/// to the flow of a battle, run this with RANDOM_BATTLES=1000, also with the sanitizers.
class RandomBattleTest : public SkirmishTest {
protected:
    // The upper end of Range is left out, as its use for indices needs, so a field has 5 to 9
    // columns and 4 to 7 rows.
    std::vector<std::string> DrawField() {
        const glm::ivec2 size(chance.Range(5, 10), chance.Range(4, 8));
        std::vector<std::string> field(size.y, std::string(size.x, '.'));
        auto put = [&](char letter, int count) {
            for (int i = 0; i < count; ++i) {
                char& cell = field[chance.Range(0, size.y)][chance.Range(0, size.x)];
                // A cell that is taken stays as it is, so count is only an upper limit. A '#' may
                // be replaced, which is why those are put first.
                if (cell == '.' || cell == '#') cell = letter;
            }
        };
        put('#', chance.Range(0, 8));
        put(' ', chance.Range(0, 3));
        for (char monster : {'c', 's', 'm', 'z'})
            put(monster, chance.Range(0, 4));
        // The fixed letters come last and overwrite what was drawn, so at least one 'c' and
        // exactly one 'Q' are there.
        field.back().back() = 'c';
        field[0][0] = 'Q';
        // Seven fields in eight get a 'V', in the second column of row 0 or 1, where it can't hit
        // the two corners just set.
        if (chance.Range(0, 8) > 0) field[chance.Range(0, 2)][1] = 'V';
        return field;
    }

    glm::ivec2 AnyDirection() { return GridTraversal::CardinalDirections[chance.Range(0, 4)]; }

    void Plan() {
        for (int inputs = chance.Range(0, 12); inputs > 0; --inputs) {
            PlayerElement* hero = chance.Range(0, 2) ? battle.QuibPlayer() : battle.ZendriPlayer();
            // Either hero may be missing; the input is then used up without effect.
            if (!hero) continue;
            switch (chance.Range(0, 12)) {
                case 0: hero->gamepad.OnRotate(AnyDirection()); break;
                case 1: battle.ResetPlayerMovement(); break;
                case 2: battle.heroes.ToggleCombo(); break;
                case 3: battle.Commander()->CycleSelection(); break;
                case 4:
                    hero->SetLock(PlayerLocking(chance.Range(0, 8)) | PlayerLocking::ResetBeforePlayerTurn);
                    break;
                case 5: hero->gamepad.OnMoveEnd(); break;
                case 6: RunFrames(chance.Range(0, 40)); break;
                // Takes the numbers 7 to 11, so five inputs in twelve are moves.
                default: hero->gamepad.OnMove(AnyDirection());
            }
        }
    }

    // Writes the phase and, for each element with hitpoints, the first letter of its name, its
    // cell and its hitpoints. The order of AllElements shows in the text, so it must be the same
    // in a replay.
    std::string Situation() {
        std::string text = std::to_string(int(battle.CurrentPhase()));
        for (const Ref<CellElement>& element : battle.AllElements()) {
            if (!element->Hitpoints()) continue;
            text += " " + element->Owner().Name().substr(0, 1) + element->MainCell()->Text() +
                    std::to_string(element->Hitpoints()->Hitpoints());
        }
        return text + "\n";
    }

    /// Returns the story of the battle.
    std::string PlayBattle(int seed) {
        chance.Seed(seed);
        world.random.Seed(seed);
        Play(DrawField());
        std::string story;
        const int turns = chance.Range(1, 25);
        // Stops early when the heroes can't plan any more, for example after the end of the level.
        for (int turn = 0; turn < turns && battle.CurrentPhase() == Phase::PlayerPlanification; ++turn) {
            Plan();
            story += Situation();
            battle.EndPlayerMovement(chance.Range(0, 10) == 0);
            if (turn + 1 == turns)
                RunFrames(chance.Range(0, 200));  // then leaves, whatever is going on
            else
                RunToDecision();
            // A fatal failure in a helper only leaves that helper, so the loop has to ask for it.
            if (HasFatalFailure()) break;
        }
        // Must be read before the level is unloaded. Errors from the frames after unloading still
        // reach the caller's check.
        story += Situation();
        world.scenes.Unload("level.json");
        RunFrames(3);
        return story;
    }

    Random chance;
};

TEST_F(RandomBattleTest, BattlesNeverHangAndReplayTheSame) {
    const char* wanted = std::getenv("RANDOM_BATTLES");
    // A value that isn't a number counts as 0 and plays nothing.
    const int battles = wanted ? std::atoi(wanted) : 100;
    for (int seed = 1; seed <= battles && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        const std::string story = PlayBattle(seed);
        // With the usual 100 battles this replays ten, so 110 are played.
        if (seed % 10 == 0) EXPECT_EQ(PlayBattle(seed), story);
        EXPECT_EQ(TakeErrors(), "");
    }
}

}  // namespace
}  // namespace quib
