/*
 * Checks when a door opens and closes, and what becomes of a hero, a crate or a monster that
 * stands in it at that moment. The door is driven by TriggerSignals, handed to Receive by the test
 * or sent by a connected switch. An element has both a cell and a drawn position, and a walk or
 * push that is still running when the door closes could leave them apart, so several tests compare
 * the two at the end.
 */
#include "battle/elements/props/DoorElement.h"

#include "battle/elements/switches/SwitchElement.h"
#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/glitches/GlitchElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/GridTraversal.h"
#include "engine/animation/SpriteClip.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

using DoorElementTest = HeroTest;

// The signal comes while the glitch covers the door and is not repeated. The door has to remember
// it and open by itself when the glitch is gone.
TEST_F(DoorElementTest, ADoorUnderAnIllusionOpensOnceThatIsGone) {
    auto& door = Place<DoorElement>({4, 4});
    auto tell = [&](bool open) {
        TriggerSignal signal{{}, open};
        door.Receive(signal);
    };
    EXPECT_FALSE(guest->CanTraverseCell(At({4, 4})));
    auto& glitch = Object::Create("glitch", &grid->Owner()).Add<GlitchElement>([](GlitchElement& glitch) {
        // With a single hitpoint, the blow of 1 below is enough to remove the glitch.
        glitch.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
    });
    At({4, 4}).AddElement(glitch);
    tell(true);
    EXPECT_FALSE(door.IsOpen()) << "an illusion hides it";
    glitch.ReceiveAttack({.damage = 1, .damageType = DamageType::CleanGlitch});
    RunSeconds(1);
    EXPECT_TRUE(door.IsOpen());
    EXPECT_TRUE(guest->CanTraverseCell(At({4, 4})));
}

TEST_F(DoorElementTest, CreaksWhenItOpensAndBangsWhenItCloses) {
    AudioGroup group;
    // One channel of 44100 zeros at 44100 samples a second is one second of silence, long enough
    // to be still playing a frame after the signal.
    AudioClip tone(44100, {std::vector<float>(44100)});
    SoundDef creak, bang;
    for (SoundDef* sound : {&creak, &bang}) {
        sound->mixerGroup = &group;
        sound->items.emplace_back().clip = &tone;
    }
    SpriteClip swing;
    auto& door = Place<DoorElement>({4, 4});
    door.openSound = &creak;
    door.closeSound = &bang;
    door.openAnimation = door.closeAnimation = &swing;
    for (const bool opens : {true, false}) {
        TriggerSignal signal{{}, opens};
        door.Receive(signal);
        RunFrames(1);
        EXPECT_EQ(Sound::IsPlaying(door, &creak), opens);
        EXPECT_EQ(Sound::IsPlaying(door, &bang), !opens);
        // The creak lasts a second, but the closing is checked a frame later. Without this stop it
        // would still be playing then, and the check that only the bang is heard would fail.
        Sound::Stop(door, &creak);
    }
    // The bang still has most of its second to go. Waiting 1.5 seconds lets it end while the clip,
    // the group and the sound definitions, all locals of this test, still exist.
    RunSeconds(1.5);
}

TEST_F(DoorElementTest, AClosingDoorMovesTheHeroInItAside) {
    auto& door = Place<DoorElement>({2, 3});
    const auto tell = [&](bool open) {
        TriggerSignal signal{{}, open};
        door.Receive(signal);
    };
    tell(true);
    Plan(*quib, {{0, 1}});
    EndTurn();
    ASSERT_EQ(quib->MainCell(), &At({2, 3}));
    tell(false);
    RunSeconds(1);
    // Any neighbouring cell will do, so just the distance to the door is checked.
    EXPECT_EQ(GridTraversal::ManhattanDistance(quib->MainCell()->coords, {2, 3}), 1);
}

TEST_F(DoorElementTest, AClosingDoorMovesNoHeroIntoTheOther) {
    auto& door = Place<DoorElement>({2, 3});
    TriggerSignal open{{}, true}, close{{}, false};
    door.Receive(open);
    Plan(*quib, {{0, 1}});
    EndTurn();
    At({2, 2}).AddElement(*guest);
    // Quib came from (2, 2), where the guest stands now, and these walls close the cells to the
    // guest's left and right. The next free cell on that side is (2, 1), two cells from the door.
    for (const glm::ivec2 wall : {glm::ivec2(1, 2), glm::ivec2(3, 2)})
        Place<CellElement>(wall);
    door.Receive(close);
    // No time is run before this check: the cell has to change within Receive itself.
    EXPECT_EQ(quib->MainCell(), &At({2, 1}));
}

