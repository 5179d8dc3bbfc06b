/*
 * Checks that a chest gives the level's item to the save when it is struck or signalled, and that
 * it stays open when the level starts again. PlayForChest builds the grid, empties the save,
 * starts the level and hands the closed chest to the test, which opens it and asks the save for
 * "ost_01". The tune and the level are members of the fixture because the battle works with them
 * after PlayForChest has returned.
 */
#include "battle/elements/props/ChestElement.h"

#include "battle/SkirmishTest.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

class ChestElementTest : public SkirmishTest {
protected:
    /// Plays a level with a tune in its chest.
    ChestElement& PlayForChest() {
        Play({"Q...V......c", "............"});
        // The last test comes here twice, and a tune kept from its first round would make the
        // second pass without a chest being opened.
        SaveKeeper::Current().Reset();
        tune.identifier = "ost_01";
        level.blueprint.path = "level.json";
        level.chestItem = &tune;
        auto& chest = Object::Create("chest", &grid->Owner()).Add<ChestElement>([](ChestElement& chest) {
            // It starts as a target, so that the change to None after opening can be seen.
            chest.blocking = Blocking::Target;
        });
        At({8, 0}).AddElement(chest);
        battle.StartLevel(level);
        RunToDecision();
        return chest;
    }

    UnlockableItem tune;
    BattleLevel level;
};

TEST_F(ChestElementTest, AnOpenedChestStaysOpen) {
    ChestElement& chest = PlayForChest();
    const GameSave& save = *SaveKeeper::Current().Save();
    chest.ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer(), .isProbe = true});
    EndTurn();
    EXPECT_FALSE(save.IsItemCollected("ost_01")) << "he has only thought of it";
    chest.ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer()});
    EndTurn();
    EXPECT_TRUE(save.IsItemCollected("ost_01"));
    EXPECT_EQ(chest.blocking, Blocking::None) << "it is no target any more";

    chest.blocking = Blocking::Target;  // as in a reloaded level
    // Nobody strikes the chest from here on, so its opened state has to come from starting the
    // level with the tune already in the save.
    battle.StartLevel(level);
    RunToDecision();
    EXPECT_TRUE(ChestElement::HasBeenOpened());
    EXPECT_EQ(chest.blocking, Blocking::None) << "nobody need strike it";
}

TEST_F(ChestElementTest, ASignalOpensItToo) {
    ChestElement& chest = PlayForChest();
    const GameSave& save = *SaveKeeper::Current().Save();
    TriggerSignal off{{}, false}, on{{}, true};
    chest.Receive(off);
    EndTurn();
    EXPECT_FALSE(save.IsItemCollected("ost_01"));
    chest.Receive(on);
    EndTurn();
    EXPECT_TRUE(save.IsItemCollected("ost_01"));
}

TEST_F(ChestElementTest, AnItemFoundInTheWinningTurnIsSavedWithTheVictory) {
    // Both orders count: a chest opened before the victory is claimed and one opened after it. No
    // turn is ended in between, so the item has to be in the save at once.
    for (const bool chestComesFirst : {true, false}) {
        SCOPED_TRACE(chestComesFirst);
        ChestElement& chest = PlayForChest();
        const auto open = [&] { chest.ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer()}); };
        if (chestComesFirst) open();
        EXPECT_TRUE(battle.ClaimVictory());
        if (!chestComesFirst) open();
        EXPECT_TRUE(SaveKeeper::Current().Save()->IsItemCollected("ost_01")) << "the game may be closed now";
        // Unloads the level that this round started, so that the next round begins without it.
        world.scenes.Unload("level.json");
        RunFrames(2);
    }
}

}  // namespace
}  // namespace quib
