/*
 * Checks what switches send, show and play when heroes or cubes stand on them. A SignalLog takes
 * the place of a door and adds a "+" for each signal that switches on and a "-" for each that
 * switches off. It is never emptied within a test, so comparing the whole text also shows that no
 * signal came twice or too many.
 */
#include "battle/elements/switches/SwitchElement.h"

#include "battle/elements/SignalLog.h"
#include "battle/elements/props/SpikeCubeElement.h"
#include "battle/flow/HeroTest.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "presentation/audio/Sound.h"

namespace quib {
namespace {

using SwitchElementTest = HeroTest;

/// Two linked switches act as one, even for a door linked only to the first.
TEST_F(SwitchElementTest, LinkedSwitchesAreOne) {
    auto place = [&](glm::ivec2 coords) -> SwitchElement& {
        auto& one = Object::Create("switch", &grid->Owner()).Add<SwitchElement>([](SwitchElement& one) {
            one.trigger = SwitchElement::TriggerType::StandingToggle;
        });
        At(coords).AddElement(one);
        return one;
    };
    auto &near = place({2, 4}), &far = place({6, 7});
    auto& door = Place<SignalLog>({0, 0});
    // The switches are linked in both directions, but the log only to the near one. A step on the
    // far one can be heard only through the near one.
    Signals::ConnectSignal<TriggerSignal>(near, far);
    Signals::ConnectSignal<TriggerSignal>(far, near);
    Signals::ConnectSignal<TriggerSignal>(near, door);
    // The guest steps from (6, 6) onto the far switch at (6, 7) and turns both on.
    Plan(*guest, {{0, 1}});
    EndTurn();
    EXPECT_EQ(door.heard, "+");
    EndTurn();
    EXPECT_EQ(door.heard, "+") << "he only stands there";
    // Quib reaches the near switch at (2, 4) in two steps. As the pair is already on, his visit
    // turns it off, where a switch with a state of its own would have gone on instead.
    Plan(*quib, {{0, 1}, {0, 1}});
    EndTurn();
    EXPECT_EQ(door.heard, "+-");
}

TEST_F(SwitchElementTest, APressedButtonIsSeenAlsoIfItLooksLikeAUsedOne) {
    Object& up = Object::Create("up", &grid->Owner());
    Object& down = Object::Create("down", &grid->Owner());
    At({2, 3}).AddElement(
        Object::Create("button", &grid->Owner()).Add<SwitchElement>([&](SwitchElement& button) {
            button.trigger = SwitchElement::TriggerType::StandingButton;
            button.inactiveObject = &up;
            // One object serves two states. When the button is pressed but not used up, hiding the
            // object of the disabled state must not hide the pressed picture too.
            button.activeObject = button.disabledObject = &down;
        }));
    EXPECT_TRUE(up.IsActive() && !down.IsActive());
    Plan(*quib, {{0, 1}});
    EndTurn();
    EXPECT_TRUE(!up.IsActive() && down.IsActive());
}

TEST_F(SwitchElementTest, ItClicksEachTime) {
    world.assets.SetFolder("content");
    auto& button = *Copy(*Assets::Get<Object>("elements/switch.json"), &grid->Owner()).Get<SwitchElement>();
    At({2, 3}).AddElement(button);
    // The sound may sit on an inactive child, so inactive ones are searched as well.
    Sound& click = *button.Owner().GetInChildren<Sound>(Include::All);
    for (const bool value : {true, false, true}) {
        EXPECT_FALSE(Sound::IsPlaying(click, click.sound.Get()));
        button.Switch(value);
        EXPECT_TRUE(Sound::IsPlaying(click, click.sound.Get()));
        // Lets the click run out, as each round begins by checking that none is playing.
        RunSeconds(3);
    }
}

TEST_F(SwitchElementTest, SomeButtonsArePressedByCubes) {
    auto& door = Place<SignalLog>({0, 0});
    for (const bool isForCubes : {false, true}) {
        // The flag serves as the row, so the two buttons lie at (5, 0) and (5, 1), each under its
        // own cube. Both report to the same log, and the first has to stay silent in the second
        // round too.
        const glm::ivec2 coords(5, isForCubes);
        auto& button = Object::Create("button", &grid->Owner()).Add<SwitchElement>([&](SwitchElement& one) {
            one.trigger = SwitchElement::TriggerType::StandingButton;
            one.cubeTriggered = isForCubes;
        });
        At(coords).AddElement(button);
        Signals::ConnectSignal<TriggerSignal>(button, door);
        Place<SpikeCubeElement>(coords);
        EndTurn();
        EXPECT_EQ(door.heard, isForCubes ? "+" : "");
    }
}

TEST_F(SwitchElementTest, ASwitchForOneUseStaysAsItIs) {
    Object& used = Object::Create("used", &grid->Owner());
    auto& once = Object::Create("switch", &grid->Owner()).Add<SwitchElement>([&](SwitchElement& once) {
        once.trigger = SwitchElement::TriggerType::StandingToggle;
        once.disableAfterUse = true;
        once.disabledObject = &used;
    });
    At({2, 3}).AddElement(once);
    auto& door = Place<SignalLog>({0, 0});
    Signals::ConnectSignal<TriggerSignal>(once, door);
    EXPECT_FALSE(used.IsActive());
    // Quib steps onto the switch at (2, 3), back to (2, 2) and onto it again. A toggle that could
    // be used again would add a "-" at the second visit, but here the log has to stay at "+"
    // throughout.
    for (const glm::ivec2 step : {glm::ivec2(0, 1), {0, -1}, {0, 1}}) {
        Plan(*quib, {step});
        EndTurn();
        EXPECT_EQ(door.heard, "+");
        EXPECT_TRUE(used.IsActive());
    }
}

}  // namespace
}  // namespace quib