TEST_F(DoorElementTest, ACratePushedIntoAClosingDoorIsDrawnWhereItStands) {
    auto& door = Place<DoorElement>({4, 4});
    auto& crate = Place<MovingElement>({3, 4});
    TriggerSignal open{{}, true}, close{{}, false};
    door.Receive(open);
    // At a speed of one cell size a second, the push over one cell takes about a second.
    battle.Start(ElementPushing::Push(&crate, quib, {.distance = 1, .speed = grid->cellSize}, {1, 0}));
    // After 0.7 seconds the crate already belongs to the door's cell but is still drawn on its way
    // there. If the push went on after the door has sent the crate back to (3, 4), the picture
    // would end in the wrong cell.
    RunSeconds(0.7);
    ASSERT_EQ(crate.MainCell(), &At({4, 4}));
    door.Receive(close);
    RunSeconds(1);
    EXPECT_EQ(crate.MainCell(), &At({3, 4}));
    EXPECT_EQ(crate.Owner().transform.LocalPosition(), grid->LocalPointForCell({3, 4}));
}

TEST_F(DoorElementTest, AButtonBehindADoorClosesItWithoutHoldingTheHeroBack) {
    auto& door = Place<DoorElement>({2, 3});
    TriggerSignal open{{}, true};
    door.Receive(open);
    auto& button = Object::Create("button", &grid->Owner()).Add<SwitchElement>([](SwitchElement& button) {
        button.trigger = SwitchElement::TriggerType::InstantTrigger;
        button.stateless = true;
    });
    At({2, 4}).AddElement(button);
    Signals::ConnectSignal<TriggerSignal>(button, door);
    // The second step leads from the doorway at (2, 3) onto the button at (2, 4), which closes the
    // door behind him. He belongs to (2, 4) by then, so he must neither be moved aside nor stop
    // short of its centre.
    Plan(*quib, {{0, 1}, {0, 1}});
    EndTurn();
    EXPECT_FALSE(door.IsOpen());
    EXPECT_EQ(quib->MainCell(), &At({2, 4}));
    EXPECT_EQ(quib->Owner().transform.LocalPosition(), grid->LocalPointForCell({2, 4}));
}

using DoorAndMonsterTest = EnemyTest;

TEST_F(DoorAndMonsterTest, AMonsterInAClosingDoorStaysOnItsSide) {
    auto& door = Place<DoorElement>({2, 5});
    // Fills the row except for the door, so that the doorway at (2, 5) is the only way through it.
    for (int x = 0; x < 8; ++x)
        if (x != 2) Place<CellElement>({x, 5});
    const auto tell = [&](bool open) {
        TriggerSignal signal{{}, open};
        door.Receive(signal);
    };
    tell(true);
    auto& monster = PlaceMonster({2, 6});
    battle.EndPlayerMovement();
    // Stops in the very frame in which the monster's cell becomes the doorway, in the middle of
    // its walk. The limit of 1000 frames keeps a monster that never gets there from hanging the
    // test.
    for (int i = 0; i < 1000 && monster.MainCell() != &At({2, 5}); ++i)
        RunFrames(1);
    tell(false);
    for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
        RunFrames(1);
    EXPECT_EQ(monster.MainCell(), &At({2, 6}));
    EXPECT_EQ(monster.Owner().transform.LocalPosition(), grid->LocalPointForCell({2, 6}));
}

TEST_F(DoorAndMonsterTest, AMonsterThatClosesTheDoorOnItselfIsDrawnWhereItStands) {
    auto& door = Place<DoorElement>({2, 5});
    for (int x = 0; x < 8; ++x)
        if (x != 2) Place<CellElement>({x, 5});
    TriggerSignal open{{}, true};
    door.Receive(open);
    auto& button = Object::Create("button", &grid->Owner()).Add<SwitchElement>([](SwitchElement& button) {
        button.trigger = SwitchElement::TriggerType::InstantTrigger;
    });
    At({2, 4}).AddElement(button);
    Signals::ConnectSignal<TriggerSignal>(button, door);
    auto& monster = PlaceMonster({2, 6});
    EndTurn();
    EXPECT_FALSE(door.IsOpen());
    // Which cell the monster ends in is left open. What counts is that it is drawn in the one it
    // belongs to.
    EXPECT_EQ(monster.Owner().transform.LocalPosition(), grid->LocalPointForCell(monster.MainCell()->coords));
}

}  // namespace
}  // namespace quib
