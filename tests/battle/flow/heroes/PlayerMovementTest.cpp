/*
 * Plays fingers, keys and sticks and checks which path, direction and attack a hero plans from
 * them. A drag runs through OnDragStart(), OnDrag() and OnDragEnd(), and a frame passes after an
 * OnDrag() before the ghost is read. The fixtures build on one another: the first one drags, the
 * next one also collects the signs of a refusal, and the last one adds a monster to aim at.
 */
#include <cmath>
#include <random>

#include "battle/flow/HeroTest.h"
#include "battle/flow/heroes/PlayerGamepadMovement.h"
#include "battle/flow/heroes/PlayerTouchMovement.h"
#include "engine/data/Describe.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

// Lies in a cell without closing it, as crossing it has the default cost. A detour through such a
// cell can be meant, while one through empty cells is left out.
struct Rug : CellElement {
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return GridTraversal::DefaultCost;
    }

    BOOST_DESCRIBE_CLASS(Rug, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Rug)

namespace {

/// Grabs Quib, who stands at (2, 2), or his ghost at the feet, and drags him by this many cells.
class PlayerMovementTest : public HeroTest {
protected:
    // Offsets count from the grabbed cell and do not add up: (1, 0) followed by (3, 0) ends three
    // cells from the start, not four. On the screen a cell is 100 units wide.
    DragEvent By(glm::vec2 cells) {
        const glm::vec2 place = glm::vec2(taken->coords) + cells;
        return {.place = grid->View().TransformPoint(place * grid->cellSize), .screenPlace = place * 100.0f};
    }
    void Take(Cell& cell) {
        // By() reads this cell, so it has to be set first.
        taken = &cell;
        quib->touch.OnDragStart(By({0, 0}), cell);
    }
    void Begin() { Take(*quib->GhostOrOwnCell()); }
    void Drag(glm::vec2 cells) {
        quib->touch.OnDrag(By(cells));
        RunFrames(1);
    }
    // The angle runs from right towards up, so 90 degrees point up and -170 almost to the left.
    static glm::vec2 Polar(float degrees, float length) {
        const float radians = degrees * 3.14159265f / 180;
        return {std::cos(radians) * length, std::sin(radians) * length};
    }

private:
    Ref<Cell> taken;
};

TEST_F(PlayerMovementTest, AShortDragTurnsHim) {
    quib->SetDirection({1, 0});
    Begin();
    Drag({0, 0.19f});
    EXPECT_FALSE(quib->plan.HasStartedPlanning());
    Drag(Polar(39, 0.6f));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
    // He turns before the diagonal: at 41 degrees the finger is still farther to the right than
    // up, by about 0.45 cells to 0.39.
    Drag(Polar(41, 0.6f));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(0, 1));
    Drag(Polar(-170, 0.6f));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(-1, 0));
    EXPECT_EQ(quib->plan.PathLength(), 0);
    quib->touch.OnDragEnd();
    EXPECT_FALSE(quib->plan.IsPlanning());
    EndTurn();
    EXPECT_EQ(quib->Direction(), glm::ivec2(-1, 0));
}

TEST_F(PlayerMovementTest, ALongDragDrawsHisPath) {
    Begin();
    Drag({0.85f, 0});
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Movement);
    Drag({1, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({3, 2})) << "also one cell is a path";
    Drag({3, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2}));
    // The finger is at x = 4.4, just 0.1 past the edge at 4.5, so he stays. At 4.3 he follows.
    Drag({2.4f, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2})) << "it has to pass the edge clearly";
    Drag({2.3f, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0)) << "he steps back without turning round";
    Drag({1.9f, 99});  // beyond the edge of the field
    RunSeconds(1.2);
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Direction) << "the finger rests";
}

TEST_F(PlayerMovementTest, ADragWithinOneFrameIsTakenBackCompletely) {
    Begin();
    Drag({3, 0});
    quib->touch.OnDragEnd();
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2}));
    // This has to bring back the direction from before the drag, too, and leave no planned one
    // that would hide his own.
    battle.ResetPlayerMovement();
    EXPECT_EQ(quib->Direction(), glm::ivec2(0, 1));
    quib->SetDirection({-1, 0});
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(-1, 0)) << "he strikes where he looks";
}

