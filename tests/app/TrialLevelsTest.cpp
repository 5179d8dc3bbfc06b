#include "app/WholeGameTest.h"
#include "battle/elements/props/DoorElement.h"
#include "battle/elements/tutorials/TobbrinTutorialElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/input/Devices.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/BattleLevel.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

/// The small levels for trying out elements by hand: each element must work there.
class TrialLevelsTest : public WholeGameTest {
protected:
    void Enter(const std::string& path) {
        level.blueprint.path = path;
        ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
        RunToDecision();
    }
    Battleground& Battle() { return Battleground::Current(); }
    void RunToDecision() {
        for (int frame = 0; frame < 3000 && Battle().CurrentPhase() != Phase::PlayerPlanification; ++frame)
            run->RunFrames(1);
    }
    /// The cell with this letter in the level's blueprint.
    Cell& At(char letter) {
        const GridBlueprint& blueprint = *Battle().CurrentGrid()->blueprint;
        const glm::ivec2 size = blueprint.GridSize();
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                if (blueprint.LetterAt({x, y}) == letter) return Battle().CurrentGrid()->CellAt({x, y});
        throw std::invalid_argument(std::string("there is no ") + letter);
    }
    void Plan(PlayerElement& hero, char letter) {
        const auto path = CoordsOf(GridTraversal::FindPath(hero, *hero.MainCell(), &At(letter)));
        for (size_t i = 1; i < path.size(); ++i)
            hero.gamepad.OnMove(path[i] - path[i - 1]);
        hero.gamepad.OnMoveEnd();
        run->RunFrames(30);  // until the plan is complete
    }
    void EndTurn() {
        Battle().EndPlayerMovement(true);
        RunToDecision();
        run->RunFrames(60);  // for delayed effects
    }
    /// Takes as many turns as needed.
    void Walk(const Ref<PlayerElement>& hero, char letter) {
        for (int turn = 0; turn < 6 && hero && hero->MainCell() != &At(letter); ++turn) {
            Plan(*hero, letter);
            EndTurn();
        }
    }
    /// Which of these lamps are lit.
    std::string Lit(std::string lamps) {
        std::erase_if(
            lamps, [&](char lamp) { return !At(lamp).Elements().front()->Owner().Find("On")->IsActive(); });
        return lamps;
    }

    BattleLevel level;
};

TEST_F(TrialLevelsTest, SwitchesLightTheirLampsThroughLogic) {
    Enter("levels/switches.json");
    const Ref<PlayerElement> quib = Battle().QuibPlayer(), zendri = Battle().ZendriPlayer();
    EXPECT_EQ(Lit("12345"), "3") << "not";
    Walk(quib, 'b');
    EXPECT_EQ(Lit("12345"), "3") << "one of two isn't both";
    Walk(zendri, 't');
    EXPECT_EQ(Lit("12345"), "12") << "and, or";
    Walk(quib, 'i');
    EXPECT_EQ(Lit("12345"), "24") << "the button is up again, and the pulse has come later";
    Walk(quib, 'v');
    EXPECT_EQ(Lit("12345"), "245");
    Walk(quib, 'c');
    EXPECT_TRUE(dynamic_cast<DoorElement&>(*At('D').Elements().front()).IsOpen());
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialLevelsTest, AWaveOpensAChestAndBothLeaveThroughTheExit) {
    Enter("levels/switches.json");
    const Ref<PlayerElement> quib = Battle().QuibPlayer();
    auto killMonsters = [&](std::string_view name) {
        int killed = 0;
        for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements()))
            if (element && element->Is(ElementKind::Enemy) && element->Owner().Name().find(name) != name.npos)
                killed += HasDied(element->ReceiveAttack({.damage = 1000, .damageType = DamageType::Pierce}));
        run->RunFrames(60);
        return killed;
    };
    for (int i = 0; i < 2; ++i) {
        Walk(quib, 's');
        EXPECT_EQ(killMonsters("kitter"), 1);
        Walk(quib, 'n');
    }
    EXPECT_NE(run->TakeErrors().find("cannot save chest state"), std::string::npos) << "it is only a trial";
    EXPECT_EQ(killMonsters("Chomper"), 1);
    Walk(quib, 'E');
    EXPECT_FALSE(quib) << "the level was won, and begins anew";
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialLevelsTest, ALessonFreesOneAndFindsAnother) {
    Enter("levels/lessons.json");
    const Ref<PlayerElement> tessik = Battle().ZendriPlayer();
    const Ref<Object> jailed = At('J').Elements().front()->Owner().Find("FlipContainer");
    const float right = jailed->transform.ToWorld({1, 0, 0}).x;
    Walk(tessik, 'p');
    EXPECT_LT(jailed->transform.ToWorld({1, 0, 0}).x, right - 1) << "he looks the other way";
    EXPECT_FALSE(BattleInputManager::Main()->CameraMode()) << "fingers can always move the camera";
    CameraMovementManagerXZ::Instance()->MoveToCoords(At('G').coords, {});
    run->RunFrames(300);
    EXPECT_FALSE(tessik) << "both are found, the level was won and begins anew";
    EXPECT_EQ(run->TakeErrors(), "");
}

