#include "battle/elements/props/ChestElement.h"

#include "battle/SkirmishTest.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

TEST_F(SkirmishTest, WhatWasFoundInAChestStaysTaken) {
    Play({"Q...V......c", "............"});
    SaveKeeper::Current().Reset();
    UnlockableItem tune;
    tune.identifier = "ost_01";
    BattleLevel level;
    level.blueprint.path = "level.json";
    level.chestItem = &tune;
    auto& chest = Object::Create("chest", &grid->Owner()).Add<ChestElement>([](ChestElement& chest) {
        chest.blocking = Blocking::Target;
    });
    At({8, 0}).AddElement(chest);
    battle.StartLevel(level);
    RunToDecision();
    const GameSave& save = *SaveKeeper::Current().Save();
    chest.ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer(), .isProbe = true});
    EndTurn();
    EXPECT_FALSE(save.IsItemCollected("ost_01")) << "he has only thought of it";
    chest.ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer()});
    EndTurn();
    EXPECT_TRUE(save.IsItemCollected("ost_01"));

    chest.blocking = Blocking::Target;  // as it is in a level that is loaded again
    battle.StartLevel(level);
    RunToDecision();
    EXPECT_TRUE(ChestElement::HasBeenOpened());
    EXPECT_EQ(chest.blocking, Blocking::None) << "nobody need strike it";
}

}  // namespace
}  // namespace quib