TEST_F(PlayerMovementTest, AFingerCountsRightAfterAKey) {
    // Releasing the key does not end its planning at once, so the finger takes over while that is
    // still open.
    quib->gamepad.OnMove({1, 0});
    quib->gamepad.OnMoveEnd();
    Begin();
    Drag({0, 0.5f});
    quib->touch.OnDragEnd();
    EXPECT_EQ(quib->GhostOrOwnCell()->coords, glm::ivec2(3, 2));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(0, 1));
}

TEST_F(PlayerMovementTest, AFingerThatHasRestedStillPointsWhereItIs) {
    Begin();
    Drag({1.4f, 0});
    RunSeconds(1.2);
    // The place is 2 + 2.8 = 4.8, which lies in column 5. Counted from where the finger rested,
    // another 1.4 cells from (3, 2) would only lead to column 4.
    Drag({2.8f, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2}));
}

TEST_F(PlayerMovementTest, DraggingTheGhostOnLeavesOutTheDetour) {
    auto drawDetour = [&] {
        quib->ResetMovement();
        Begin();
        for (glm::vec2 cells : {glm::vec2(0, 1), {1, 1}, {1, 0}})
            Drag(cells);
        EXPECT_EQ(quib->plan.PathLength(), 4) << "a way that a finger draws is meant";
        quib->touch.OnDragEnd();
        Begin();
        Drag({1, 0});
        EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
    };
    drawDetour();
    // The direct way is (2, 2), (3, 2), (4, 2). With the rug in the corner at (3, 3), the four
    // drawn cells stay and one is added.
    EXPECT_EQ(quib->plan.PathLength(), 3);
    Place<Rug>({3, 3});
    drawDetour();
    EXPECT_EQ(quib->plan.PathLength(), 5) << "he may have gone there for a reason";
}

/// Wherever the finger has led him before, and however many steps that took.
TEST_F(PlayerMovementTest, HeEndsWhereTheFingerDoesIfHeCanGetThere) {
    // The fixed seed gives the same field and the same drags in each run, so a failure can be
    // repeated.
    std::minstd_rand random(5);
    auto below = [&](int limit) { return int(random() % limit); };
    auto anywhere = [&] { return glm::ivec2(below(8), below(8)); };
    for (int i = 0; i < 12; ++i) {
        const glm::ivec2 coords = anywhere();
        if (!At(coords).Elements().empty()) continue;
        if (i % 2)
            Place<Rug>(coords);
        else
            Place<MovingElement>(coords).blocking = Blocking::Sight | Blocking::Target;
    }
    // Accepts a cell only if he can stand in it with his own steps. A goal that he reaches just
    // beside it does not count, nor does one without a way.
    auto canReach = [&](glm::ivec2 coords) {
        const HeroPaths::Goal goal(*quib, At(coords));
        const HeroPaths::Path way = goal.PathFrom(*quib->MainCell());
        return !goal.IsBeside() && !way.empty() && HeroPaths::StepsOf(*quib, way) <= quib->stepsPerTurn;
    };
    constexpr glm::ivec2 directions[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    for (int drag = 0; drag < 1000; ++drag) {
        std::string places;
        Begin();
        glm::ivec2 finger = quib->MainCell()->coords;
        auto lead = [&](glm::ivec2 coords) {
            finger = coords;
            // The movement was reset before the drag, so the grabbed cell is his own and the
            // offset counts from there.
            Drag(finger - quib->MainCell()->coords);
            places += " " + std::to_string(finger.x) + "," + std::to_string(finger.y);
        };
        for (int i = below(12); i > 0; --i) {  // cell by cell, sometimes too fast for that
            const glm::ivec2 next = finger + directions[below(4)];
            lead(grid->TryCellAt(next) && below(8) ? next : anywhere());
        }
        glm::ivec2 last = anywhere();
        // A last place equal to the present one would not move the finger, so it is drawn again.
        while (!canReach(last) || last == finger)
            last = anywhere();
        lead(last);
        quib->touch.OnDragEnd();
        ASSERT_EQ(quib->GhostOrOwnCell(), &At(last)) << "drag " << drag << ":" << places;
        quib->ResetMovement();
    }
}

TEST_F(PlayerMovementTest, DraggingTheHeroStartsANewPathButAShortDragTurnsHisGhost) {
    Plan(*quib, {{1, 0}, {1, 0}});
    // This takes the hero at (2, 2), not the ghost at (4, 2). Half a cell only turns the ghost,
    // while a whole one drops its path and starts again from the hero.
    Take(*quib->MainCell());
    Drag({0, 0.5f});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(0, 1));
    Drag({0, 1});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({2, 3}));
    EXPECT_EQ(quib->plan.PathLength(), 2);
}

