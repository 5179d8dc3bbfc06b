/*
 * Checks a turret that two buttons charge and that then shoots the boss. SetUp wires turret and
 * buttons both ways with TriggerSignal, so a press travels to the turret and the turret can signal
 * back. The tests press the buttons either through the boss's own strike, by ending turns, or
 * directly through Press.
 */
#include "battle/enemies/bosses/velloquet/SpyBossTurretElement.h"

#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"
#include "battle/enemies/bosses/velloquet/VelloquetTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

class SpyBossTurretElementTest : public VelloquetTest {
protected:
    void SetUp() override {
        VelloquetTest::SetUp();
        turret = &Place<SpyBossTurretElement>({5, 7});
        // Columns 0 and 1 of row 2 lie in the left region with Quib at (2, 2), so the strike aimed
        // at him hits both buttons as well.
        for (int x : {0, 1}) {
            auto& button = Place<SwitchElementBossSpy>({x, 2});
            Signals::ConnectSignal<TriggerSignal>(button, *turret);
            Signals::ConnectSignal<TriggerSignal>(*turret, button);
            buttons.push_back(&button);
        }
    }
    static DamageResult Press(SwitchElementBossSpy& button, DamageType damageType = DamageType::Boss) {
        return button.ReceiveAttack({.damage = 10, .damageType = damageType});
    }

    Ref<SpyBossTurretElement> turret;
    std::vector<Ref<SwitchElementBossSpy>> buttons;
};

TEST_F(SpyBossTurretElementTest, HisOwnStrikePressesTwoButtonsAndOneShotHurtsHim) {
    Begin();
    // The first turn only aims. The second strikes, which presses both buttons, and the shot costs
    // the boss 1 hitpoint before that turn is over.
    EndTurn();
    EXPECT_EQ(HitpointsLost(*boss), 0);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*boss), 1) << "his turn has waited for it";
    EXPECT_TRUE(buttons[0]->switchInteractable);
    EXPECT_EQ(Context().currentPattern, VelloquetContext::Pattern::Attack);
}

TEST_F(SpyBossTurretElementTest, AButtonWorksOnceAndOnlyForHim) {
    Begin();
    for (const DamageType wrong : {DamageType::Regular, DamageType::Crush, DamageType::Clean})
        EXPECT_EQ(Press(*buttons[0], wrong), DamageResult::Ignored);
    // A probe must not use the button up, so the real press below still works.
    EXPECT_EQ(buttons[0]->ReceiveAttack({.damageType = DamageType::Boss, .isProbe = true}),
              DamageResult::None);
    EXPECT_TRUE(buttons[0]->switchInteractable);
    EXPECT_EQ(Press(*buttons[0]), DamageResult::None);
    EXPECT_EQ(Press(*buttons[0]), DamageResult::Ignored);
    RunSeconds(6);
    EXPECT_EQ(HitpointsLost(*boss), 0) << "the turret is only charged";
    EXPECT_FALSE(buttons[0]->switchInteractable);

    // The press still uses up a disabled button, yet the turret's count stays at the 1 from the
    // first button.
    buttons[1]->switchDisabled = true;
    Press(*buttons[1]);
    EXPECT_FALSE(buttons[1]->switchInteractable);
    EXPECT_EQ(turret->currentReception, 1) << "a broken one tells nobody";
    TriggerSignal off{{}, false};
    buttons[1]->Receive(off);
    EXPECT_FALSE(buttons[1]->switchInteractable);
    EXPECT_NE(TakeErrors(), "");
}

TEST_F(SpyBossTurretElementTest, ItsBeamLightsEverySecondCellUpToAnObstacle) {
    turret->atkFX = {&Object::Create("Beam")};
    Place<CellElement>({6, 1}).blocking = Blocking::MassiveAttack;  // next to its lane
    Begin();
    for (const Ref<SwitchElementBossSpy>& button : buttons)
        Press(*button);
    RunSeconds(2);
    std::vector<glm::ivec2> lit;
    for (const Object* child : grid->AllContainers().effects->Children())
        if (child->Name() == "Beam")
            lit.push_back(grid->UnboundedCoordsForWorldPoint(child->transform.WorldPosition()));
    // From (5, 7) the beam goes down two cells at a time, to rows 5 and 3. Row 1 would be next,
    // but the obstacle beside it ends the beam.
    EXPECT_EQ(lit, (std::vector<glm::ivec2>{{5, 5}, {5, 3}}));
}

TEST_F(SpyBossTurretElementTest, NoHeroHurtsHim) {
    Object& tink = Object::Create("Tink");
    tink.SetActive(false);
    boss->shrugOff.instantiate = {&tink};
    // Together with the Boss type allowed in SetUp, this opens him to both types below, so only
    // the hero as attacker is left as a reason to ignore them.
    boss->damagedByRegularType = true;
    Begin();
    for (const DamageType type : {DamageType::Regular, DamageType::Boss})
        EXPECT_EQ(boss->ReceiveAttack({.damage = 5, .damageType = type, .attacker = quib}),
                  DamageResult::Ignored);
    EXPECT_EQ(HitpointsLost(*boss), 0);
    RunFrames(2);
    EXPECT_TRUE(world.scenes.FindObject("Tink")) << "the player sees that";
}

}  // namespace
}  // namespace quib
