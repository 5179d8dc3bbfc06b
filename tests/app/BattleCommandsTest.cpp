/*
 * Plays short dialogue scripts during a running battle and checks what their commands do to the
 * heroes, both while a dialogue runs and after it is stopped. A test first enters the battle, then
 * hands over script lines, which are wrapped into a one-node project, entered in the catalog and
 * started at once. Later scripts act on the state that earlier ones left, and reported errors are
 * compared as text.
 */
#include "app/WholeGameTest.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/modules/AnimationModule.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/ScriptProject.h"
#include "story/script/ScriptReader.h"

namespace quib {
namespace {

/// What scripts can do to a battle, tried in one of the game's own.
class BattleCommandsTest : public WholeGameTest {
protected:
    void EnterBattle() {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(*Catalog::Current().Settings()->chapters.front(), &atOnce);
        ASSERT_GE(WaitFor("levels/tutorial-1.json"), 0);
        run->RunFrames(200);
        ASSERT_EQ(Battleground::Current().CurrentPhase(), Phase::PlayerPlanification);
    }
    void Say(const std::string& script) {
        std::vector<std::string> mistakes;
        // The fixture owns the project, as the catalog and the dialogue reference only get its raw
        // pointer. A further call destroys the earlier project, so the catalog's entry is replaced
        // right after.
        project = std::make_unique<ScriptProject>(
            ReadScript("Test.txt", "title: A\n---\n" + script + "\n===\n", mistakes));
        Catalog::Current().Settings()->dialogueProjectIDs["Test"] = project.get();
        DialogueSystem::Instance()->StartDialogue({project.get(), "A"}, DialoguePlayer::Skip::Allowed);
    }
    std::unique_ptr<ScriptProject> project;
};

TEST_F(BattleCommandsTest, HeroesTurnAsTheyAreToldUnlessItIsSkipped) {
    EnterBattle();
    PlayerElement& quib = *Battleground::Current().QuibPlayer();
    PlayerElement& zendri = *Battleground::Current().ZendriPlayer();
    quib.SetDirection(GridTraversal::Down);
    Say("<<characterDirection Quib north>>\n<<animation Quib cheer>>\n<<animation Zendri hit>>\nQuib: Up "
        "there!");
    EXPECT_EQ(quib.Direction(), GridTraversal::Up);
    // The exact text also shows that Zendri's 'hit' was found and that the unknown 'cheer' didn't
    // keep the script from going on.
    EXPECT_EQ(run->TakeErrors(), "DialogueSystem Animation Command: No animation found for 'cheer'\n");

    QuickReader::secondsPerLine = 5;
    Say("<<characterDirection Quib west>>\n<<characterDirection Zendri player>>\nQuib: Down there!");
    EXPECT_EQ(quib.Direction(), GridTraversal::Left);
    EXPECT_EQ(zendri.Direction(), GridTraversal::DirectionTo(zendri, quib.MainCell()->coords));
    DialogueSystem::Instance()->StopDialog();
    // Up is where the first script left him, not the Down set at the start, so stopping takes back
    // just the second script's turn to Left.
    EXPECT_EQ(quib.Direction(), GridTraversal::Up) << "skipping it leaves them as they were";
    run->RunFrames(30);
    EndGame();
}

TEST_F(BattleCommandsTest, QuibComesOutOfNowhereEvenIfNobodyWaitsForHim) {
    EnterBattle();
    // Taken before the command runs, so that the same object is checked first hidden, then shown.
    const Ref<Object> seen = Battleground::Current().QuibPlayer()->Animation()->visualRoot;
    Say("<<QuibTeleportIn>>\nQuib: Here I am.");
    EXPECT_FALSE(seen->IsActive());
    DialogueSystem::Instance()->StopDialog();
    run->RunFrames(200);
    EXPECT_TRUE(seen->IsActive());
    Say("<<attack Quib>>\n<<bossTurn>>\n<<switchMusic Battle>>\n<<cameraOn Quib 0>>\n<<cameraReset 0>>\n"
        "<<cameraFocusBlockedPlayer>>");
    run->RunFrames(200);
    EXPECT_EQ(run->TakeErrors(), "");
    EndGame();
}

}  // namespace
}  // namespace quib