TEST_F(PlayerMovementTest, ACircularDragTurnsHimFurther) {
    quib->SetDirection({1, 0});
    Begin();
    Drag(Polar(100, 0.4f));
    // This is 35 degrees from left and 55 from up, yet he keeps looking up: on a circular drag he
    // turns later than at the diagonal.
    Drag(Polar(145, 0.7f));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(0, 1));
    Drag(Polar(160, 0.7f));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(-1, 0));
}

TEST_F(PlayerMovementTest, LocksKeepHimFromTurningOrFromWalking) {
    quib->SetLock(PlayerLocking::Movement);
    Begin();
    // Three cells would be a path, but with walking locked they only turn him.
    Drag({3, 0});
    EXPECT_EQ(quib->plan.PathLength(), 0);
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
    quib->SetLock(PlayerLocking::Rotation);
    EXPECT_FALSE(quib->plan.IsPlanning());
    Begin();
    Drag({0, 1.1f});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({2, 3}));
    quib->SetLock(PlayerLocking::All | PlayerLocking::ResetBeforePlayerTurn);
    EndTurn();
    EXPECT_TRUE(quib->CanBeSelected());
}

/// Returns why he refuses, as the player sees it.
class RefusalTest : public PlayerMovementTest {
protected:
    // The base class goes first, because quib and the battle are used right after it.
    void SetUp() override {
        PlayerMovementTest::SetUp();
        no.mixerGroup = &group;
        no.items.emplace_back().clip = &tone;
        quib->refusalSound = &no;
        quib->refusalMark = &Object::Create("Mark");
        battle.heroes.OnStepsMissing.Subscribe(&listener, &Listener::StepsMissing);
    }
    // Looks for a sound that is playing, for missing steps reported since the last call and for
    // more marks than at the last call. Asking uses the answer up: the text is emptied, the count
    // is stored, and the 0.2 seconds at the end outlast the tone, so that the next call does not
    // hear it again.
    std::string Why() {
        std::string why = Sound::IsPlaying(*quib, &no) ? "no " : "";
        why += std::exchange(listener.heard, {});
        const size_t before = std::exchange(marks, grid->AllContainers().effects->Children().size());
        if (marks > before) why += "mark ";
        RunSeconds(0.2);
        return why;
    }
    // A tap with no frame between pressing and releasing.
    std::string Press(glm::ivec2 direction) {
        quib->gamepad.OnMove(direction);
        quib->gamepad.OnMoveEnd();
        return Why();
    }

    struct Listener : Tracked {
        void StepsMissing(PlayerElement&) { heard += "steps "; }
        std::string heard;
    } listener;
    AudioClip tone{44100, {std::vector<float>(4410)}};  // 0.1 s long
    AudioGroup group;
    SoundDef no;
    size_t marks = 0;
};

TEST_F(RefusalTest, AKeyThatLeadsNowhereIsAnswered) {
    At({0, 2}).AddElement(*quib);
    quib->SetDirection({0, 1});
    EXPECT_EQ(Press({-1, 0}), "") << "he turns there, which may be what is meant";
    EXPECT_EQ(Press({-1, 0}), "no ");
    // Five steps lead from (0, 2) to (5, 2). The next cell is free, so the sixth press fails for
    // lack of steps and reports that as well.
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(Press({1, 0}), "");
    EXPECT_EQ(Press({1, 0}), "no steps ");
}

