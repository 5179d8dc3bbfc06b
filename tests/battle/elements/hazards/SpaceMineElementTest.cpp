/*
 * Follows the countdown of a space mine from its landing to the lost level, with the dialogues
 * along the way and the extra turns granted after defeats. Ending a turn takes one from the count;
 * once chargeTurns are left the mine is charging, and at zero the level ends. SpaceMines keeps the
 * active mines and the deaths, which outlast a single mine.
 */
#include "battle/elements/hazards/SpaceMineElement.h"

#include "battle/SkirmishTest.h"
#include "battle/elements/hazards/SpaceMines.h"
#include "battle/flow/HeroTest.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {
namespace {

/// Records each dialogue with the number of turns left, and in brackets what the mine does during it. "!" is
/// an event for the countdown on the screen.
class Teller : public Component, public DialoguePlayer {
public:
    Routine StartDialogueAndWait(DialogueReference dialogue, Skip, bool) override {
        told += dialogue.nodeName + std::to_string(turns) + "(";
        // Waiting for the marker keeps the bracket open, so the events the mine raises meanwhile
        // land inside it. The coroutine has its own copy of dialogue, since that is passed by
        // value.
        co_await AwaitIfAny(DialogueMarkers::Current().GetMarker("SpaceMine")->MarkerCoroutine());
        told += ")";
    }
    std::optional<bool> DialogReturnValue() const override { return {}; }
    void SetVariable(const std::string& name, float value) override {
        // The mine has to set this variable before it starts a dialogue, or the number recorded
        // would be out of date.
        if (name == "$SpaceMineRemainingTurns") turns = int(value);
    }
    Multicast<std::string>& OnNodeComplete() override { return ends; }

    std::string told;

protected:
    void OnEnabled() override {
        WhileEnabled(SpaceMines::Current().OnMineAppeared, &Teller::Hear);
        WhileEnabled(SpaceMines::Current().OnMineChanged, &Teller::Hear);
    }

private:
    void Hear(SpaceMineElement&) { told += '!'; }

    int turns = 0;
    Multicast<std::string> ends;
    BOOST_DESCRIBE_CLASS(Teller, (Component), (), (), ())
};
REGISTER_COMPONENT(Teller)

class SpaceMineElementTest : public HeroTest {
protected:
    SpaceMineElement& PlaceMine(int turns, int chargeTurns) {
        auto& mine =
            Object::Create("Space mine", &grid->Owner()).Add<SpaceMineElement>([&](SpaceMineElement& mine) {
                mine.turnsToExplosion = turns;
                mine.chargeTurns = chargeTurns;
                // One death is enough for 2 extra turns: the second mine of the first test starts
                // with 3 + 2 = 5.
                mine.graceAfterDeaths = 1;
                mine.graceTurns = 2;
                mine.appearDialogue = {&project, "lands"};
                mine.chargeStartDialogue = {&project, "charges"};
                mine.chargeDialogue = {&project, "goes on"};
                mine.explosionDialogue = {&project, "explodes"};
            });
        At({7, 7}).AddElement(mine);
        RunFrames(100);
        return mine;
    }

    // The dialogue references point here, so it must live as long as they are in use.
    DialogueProject project;
};

TEST_F(SpaceMineElementTest, CountsTheTurnsAndThenTheLevelIsLost) {
    SpaceMineElement& mine = PlaceMine(3, 1);
    EXPECT_EQ(SpaceMines::Current().ActiveMines().size(), 1);
    EndTurn();
    EXPECT_EQ(mine.RemainingTurns(), 2);
    EXPECT_FALSE(mine.IsCharging());
    EndTurn();
    EXPECT_TRUE(mine.IsCharging());
    EXPECT_FALSE(battle.IsLevelEnding());
    EndTurn();
    EXPECT_TRUE(battle.IsLevelEnding());
    EXPECT_TRUE(quib->IsDepleted());
    EXPECT_TRUE(SpaceMines::Current().ActiveMines().empty());
    At({7, 7}).RemoveElement(mine);
    EXPECT_EQ(PlaceMine(3, 1).RemainingTurns(), 5) << "after a defeat by a mine, there is more time";
}

TEST_F(SpaceMineElementTest, ADialogueTellsEachStageAndShowsItOnce) {
    // Must exist before the mine, or it would miss the landing.
    const auto& teller = Make<Teller>("Teller");
    PlaceMine(5, 3);
    for (int turn = 0; turn < 5; ++turn)
        EndTurn();
    // The "!" outside the brackets is the step from 5 to 4, which has no dialogue; charging begins
    // with 3 turns left.
    EXPECT_EQ(teller.told, "lands5(!)!charges3(!)goes on2(!)goes on1(!)explodes0(!)");
}

TEST_F(SpaceMineElementTest, AMineWithTooManyChargeTurnsIsDisabled) {
    // With 3 turns in all, 2 charge turns are the most allowed.
    SpaceMineElement& mine = PlaceMine(3, 3);
    EXPECT_FALSE(mine.IsEnabled());
    EndTurn();
    EXPECT_TRUE(SpaceMines::Current().ActiveMines().empty());
    EXPECT_EQ(TakeErrors(),
              "SpaceMineElement: Charge Turns must be at least one turn less than Turns To Explosion\n");
}

class SpaceMineInLevelTest : public SkirmishTest {};

TEST_F(SpaceMineInLevelTest, ThereIsMoreTimeUntilThePlayerGoesToAnotherLevel) {
    Play({"Q..V", "c..."});
    BattleLevel level, other;
    // Both share one blueprint path, so the extra time has to depend on the level itself and not
    // on its path.
    level.blueprint.path = other.blueprint.path = "level.json";
    auto turnsLeft = [&] {
        battle.StartLevel(level);
        auto& mine = Object::Create("Space mine", &grid->Owner()).Add<SpaceMineElement>();
        At({1, 0}).AddElement(mine);
        const int turns = mine.RemainingTurns();
        At({1, 0}).RemoveElement(mine);
        return turns;
    };
    EXPECT_EQ(turnsLeft(), 10);
    for (int death = 0; death < 3; ++death)
        SpaceMines::Current().CountPlayerDeath();
    EXPECT_EQ(turnsLeft(), 13);
    battle.StartLevel(other);
    EXPECT_EQ(turnsLeft(), 10);
}

}  // namespace
}  // namespace quib
