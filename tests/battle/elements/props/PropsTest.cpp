/*
 * Checks the smaller props one by one: walls that deflect or let one hero through, spike cubes,
 * lamps, toggles, mazes and the marks for level designers. Many of them are driven by Send, whose
 * signals come in two kinds. One with a state sets the prop to its value, so sending the same
 * value twice changes nothing more, while a stateless one flips the prop each time. The tests
 * place a prop, send it signals or blows, and then read its state directly or, where light and
 * sound are concerned, after a few frames.
 */
#include "battle/elements/exits/DestinationElement.h"
#include "battle/elements/props/LightElement.h"
#include "battle/elements/props/MazeElement.h"
#include "battle/elements/props/ReboundWallElement.h"
#include "battle/elements/props/ShadowWallElement.h"
#include "battle/elements/props/SpikeCubeElement.h"
#include "battle/elements/props/ToggleVisibleElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/grid/lighting/GridLighting.h"
#include "battle/grid/lighting/LightModule.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/Sound.h"

namespace quib {
namespace {

class PropsTest : public HeroTest {
protected:
    // Receive takes the signal by reference, so it needs a named local here.
    static void Send(ISignalRecipient<TriggerSignal>& recipient, bool value, bool stateless) {
        TriggerSignal signal{{}, value, stateless};
        recipient.Receive(signal);
    }
};

TEST_F(PropsTest, AReboundWallDeflectsAndSignalsTurnIt) {
    auto& wall = Place<ReboundWallElement>({4, 4});
    EXPECT_EQ(wall.Rebound({1, 0}), glm::ivec2(0, -1));
    Send(wall, true, false);
    EXPECT_EQ(wall.Rebound({1, 0}), glm::ivec2(0, 1));
    // The same value again leaves the wall as it is. Turned, it swaps x and y, so (1, 0) became
    // (0, 1) above and (0, -1) becomes (-1, 0) here. The stateless signal then turns it back, and
    // (0, -1) goes to (1, 0).
    Send(wall, true, false);
    EXPECT_EQ(wall.Rebound({0, -1}), glm::ivec2(-1, 0));
    Send(wall, true, true);
    EXPECT_EQ(wall.Rebound({0, -1}), glm::ivec2(1, 0));
}

TEST_F(PropsTest, OneHeroPassesAShadowWallButDoesNotStopThere) {
    Place<ShadowWallElement>({3, 2}).letPass = &quibProfile;
    // This plan would end on the wall at (3, 2), so Quib's planned place stays (2, 2). With a
    // second step the path ends beyond the wall and is accepted.
    Plan(*quib, {{1, 0}});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({2, 2}));
    Plan(*quib, {{1, 0}, {1, 0}});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
    EXPECT_FALSE(guest->CanTraverseCell(At({3, 2})));
}

TEST_F(PropsTest, ASpikeCubeOnlyBreaksUnderItsDamageType) {
    auto& cube = Place<SpikeCubeElement>({4, 4});
    // As long as breakableBy is not set, even Crush is ignored.
    EXPECT_TRUE(WasIgnored(cube.ReceiveAttack({.damage = 5, .damageType = DamageType::Crush})));
    cube.breakableBy = DamageType::Crush;
    EXPECT_TRUE(WasIgnored(cube.ReceiveAttack({.damage = 5})));
    EXPECT_FALSE(WasIgnored(cube.ReceiveAttack({.damage = 5, .damageType = DamageType::Crush})));
}

TEST_F(PropsTest, ALampIsHeardWhenItIsSwitched) {
    grid->Owner().Add<GridLighting>();
    world.assets.SetFolder("content");
    auto& lamp = *Copy(*Assets::Get<Object>("elements/night-lamp.json"), &grid->Owner()).Get<LightElement>();
    At({4, 4}).AddElement(lamp);
    TakeErrors();  // the signs above it belong to the interface
    Component& picture = *lamp.Owner().GetInChildren<SpriteAnimationPlayer>();
    SoundDef* sound = Assets::Get<SoundDef>("sounds/lamp.json");
    // The lamp also takes on its first state in these frames, and that must make no sound.
    RunFrames(2);
    EXPECT_FALSE(Sound::IsPlaying(picture, sound));
    lamp.Switch(!lamp.IsLit());
    RunFrames(2);
    EXPECT_TRUE(Sound::IsPlaying(picture, sound));
}

TEST_F(PropsTest, ALampIsSwitchedBySignalsAndByBlowsIfItMay) {
    grid->Owner().Add<GridLighting>();
    auto& lamp = Object::Create("Lamp", &grid->Owner()).Add<LightElement>([](LightElement& lamp) {
        lamp.Owner().Add<LightModule>().range = 1;
    });
    At({4, 4}).AddElement(lamp);
    auto isBright = [&] {
        // The light in the cells is read after two frames, so that a switch has had time to reach
        // it. With a range of 1 the cell at (4, 5) is lit and the one at (4, 6), two cells off,
        // has to stay dark in each state.
        RunFrames(2);
        EXPECT_EQ(At({4, 6}).lighting, CellLighting::NoLight);
        return At({4, 5}).lighting == CellLighting::Light;
    };
    EXPECT_TRUE(isBright());
    lamp.ReceiveAttack({.damage = 1, .attacker = quib});
    // The first blow changes nothing because switchOnAttack is not yet set. The same blow puts the
    // lamp out once it is.
    EXPECT_TRUE(isBright());
    lamp.switchOnAttack = true;
    lamp.ReceiveAttack({.damage = 1, .attacker = quib});
    EXPECT_FALSE(isBright());
    Send(lamp, true, false);
    EXPECT_TRUE(isBright());
    Send(lamp, true, true);
    EXPECT_FALSE(isBright());
}

TEST_F(PropsTest, AToggleCanShowItsObjectWhileOff) {
    Object& shown = Object::Create("Shown");
    auto& toggle = Object::Create("Toggle", &grid->Owner()).Add<ToggleVisibleElement>([&](auto& toggle) {
        toggle.toggleVisible = &shown;
        // Turns the meaning round: the object is shown while the toggle is off and hidden while it
        // is on.
        toggle.visibleWhenDisabled = true;
    });
    At({4, 4}).AddElement(toggle);
    EXPECT_TRUE(shown.IsActive());
    Send(toggle, true, false);
    EXPECT_FALSE(shown.IsActive());
    Send(toggle, true, true);
    EXPECT_TRUE(shown.IsActive());
}

TEST_F(PropsTest, ANewMazeTakesTheWallsOfTheOldOneAway) {
    auto& plank = Object::Create("Plank").Add<CellElement>();
    auto& maze = Object::Create("Maze", &grid->Owner()).Add<MazeElement>([&](MazeElement& maze) {
        maze.mazeSize = {5, 5};
        // With both chances at 0, no wall is missing by luck, so the old and the new maze can be
        // compared by their number of elements.
        maze.maze = {.wallDistance = {2, 2}, .removedChance = 0, .doorChance = 0};
        maze.maze.outerSides = MazeGenerator::MazeSides(15);
        maze.elements = {{&plank.Owner()}, {&plank.Owner()}, {&plank.Owner()}};
    });
    auto& pillar = Place<CellElement>({7, 7});
    At({3, 3}).AddElement(maze);
    const size_t elements = battle.AllElements().size();
    maze.Regenerate();
    // Without this, a maze that built no walls at all would pass the comparison below.
    EXPECT_GT(elements, 5);
    EXPECT_EQ(battle.AllElements().size(), elements);
    // Regenerate may take away only the maze's own walls, not other elements of the grid.
    EXPECT_TRUE(pillar.MainCell());
}

// Gives a new T a mark and tells whether the reference to it is empty as soon as Add returns. The
// mark is set in the callback and no frame is run, so it has to go while the component is being
// added.
template <class T>
static bool IsMarkForDesignersGone(Object& parent) {
    return !Object::Create("Thing", &parent)
                .Add<T>([](T& thing) { thing.editorVisuals = &Object::Create("Mark", &thing.Owner()); })
                .editorVisuals;
}

TEST_F(PropsTest, MarksForLevelDesignersAreGoneInTheGame) {
    EXPECT_TRUE(IsMarkForDesignersGone<LightElement>(grid->Owner()));
    EXPECT_TRUE(IsMarkForDesignersGone<DestinationElement>(grid->Owner()));
}

}  // namespace
}  // namespace quib