TEST_F(RefusalTest, HeCannotStayInTheOtherOnesPlace) {
    At({5, 6}).AddElement(*quib);
    // While he is being led he may share the guest's cell at (6, 6). Stop() would make that final,
    // so he goes back and refuses.
    quib->gamepad.OnMove({1, 0});
    EXPECT_EQ(Why(), "");
    quib->plan.Stop();
    EXPECT_EQ(Why(), "no mark ");
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 6}));
}

TEST_F(RefusalTest, AStickReleasedInAMenuIsAnsweredWhenTheMenuCloses) {
    At({5, 6}).AddElement(*quib);
    quib->gamepad.OnMove({1, 0});
    // While time stands still the release is not dealt with; the answer comes within two frames
    // after it goes on.
    world.time.SetScale(0);
    quib->gamepad.OnMoveEnd();
    RunSeconds(1);
    EXPECT_EQ(Why(), "");
    world.time.SetScale(1);
    RunFrames(2);
    EXPECT_EQ(Why(), "no mark ");

    quib->gamepad.OnMove({1, 0});
    world.time.SetScale(0);
    quib->plan.Stop();
    EXPECT_EQ(Why(), "") << "the player leaves the level from the menu";
}

TEST_F(RefusalTest, AFingerIsAnsweredOnceAndOnlyIfItStays) {
    // Holds the finger still for 0.27 seconds, which is long enough for a refusal.
    auto rest = [&](glm::vec2 cells) {
        Drag(cells);
        RunSeconds(0.27);
        return Why();
    };
    Begin();
    // Five cells up is row 7, the last one, and seven cells up is outside. A short trip outside
    // gets no answer, a stay gets one, and going back into the field makes another one possible.
    EXPECT_EQ(rest({0, 5}), "");
    Drag({0, 7});  // beyond the edge of the field
    EXPECT_EQ(rest({0, 4}), "");
    EXPECT_EQ(rest({0, 7}), "no ");
    EXPECT_EQ(rest({0, 8}), "");
    Drag({0, 3});
    Drag({0, 8});
    quib->touch.OnDragEnd();
    EXPECT_EQ(Why(), "no ") << "he says so before the player wonders";
}

/// A monster stands at (5, 3), and Quib has five steps.
class AimTest : public RefusalTest {
protected:
    void SetUp() override {
        RefusalTest::SetUp();
        monster = &Place<MovingElement>({5, 3});
        monster->blocking = Blocking::Sight | Blocking::Target;
    }
    /// Where he will stand and face, and any refusal.
    std::string Plan() {
        // Taking no arguments, this Plan() hides the inherited one that leads a hero step by step,
        // so the tests below move the guest by his gamepad.
        auto text = [](glm::ivec2 one) { return std::to_string(one.x) + "," + std::to_string(one.y); };
        const bool strikes = quib->Attack() && quib->Attack()->HasTarget();
        // Why() lets 0.2 seconds pass and uses the refusal up, so describing a plan is not free of
        // effects.
        return text(quib->GhostOrOwnCell()->coords) + " to " + text(quib->GhostOrOwnDirection()) +
               (strikes ? " strikes " : " ") + Why();
    }
    Ref<MovingElement> monster;
};