/// The stick belongs to the camera until the guest is found, the player touches the screen or the level
/// begins anew.
TEST_F(TrialLevelsTest, ALessonForcesTheCameraModeOnGamepads) {
    auto hold = [&](Control control, glm::vec2 value = {1, 0}) {
        run->world.Part<Devices>().Set(control, value);
        run->RunFrames(10);
        run->world.Part<Devices>().Release(control);
        run->RunFrames(5);
    };
    enum class End { Found, Touch, Restart };
    for (const End end : {End::Found, End::Touch, End::Restart}) {
        SCOPED_TRACE(int(end));
        Enter("levels/lessons.json");
        auto& devices = run->world.Part<Devices>();
        hold(GamepadControl::South);
        const BattleInputManager& input = *BattleInputManager::Main();
        EXPECT_FALSE(input.CameraMode());
        const Ref<PlayerElement> tessik = Battle().ZendriPlayer();
        auto& guest = dynamic_cast<TobbrinTutorialElement&>(*At('G').Elements().front());
        const float delay = std::exchange(guest.detectionDelay, 1000);  // not in the monsters' turn
        Walk(tessik, 'p');
        EXPECT_TRUE(input.CameraMode());
        hold(GamepadControl::RightStickPress);
        EXPECT_TRUE(input.CameraMode()) << "this button usually ends it";
        const glm::vec2 place = CameraMovementManagerXZ::Instance()->Place();
        hold(GamepadControl::LeftStick);
        EXPECT_GT(CameraMovementManagerXZ::Instance()->Place().x, place.x + 0.2f);
        EXPECT_FALSE(tessik->plan.HasStartedPlanning());

        if (end == End::Restart) {
            Battle().LoadLevel(*Battle().Level());
            for (int frame = 0; frame < 500 && tessik; ++frame)
                run->RunFrames(1);
            RunToDecision();
        } else if (end == End::Touch) {
            devices.FingerDown(0, {640, 360});
            run->RunFrames(2);
            devices.FingerUp(0, {640, 360});
        } else {
            guest.detectionDelay = delay;
            devices.Set(GamepadControl::LeftStick, {1, 0});
            for (int frame = 0; frame < 500 && input.CameraMode(); ++frame)
                run->RunFrames(1);
            devices.Release(GamepadControl::LeftStick);
        }
        run->RunFrames(2);
        EXPECT_FALSE(input.CameraMode());
    }
}

TEST_F(TrialLevelsTest, QuibSpeaksAfterHisFirstHit) {
    Enter("levels/triggers.json");
    DialogueReference firstHit;
    firstHit.ReadText("Playground/first-hit");
    auto speaksAfterStriking = [&] {
        Battle().EndPlayerMovement();
        RunToDecision();
        run->RunFrames(60);
        return SaveKeeper::Current().Save()->HasDialogBeenPlayed(firstHit);
    };
    EXPECT_FALSE(speaksAfterStriking()) << "nobody was there";
    const PlayerElement& quib = *Battle().QuibPlayer();
    Battle()
        .CurrentGrid()
        ->CellAt(quib.MainCell()->coords + quib.Direction())
        .AddElement(*At('m').Elements().front());
    Battle().heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_TRUE(speaksAfterStriking());
}

TEST_F(TrialLevelsTest, WinningATestLevelCountsForNoAchievement) {
    Enter("levels/triggers.json");
    const Ref<PlayerElement> quib = Battle().QuibPlayer();
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements()))
        if (element && element->Is(ElementKind::Enemy))
            element->ReceiveAttack({.damage = 1000, .origin = quib});
    run->RunFrames(400);
    EXPECT_FALSE(quib) << "the level was won, and begins anew";
    const std::string kills(AchievementManager::AID_KILL_100.identifier);
    EXPECT_EQ(SaveKeeper::Current().Save()->GetProgressiveAchievementCount(kills), 0);
}

TEST_F(TrialLevelsTest, TriggersDoTheirWork) {
    Enter("levels/triggers.json");
    QuickReader::secondsPerLine = 3;
    const Ref<PlayerElement> quib = Battle().QuibPlayer(), zendri = Battle().ZendriPlayer();
    Plan(*quib, 'd');
    EndTurn();
    EXPECT_EQ(quib->MainCell(), &At('w')) << "the dialogue has sent him there";
    EXPECT_EQ(Lit("LKN"), "L");
    Plan(*quib, 's');
    EXPECT_EQ(Lit("LKN"), "LN") << "his plan is enough";
    EndTurn();
    Walk(quib, 'k');
    EXPECT_EQ(Lit("LKN"), "LKN");
    Walk(quib, 'p');
    EXPECT_EQ(zendri->MainCell(), &At('q'));
    Walk(quib, 'u');
    EXPECT_EQ(zendri->Lock(), PlayerLocking::All);
    Walk(quib, 'f');
    EXPECT_FALSE(quib) << "the level has begun anew";
    EXPECT_EQ(run->TakeErrors(), "");
}

}  // namespace
}  // namespace quib
