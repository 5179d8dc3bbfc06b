/*
 * Checks who is selected after direct choice, cycling, locking, the end of planning and removal
 * from the grid. The two heroes and the battle come from the fixture, and the commander is fetched
 * from the battle. Most effects are expected within the call itself; the delayed event and the end
 * of planning need frames to run.
 */
#include "battle/flow/BattleCommander.h"

#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

using BattleCommanderTest = HeroTest;

struct Hearer : Tracked {
    void Changed(PlayerElement*, PlayerElement*) { ++changes; }
    void Delayed(PlayerElement* from, PlayerElement* to) {
        ++delayed;
        last = {from, to};
    }
    int changes = 0, delayed = 0;
    std::pair<PlayerElement*, PlayerElement*> last;
};

TEST_F(BattleCommanderTest, SelectionsAreToldAtOnceAndAgainWhenTheyLast) {
    BattleCommander& commander = *battle.Commander();
    Hearer hearer;
    commander.OnSelectionChanged.Subscribe(&hearer, &Hearer::Changed);
    commander.OnSelectionChangedDelayed.Subscribe(&hearer, &Hearer::Delayed);
    // Both changes happen before a frame runs, so the delayed event merges them: it goes from
    // nobody straight to the guest and never mentions Quib.
    commander.SetSelected(quib.Get());
    commander.SetSelected(guest.Get());
    EXPECT_EQ(hearer.changes, 2);
    RunFrames(2);
    EXPECT_EQ(hearer.delayed, 1);
    EXPECT_EQ(hearer.last, std::pair(static_cast<PlayerElement*>(nullptr), guest.Get()));
    // The selection leaves the guest and is back with him before the next frame, so there is
    // nothing to tell late and the count stays at 1.
    commander.SetSelected(quib.Get());
    commander.SetSelected(guest.Get());
    RunFrames(2);
    EXPECT_EQ(hearer.delayed, 1);
}

TEST_F(BattleCommanderTest, ALockedHeroIsDeselectedUnlessHeMayStaySelected) {
    BattleCommander& commander = *battle.Commander();
    commander.SetSelected(quib.Get());
    // The second flag keeps Quib selected at the moment of locking. It doesn't let him be chosen
    // again: once the guest is selected, cycling passes Quib over.
    quib->SetLock(PlayerLocking::Selection | PlayerLocking::NoAutomaticDeselect);
    EXPECT_EQ(commander.Selected(), quib.Get());
    commander.CycleSelection();
    EXPECT_EQ(commander.Selected(), guest.Get());
    commander.CycleSelection();
    EXPECT_EQ(commander.Selected(), guest.Get()) << "there is nobody else";
    guest->SetLock(PlayerLocking::All);
    EXPECT_EQ(commander.Selected(), nullptr);
    guest->SetLock(PlayerLocking::None);
    commander.SetSelected(guest.Get());
    battle.EndPlayerMovement();
    EXPECT_EQ(commander.Selected(), nullptr) << "heroes are only selected while planning";
}

TEST_F(BattleCommanderTest, PlanningAHeroEndsThoughTheKeyIsHeldWhileTheOtherOneIsSelected) {
    BattleCommander& commander = *battle.Commander();
    commander.SetSelected(quib.Get());
    // No release follows these inputs, so it has to be the loss of the selection that ends the
    // planning.
    quib->gamepad.OnMove({1, 0});
    quib->gamepad.OnRotate({0, 1});
    commander.CycleSelection();
    RunFrames(30);
    EXPECT_FALSE(quib->plan.IsPlanning());
}

TEST_F(BattleCommanderTest, AHeroOffTheFieldIsNotSelected) {
    BattleCommander& commander = *battle.Commander();
    commander.SetSelected(quib.Get());
    At({6, 6}).RemoveElement(*guest);
    commander.CycleSelection();
    EXPECT_EQ(commander.Selected(), quib.Get());
}

}  // namespace
}  // namespace quib