TEST_F(AimTest, AHeroDraggedOntoAMonsterGoesThereAndStrikesIt) {
    Begin();
    Drag({3, 1});  // in a single movement
    EXPECT_EQ(Plan(), "5,2 to 0,1 strikes ");
    Drag({3, 0});
    EXPECT_EQ(Plan(), "5,2 to 1,0 ") << "the finger points beside the monster now";
    // (5, 2) and (4, 3) are both three steps away and beside the monster. This time the finger
    // leads him through (4, 3), so he strikes from there.
    Drag({2, 0});
    Drag({2, 1});
    Drag({3, 1});
    EXPECT_EQ(Plan(), "4,3 to 1,0 strikes ");
    RunSeconds(1.2);
    Drag({2.7f, 1.2f});
    EXPECT_EQ(Plan(), "4,3 to 1,0 strikes ") << "the finger has rested, and only rolls while it is lifted";
    quib->touch.OnDragEnd();
    quib->ResetMovement();

    At({5, 4}).AddElement(*quib);
    Begin();
    Drag({0, -1});
    EXPECT_EQ(Plan(), "5,4 to 0,-1 strikes ") << "he stands beside it already";
    quib->touch.OnDragEnd();
    quib->ResetMovement();

    Begin();
    Drag({1, 0});
    // His own cell (5, 4) is beside the monster as well, but he goes on from (6, 4), where the
    // finger has led him, to the nearest place for a strike.
    Drag({0, -1});
    EXPECT_EQ(Plan(), "6,3 to -1,0 strikes ") << "first he was led to safety";
}

TEST_F(AimTest, AShortDragBetweenTwoDirectionsTurnsHimToAMonster) {
    // Half a cell is too short for a path, so these drags can only turn him. In the first case 55
    // degrees is closer to up, but the monster draws him to the right; in the fourth, 15 degrees
    // is too clear for that.
    const struct {
        glm::ivec2 place, before;
        float degrees;
        glm::ivec2 after;
    } cases[] = {
        {{4, 3}, {0, -1}, 55, {1, 0}},  // the monster is on his right
        {{5, 2}, {1, 0}, 35, {0, 1}},   // the monster is above him
        {{5, 2}, {0, 1}, 35, {0, 1}},   // he already faces it
        {{5, 2}, {0, 1}, 15, {1, 0}},   // clearly means the other direction
        {{2, 1}, {1, 0}, 45, {0, 1}},   // from far away, any pull changes his direction
        {{2, 1}, {0, 1}, 45, {1, 0}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        At(one.place).AddElement(*quib);
        quib->SetDirection(one.before);
        Begin();
        Drag(Polar(one.degrees, 0.5f));
        EXPECT_EQ(quib->GhostOrOwnDirection(), one.after);
        quib->touch.OnDragEnd();
        quib->ResetMovement();
    }
}

TEST_F(AimTest, AHeroGoesAsFarAsHeCanTowardsADistantTarget) {
    At({0, 0}).AddElement(*quib);
    Begin();
    // The nearest cells beside the monster are seven steps away and he has five, which gives a
    // path of six cells with his own.
    Drag({5, 3});
    EXPECT_EQ(quib->plan.PathLength(), 6);
    quib->touch.OnDragEnd();
    EXPECT_EQ(Why(), "no steps ");
}

TEST_F(AimTest, AHeroMakesNoDetourForAMonsterHeCannotReach) {
    At({5, 1}).AddElement(*quib);
    for (glm::ivec2 coords : {glm::ivec2(5, 2), {4, 3}, {6, 3}})
        Place<MovingElement>(coords);
    Begin();
    // The one free cell beside the monster is (5, 4), seven steps away around the others. He stays
    // where he is and turns towards it.
    Drag({0, 2});
    EXPECT_EQ(Plan(), "5,1 to 0,1 ");
    quib->touch.OnDragEnd();
    EXPECT_EQ(Why(), "no mark ");
}

TEST_F(AimTest, AFarPlaceDoesNotLeadHimOffTheOtherWay) {
    for (int y = 0; y < 8; ++y)
        if (y != 7) Place<MovingElement>({3, y});  // a wall with a gap at one end
    Begin();
    // Nearness is measured across the wall: (4, 1) is three cells from his place but eight from
    // (2, 7), so walking to the gap would not help.
    Drag({2, -1});
    EXPECT_EQ(quib->plan.PathLength(), 1) << "five steps down he'd be farther from it than he is now";
    quib->touch.OnDragEnd();
    quib->ResetMovement();
    Begin();
    // For (5, 6) the walk to (2, 7) does help, from seven cells away to four.
    Drag({3, 4});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({2, 7}));
    quib->touch.OnDragEnd();
    quib->ResetMovement();
    quib->stepsPerTurn = 2;  // four with those he has in reserve
    Begin();
    // (5, 4) is five cells away from both (2, 2) and (2, 6), and the tie goes to the cell on the
    // way to the gap.
    Drag({3, 2});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({2, 6})) << "he is just as near there, but on his way";
}

TEST_F(AimTest, AHeroGoesStraightIfTheDrawnPathIsTooLong) {
    At({4, 3}).AddElement(*guest);
    Begin();
    for (glm::vec2 cells : {glm::vec2(0, 1), {1, 1}, {2, 1}})  // through the other hero
        Drag(cells);
    // He cannot stop in the guest's cell, and going on from there through (4, 2) would make five
    // steps. The straight way to (5, 2) takes three, so its length is four.
    Drag({3, 1});
    EXPECT_EQ(Plan(), "5,2 to 0,1 strikes ");
    EXPECT_EQ(quib->plan.PathLength(), 4);
    for (glm::vec2 cells : {glm::vec2(2, 0), {1, 0}, {0, 0}, {0, -1}, {0, -2}, {1, -2}})
        Drag(cells);
    Drag({3, 1});
    EXPECT_EQ(Plan(), "5,2 to 0,1 strikes ");
}

TEST_F(AimTest, AHeroStopsBesideTheOtherOneBeforeTheFingerIsLifted) {
    for (glm::ivec2 coords : {glm::ivec2(5, 2), {5, 4}, {6, 3}})
        Place<MovingElement>(coords);
    At({4, 3}).AddElement(*guest);  // the only cell beside the monster
    At({2, 3}).AddElement(*quib);
    Begin();
    // He would have to strike from (4, 3), where the guest stands. The ghost shows the cell before
    // it at once, but the refusal waits until the finger is lifted.
    Drag({3, 0});
    EXPECT_EQ(Plan(), "3,3 to 1,0 ");
    quib->touch.OnDragEnd();
    EXPECT_EQ(Plan(), "3,3 to 1,0 no mark ");
}

TEST_F(AimTest, BothHeroesStrikeWhereOneOfThemIsDragged) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Attack mark")}};
    patterns[int(ActionPatternType::ComboAssist)].requireTarget = true;
    // From the guest at (4, 4) this offset means (5, 5) while he faces up, and the monster's cell
    // (5, 3) once he faces right, so he has to turn for the joint attack.
    patterns[int(ActionPatternType::ComboAssist)].cells = {{.position = {1, 1}, .effect = &hit}};
    At({4, 4}).AddElement(*guest);
    guest->SetDirection({0, 1});
    Begin();
    Drag({2, 1});
    Drag({3, 1});
    EXPECT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAssist);
    EXPECT_TRUE(guest->Attack()) << "he leads";
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
    EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(1, 0));
}

TEST_F(AimTest, AfterAJointAttackIsForbiddenAHeroStrikesHisTargetAgain) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Attack mark")}};
    At({2, 5}).AddElement(*guest);
    Begin();
    Drag({2, 1});
    Drag({3, 1});
    quib->touch.OnDragEnd();
    // These steps bring the guest to (4, 4), next to quib at (4, 3). They now attack together,
    // which the monster escapes until the player parts them.
    for (const glm::ivec2 step : {glm::ivec2(1, 0), glm::ivec2(1, 0), glm::ivec2(0, -1)})
        guest->gamepad.OnMove(step);
    EXPECT_TRUE(battle.heroes.EscapesCombo(*monster));
    battle.heroes.ToggleCombo();
    EXPECT_FALSE(battle.heroes.EscapesCombo(*monster));
    EXPECT_TRUE(quib->Attack() && quib->Attack()->HasTarget());
}

TEST_F(AimTest, HeroesPartedByThePlayerStayApartUntilOneHasANewPath) {
    At({5, 4}).AddElement(*quib);
    At({4, 4}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    ASSERT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAssist);
    battle.heroes.ToggleCombo();
    // The plan is ended first, so that a step into an occupied cell has been taken back before his
    // place is compared.
    auto expectApart = [&](const char* after) {
        quib->plan.Stop();
        EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 4})) << after;
        EXPECT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::Solo) << after;
    };
    for (const glm::ivec2 direction : {glm::ivec2(-1, 0), {0, -1}}) {  // to the other one, and to the monster
        // Half a cell turns him and a whole one tries to walk, but both neighbours are occupied,
        // so neither gives him a new path.
        for (const float length : {0.5f, 1.0f}) {
            Begin();
            Drag(glm::vec2(direction) * length / 2.0f);
            Drag(glm::vec2(direction) * length);
            quib->touch.OnDragEnd();
            expectApart("a drag");
        }
        Press(direction);
        expectApart("a key");
    }
    quib->gamepad.OnRotate({0, 1});
    expectApart("a turn");

    // A step up and one back end in the same cell, but now he has a new path, and the heroes may
    // join again.
    Press({0, 1});
    quib->plan.Stop();
    Press({0, -1});
    quib->plan.Stop();
    EXPECT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAssist);
}

TEST_F(AimTest, AHeroKeepsAimingWhenTheOthersPlanIsTakenBack) {
    for (bool guestPlansFirst : {false, true}) {
        SCOPED_TRACE(guestPlansFirst);
        At({4, 4}).AddElement(*guest);
        guest->SetDirection({0, 1});
        // Leads the guest one cell to the left and turns him down. When he plans first, this runs
        // twice, and he ends two cells away.
        auto leadGuestAway = [&] {
            guest->gamepad.OnMove({-1, 0});
            guest->gamepad.OnRotate({0, -1});
            guest->plan.Stop();
        };
        if (guestPlansFirst) leadGuestAway();
        Begin();
        Drag({2, 1});
        Drag({3, 1});
        quib->touch.OnDragEnd();
        leadGuestAway();
        EXPECT_EQ(Plan(), "4,3 to 1,0 strikes ");
        // This puts the guest back at (4, 4), where the two strike together again, and quib has to
        // keep facing the monster throughout.
        guest->ResetMovement();
        EXPECT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAssist);
        EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
        EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(1, 0));
        quib->ResetMovement();
    }
}

TEST_F(AimTest, AKeyThatLeadsIntoAMonsterAims) {
    At({5, 2}).AddElement(*quib);
    // Walking into the monster means aiming at it, so the second press is not refused as it would
    // be at the edge of the field.
    EXPECT_EQ(Press({0, 1}), "");
    EXPECT_EQ(Press({0, 1}), "");
    EXPECT_EQ(Plan(), "5,2 to 0,1 strikes ");
}

TEST_F(RefusalTest, AHeroDraggedOntoTheOtherStopsBesideHim) {
    At({4, 2}).AddElement(*guest);
    Begin();
    Drag({1, 0});
    Drag({2, 0});
    quib->touch.OnDragEnd();
    // He has come a cell closer, so stopping short of the guest needs no answer. The next drag
    // takes the ghost at (3, 2) through the guest's cell.
    EXPECT_EQ(Why(), "");
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({3, 2}));
    Begin();
    Drag({1, 0});
    Drag({2, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2})) << "he may pass him";
}

TEST_F(PlayerMovementTest, AStickPlansALittleLongerThanItIsHeld) {
    quib->gamepad.OnMove({1, 0});
    quib->gamepad.OnMoveEnd();
    // After a mere tap the mode lasts for at least 0.4 seconds, while a direction held for a whole
    // second ends within two frames of its release.
    RunSeconds(0.4);
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Movement);
    quib->gamepad.OnRotate({0, -1});
    RunSeconds(1);
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Direction) << "that one is still held";
    quib->gamepad.OnRotateEnd();
    RunFrames(2);
    EXPECT_FALSE(quib->plan.IsPlanning());

    At({0, 2}).AddElement(*guest);
    guest->gamepad.OnMove({-1, 0});
    EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(-1, 0)) << "against the edge he only turns";
    // The one cell is his own: a path has been started, but it has no step yet.
    EXPECT_EQ(guest->plan.PathLength(), 1);
}

}  // namespace
}  // namespace quib
