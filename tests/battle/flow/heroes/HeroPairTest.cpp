/*
 * Two heroes who stand side by side or one behind the other attack together, and these tests check
 * who leads, where both look, and what is left when plans are taken back or the player parts them.
 * Heroes put into cells directly are followed by ChooseAndMarkAttacks, which makes the pair look
 * at its new places, while plans made by gamepad or Plan need no such call. Results are read from
 * PlayerCombination and GhostOrOwnDirection. Loops reuse the same heroes, so each pass has to undo
 * or overwrite what the last one left behind.
 */
#include "battle/flow/heroes/HeroPair.h"

#include <algorithm>
#include <functional>
#include <map>
#include <string>

#include "battle/flow/HeroTest.h"
#include "battle/flow/heroes/PlannedTurn.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/field/GridTraversal.h"
#include "engine/data/Record.h"

namespace quib {
namespace {

using HeroPairTest = HeroTest;

using Type = ActionPatternType;

/// Quib stands at (2, 2) and faces up.
TEST_F(HeroPairTest, HowTheyStandDecidesHowTheyAttackTogether) {
    // Diagonal neighbours stay solo. One behind the other they make a ComboAttack led by the one
    // in front, so the guest leads at (2, 3) and Quib when she is at (2, 1). Side by side they
    // make a ComboAssist. With switchCombos the two kinds change places, but the hero in front
    // still leads.
    const struct {
        glm::ivec2 guestAt;
        bool switches;
        Type expected;
        bool guestLeads;
    } cases[] = {{{3, 3}, false, Type::Solo, false},        {{2, 3}, false, Type::ComboAttack, true},
                 {{2, 1}, false, Type::ComboAttack, false}, {{3, 2}, false, Type::ComboAssist, false},
                 {{2, 3}, true, Type::ComboAssist, true},   {{1, 2}, true, Type::ComboAttack, false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.guestAt.x << "," << one.guestAt.y << one.switches);
        guestProfile.switchCombos = one.switches;
        At(one.guestAt).AddElement(*guest);
        guest->SetDirection({1, 0});
        // An earlier case may have given the lead to the guest, so it is handed back before the
        // pair is judged anew.
        battle.heroes.GiveInitiativeTo(*quib);
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        EXPECT_EQ(battle.heroes.PlayerCombination(), one.expected);
        EXPECT_EQ(battle.heroes.InitiativePlayer(), (one.guestLeads ? guest : quib).Get());
        const bool isTogether = one.expected != Type::Solo;
        // Together the guest takes over Quib's direction, and only the leader has an attack. Alone
        // she keeps her own direction, and both have one.
        EXPECT_EQ(guest->Direction(), isTogether ? glm::ivec2(0, 1) : glm::ivec2(1, 0));
        EXPECT_EQ(bool(quib->Attack()), !isTogether || !one.guestLeads);
        EXPECT_EQ(bool(guest->Attack()), !isTogether || one.guestLeads);

        At({7, 7}).AddElement(*guest);
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
        EXPECT_EQ(guest->Direction(), glm::ivec2(1, 0)) << "he looks again where he looked before";
    }
}

TEST_F(HeroPairTest, TakingBackATurnRestoresBothDirections) {
    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    // Turning either hero turns the other one with him, so a single reset has to restore two
    // directions, whoever was turned.
    for (const Ref<PlayerElement>& hero : {quib, guest}) {
        hero->gamepad.OnRotate({0, -1});
        hero->gamepad.OnRotateEnd();
        battle.ResetPlayerMovement();
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
        for (const Ref<PlayerElement>& one : {quib, guest})
            EXPECT_EQ(one->Direction(), glm::ivec2(0, 1));
    }
}

TEST_F(HeroPairTest, TakingEverythingBackRestoresTheBeginningOfTheTurn) {
    Random chance;
    // The upper bound of Range is excluded, so 0 to 4 picks one of four directions, and 0 to 2
    // below one of two heroes.
    const auto anyDirection = [&] { return GridTraversal::CardinalDirections[chance.Range(0, 4)]; };
    // The combination and both heroes' real and planned directions become one list of nine
    // numbers, so a single comparison covers them all.
    auto standing = [&] {
        std::vector<int> numbers = {int(battle.heroes.PlayerCombination())};
        for (const Ref<PlayerElement>& hero : battle.heroes.All())
            for (const glm::ivec2 direction : {hero->Direction(), hero->GhostOrOwnDirection()})
                numbers.insert(numbers.end(), {direction.x, direction.y});
        return numbers;
    };
    // One press in three turns the hero and the others move him. Half of the plans are left open,
    // so that a later press may continue them.
    auto press = [&](PlayerElement& hero) {
        chance.Range(0, 3) == 0 ? hero.gamepad.OnRotate(anyDirection()) : hero.gamepad.OnMove(anyDirection());
        if (chance.Range(0, 2) == 0) hero.plan.Stop();
    };
    for (int turn = 0; turn < 300; ++turn) {
        SCOPED_TRACE(turn);
        At(glm::ivec2(2, 2) + anyDirection()).AddElement(*guest);
        for (const Ref<PlayerElement>& hero : {quib, guest})
            hero->SetDirection(anyDirection());
        // Ending the turn makes the new places and directions the beginning of the next one, which
        // is the state that taking everything back must lead to.
        EndTurn();
        RunFrames(1);
        const std::vector<int> before = standing();
        for (int presses = chance.Range(1, 8); presses > 0; --presses) {
            PlayerElement& hero = *battle.heroes.All()[chance.Range(0, 2)];
            PlayerElement& other = *battle.heroes.Other(hero);
            const auto looks = [&] {
                return std::pair(hero.GhostOrOwnDirection(), other.GhostOrOwnDirection());
            };
            other.plan.Stop();  // he may step back out of this hero, and join him
            const auto looked = looks();
            const glm::ivec2 othersTarget = other.SoloDirection();
            battle.Commander()->SetSelected(&hero);
            ASSERT_EQ(looks(), looked) << "selecting a hero turns nobody";
            press(hero);
            ASSERT_EQ(other.SoloDirection(), othersTarget) << "alone, the other one would still strike there";
        }
        // A null hero means that no plan is left, which ends the loop.
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
        ASSERT_EQ(standing(), before);

        // The guest's plan is made after Quib's is finished, so one reset must remove hers and
        // leave his as it was.
        press(*quib);
        quib->plan.Stop();
        const std::vector<int> planned = standing();
        const Cell* goal = quib->GhostOrOwnCell();
        press(*guest);
        if (quib->GhostOrOwnCell() == goal) {  // otherwise she keeps him from stopping there
            battle.ResetPlayerMovement();
            ASSERT_EQ(standing(), planned) << "one plan of two was taken back";
        }
    }
}

TEST_F(HeroPairTest, KeysPressedInAHurryLeadToTheSamePlan) {
    const glm::ivec2 up{0, 1}, down{0, -1}, left{-1, 0}, right{1, 0};
    const auto walk = [&](glm::ivec2 way) {
        // The direction is captured by value because the returned function is called long after
        // this parameter is gone.
        return [=, this] { quib->gamepad.OnMove(way), quib->gamepad.OnMoveEnd(); };
    };
    const auto turn = [&](glm::ivec2 way) {
        return [=, this] { quib->gamepad.OnRotate(way), quib->gamepad.OnRotateEnd(); };
    };
    const auto selectGuest = [&] { battle.Commander()->SetSelected(guest.Get()); };
    const auto sheWalksDown = [&] { selectGuest(), guest->gamepad.OnMove(down), guest->gamepad.OnMoveEnd(); };
    const auto walkUpAndPart = [&] { walk(up)(), battle.heroes.ToggleCombo(); };
    const auto partThenWalkOn = [&] { walkUpAndPart(), walk(up)(); };
    // Quib stands at (2, 2) and faces up.
    const struct {
        const char* name;
        glm::ivec2 guestAt;
        std::function<void()> first, second;
    } cases[] = {
        {"he turns, then walks to her side", {3, 3}, turn(left), walk(up)},
        {"he walks into her, then turns", {3, 2}, walk(right), turn(up)},
        {"he walks into her, then she is selected", {3, 2}, walk(right), selectGuest},
        {"he walks ahead of her, then she walks into him", {3, 3}, walk(right), sheWalksDown},
        {"he turns to where he looks, then into a wall", {6, 6}, turn(up), walk(left)},
        {"the player parts them, then he walks into her", {3, 3}, walkUpAndPart, walk(right)},
        {"the player parts them, then he leaves and returns", {3, 3}, partThenWalkOn, walk(down)},
    };
    // This wall stands to the left of Quib's starting cell, for the case in which he walks against
    // it.
    Place<CellElement>({1, 2});
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        std::vector<std::string> plans;
        // Each case is played twice, once with time for the first input to finish and once with
        // the second following in the same instant. Both must lead to the same plan.
        for (const float pause : {0.6f, 0.0f}) {
            // The previous run may have moved or turned the guest, or left her selected, so all
            // three are set again.
            At(one.guestAt).AddElement(*guest);
            guest->SetDirection(down);
            battle.Commander()->SetSelected(quib.Get());
            one.first();
            RunSeconds(pause);
            one.second();
            // This wait is the same in both runs and lets the movements finish before the plans
            // are compared as JSON.
            RunSeconds(0.6f);
            plans.push_back(ToJson(PlannedTurn::Now()));
            while (battle.NextPlayerToReset())
                battle.ResetPlayerMovement();
        }
        EXPECT_EQ(plans[0], plans[1]);
    }
}

TEST_F(HeroPairTest, AHeroWhosePlanWasTakenBackStillSeesWhereHeCouldJoinTheOther) {
    // Only the assist has a mark here, so the cells in front of the guest and behind her, where a
    // ComboAttack would arise, add nothing to the count of 2.
    grid->markTemplates.comboAssistMark = &Object::Create("Mark");
    const auto turn = [&](PlayerElement& hero, glm::ivec2 direction) {
        battle.Commander()->SetSelected(&hero);
        hero.gamepad.OnRotate(direction);
        hero.plan.Stop();
    };
    turn(*quib, {1, 0});
    turn(*guest, {1, 0});
    turn(*quib, {0, -1});
    // This takes back Quib's second turn, the last plan made, so the guest's plan is the newest
    // one left.
    battle.ResetPlayerMovement();
    EXPECT_TRUE(quib->marks.EnumerateMarks(MarkTag::Combo).empty());
    EXPECT_EQ(guest->marks.EnumerateMarks(MarkTag::Combo).size(), 2u) << "on both sides of her";
}

TEST_F(HeroPairTest, AHeroWhosePlanWasTakenBackStillTurnsWithTheOtherOne) {
    const glm::ivec2 up{0, 1}, down{0, -1}, left{-1, 0};
    auto& monster = Object::Create("monster", &grid->Owner()).Add<MovingElement>([&](MovingElement& monster) {
        monster.blocking = Blocking::Target;
        monster.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 50; });
    });
    At({2, 1}).AddElement(monster);
    At({2, 0}).AddElement(*quib);
    At({4, 0}).AddElement(*guest);
    quib->SetDirection(down);
    Plan(*quib, {down});  // into the edge of the field
    Plan(*guest, {left});
    Plan(*quib, {left});
    // His last step is undone, so he stays at (2, 0) while the guest ends the turn beside him at
    // (3, 0).
    quib->ResetMovement();
    EndTurn();

    // Only the guest is turned. Quib must follow her although his plan was taken back, and then
    // the monster at (2, 1) is right in front of him and gets hit.
    guest->gamepad.OnRotate(up);
    guest->gamepad.OnRotateEnd();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
    EXPECT_EQ(quib->GhostOrOwnDirection(), up);
    EndTurn();
    EXPECT_LT(monster.Hitpoints()->Hitpoints(), 50);
}

TEST_F(HeroPairTest, TheLastPlanIsTakenBackFirstExceptOfALockedHero) {
    // Quib plans first and the guest second, so hers is the plan to be taken back next.
    for (const Ref<PlayerElement>& hero : {quib, guest}) {
        Plan(*hero, {{-1, 0}});
        battle.QueuePlayerAttack(*hero);
    }
    battle.Commander()->SetSelected(quib.Get());
    EXPECT_EQ(battle.NextPlayerToReset(), guest.Get()) << "whoever is selected";
    // A lock on her movement passes the turn on to the older plan, and removing it makes hers the
    // next one again.
    guest->SetLock(PlayerLocking::Movement);
    EXPECT_EQ(battle.NextPlayerToReset(), quib.Get());
    guest->SetLock(PlayerLocking::None);
    battle.ResetPlayerMovement();
    EXPECT_EQ(battle.NextPlayerToReset(), quib.Get());
}

TEST_F(HeroPairTest, ThePlayerCanForbidThemToAttackTogether) {
    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    // The answer names what a toggle would lead to, not what holds now: Solo while they are
    // joined, ComboAssist once they are parted.
    EXPECT_EQ(battle.heroes.GetToggleComboAction(), ActionPatternMask::Solo);
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EXPECT_EQ(battle.heroes.GetToggleComboAction(), ActionPatternMask::ComboAssist);
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
}

/// Quib strikes the monster in front of him. Then the guest is moved next to him, with another monster in
/// front.
TEST_F(HeroPairTest, ABlowThatIsLostBecauseTheyStandTogetherComesBackWhenThePlayerPartsThem) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    auto& quibs = Place<MovingElement>({2, 3});
    auto& guests = Place<MovingElement>({3, 3});
    quibs.blocking = guests.blocking = Blocking::Target;
    PlayerActionPattern& together = patterns[int(Type::ComboAssist)];
    // The cells are counted from the left hero, who is Quib at (2, 2). So (0, 1) means his monster
    // at (2, 3), and (1, 1) the other one at (3, 3).
    together.anchorOnLeftPlayer = true;
    const struct {
        const char* together;
        std::vector<ActionPatternCell> cells;
        bool isLost;
    } cases[] = {{"they hit his", {{.position = {0, 1}, .effect = &hit}}, false},
                 {"they hit the other one", {{.position = {1, 1}, .effect = &hit}}, true},
                 {"they hide", {}, true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.together);
        together.cells = one.cells;
        At({4, 2}).AddElement(*guest);
        // She goes from (4, 2) by (4, 1) and (3, 1) to (3, 2). Arriving from below leaves her
        // facing up, towards her own monster.
        Plan(*guest, {{0, -1}, {-1, 0}, {0, 1}});
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
        EXPECT_EQ(battle.heroes.EscapesCombo(quibs), one.isLost);
        EXPECT_FALSE(battle.heroes.EscapesCombo(guests)) << "nobody has planned that";

        battle.heroes.ToggleCombo();
        for (const Ref<PlayerElement>& hero : {guest, quib}) {
            battle.Commander()->SetSelected(hero.Get());
            EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo) << "touching them joins no fists";
            EXPECT_TRUE(quib->IsReadyToAttack() && guest->IsReadyToAttack());
            EXPECT_FALSE(battle.heroes.DoesAnyEscapeCombo());
        }
        // Stepping down and up again brings her back to the same cell, but leaving it has ended
        // the parting, so they join once more.
        Plan(*guest, {{0, -1}});
        Plan(*guest, {{0, 1}});
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist) << "that was for where they stood";
        battle.ResetPlayerMovement();
    }
}

TEST_F(HeroPairTest, ADirectionChosenDuringAJointAttackLastsAfterIt) {
    At({3, 2}).AddElement(*guest);
    guest->SetDirection({1, 0});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    // She already looks up together with Quib, so this press turns nobody. It still makes up her
    // own choice, and without it she would look right again after the parting.
    guest->gamepad.OnRotate({0, 1});
    guest->gamepad.OnRotateEnd();
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(0, 1));
}

/// Dragging a hero away turns him first, and his partner with him.
TEST_F(HeroPairTest, DraggingAHeroAwayReturnsHisPartnersDirection) {
    for (const bool isTurnedByHand : {false, true}) {
        SCOPED_TRACE(isTurnedByHand);
        At({3, 2}).AddElement(*guest);
        guest->SetDirection({1, 0});
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        ASSERT_EQ(guest->Direction(), quib->Direction());
        // If the player has not touched her, she returns to the direction she had before they
        // joined. If he has turned her, his choice is what must come back.
        const glm::ivec2 wanted = isTurnedByHand ? glm::ivec2(-1, 0) : glm::ivec2(1, 0);
        if (isTurnedByHand) {
            guest->gamepad.OnRotate(wanted);
            guest->gamepad.OnRotateEnd();
        }
        battle.Commander()->SetSelected(quib.Get());
        // This is the first moment of the drag: Quib only turns, and she turns with him.
        quib->gamepad.OnRotate({0, -1});
        EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(0, -1));
        // The plan goes over from turning to moving, and the two steps up to (2, 4) part the
        // heroes.
        quib->plan.SetMode(PlanningMode::Movement);
        Plan(*quib, {{0, 1}, {0, 1}});
        EXPECT_EQ(guest->GhostOrOwnDirection(), wanted);
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
    }
}

/// She has looked down with him so far, and wants to look right.
TEST_F(HeroPairTest, LettingGoOfAHeroWhoWasDraggedPastTheOtherChangesNothing) {
    quib->GetBuff<SpecialAttackBuff>()->SetCharge(0);
    At({3, 2}).AddElement(*guest);
    guest->SetDirection({1, 0});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    quib->gamepad.OnRotate({0, -1});
    // A drag by touch is played step by step. It leads from (2, 2) by (2, 1) to (3, 1), below the
    // guest, and as the last step goes right, she ends up at his side.
    quib->plan.Start(quib->touch, PlanningMode::Movement);
    quib->plan.BeginPath();
    for (const glm::ivec2 coords : {glm::ivec2(2, 1), {3, 1}})
        quib->plan.TryToAddCell(coords);
    // The new path has to take effect before he is let go, so that the combination can be compared
    // before and after Stop.
    quib->plan.TriggerPathChangedIfDirty(PlanningMode::Movement);
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
    quib->plan.Stop();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
}

/// In `presses`, Q and G select Quib and the guest. An arrow leads the selected hero one cell, or turns him
/// if it follows a !. U takes the last plan back, and P parts the heroes or joins them.
TEST_F(HeroPairTest, NoHeroLosesHisDirectionToPlansForTheOtherOne) {
    const std::string arrows = "^v<>";
    // The order matches the characters in arrows, so that an index into one fits the other in both
    // directions of the conversion.
    const glm::ivec2 directions[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    auto toDirection = [&](char arrow) { return directions[arrows.find(arrow)]; };
    auto toArrow = [&](PlayerElement& hero) {
        return arrows[std::ranges::find(directions, hero.GhostOrOwnDirection()) - directions];
    };
    auto look = [&] { return std::string{toArrow(*quib), toArrow(*guest)}; };
    auto play = [&](std::string_view presses) {
        for (size_t i = 0; i < presses.size(); ++i) {
            PlayerElement* hero = battle.Commander()->Selected();
            switch (presses[i]) {
                case 'Q': battle.Commander()->SetSelected(quib.Get()); break;
                case 'G': battle.Commander()->SetSelected(guest.Get()); break;
                case 'U': battle.ResetPlayerMovement(); break;
                case 'P': battle.heroes.ToggleCombo(); break;
                // The arrow after the ! is consumed here, so the loop doesn't take it for a step
                // as well.
                case '!': hero->gamepad.OnRotate(toDirection(presses[++i])), hero->plan.Stop(); break;
                default: Plan(*hero, {toDirection(presses[i])});
            }
        }
    };
    // Quib starts at (2, 2) and faces up.
    const struct {
        const char* name;
        glm::ivec2 guestAt;
        char guestFaces;
        const char *presses, *expected;
    } cases[] = {
        {"Quib turns both, then leaves", {3, 2}, '>', "Q!vQ<<", "<>"},
        {"the guest is selected in between", {3, 2}, '>', "Q!vGQ<<", "<>"},
        {"she is led away and back in between", {3, 2}, '>', "Q!vG^UQ<<", "<>"},
        {"she was led to a target before", {5, 2}, 'v', "G^<<vQ!<Q<<", "<v"},
        {"she is turned by the player", {3, 2}, '>', "G!vQ<<", "<v"},
        {"Quib turns, which is taken back", {3, 2}, '>', "G!vQ!<UQ<<", "<v"},
        {"the player parts them", {2, 3}, '>', "QP", "^>"},
        {"the player parts them again", {2, 3}, '>', "QPPP", "^>"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        // The guest is put far away first, so that the old pair is dissolved before the directions
        // are set. Otherwise the joint direction of the last case could interfere with them.
        At({6, 6}).AddElement(*guest);
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        quib->SetDirection({0, 1});
        guest->SetDirection(toDirection(one.guestFaces));
        battle.heroes.GiveInitiativeTo(*quib);
        At(one.guestAt).AddElement(*guest);
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        const std::string atFirst = look();
        play(one.presses);
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
        EXPECT_EQ(look(), one.expected);
        // One more plan is made and then taken back with the rest. No case comes to more than
        // eight plans, so nine times U reaches the beginning, and the surplus ones must change
        // nothing.
        play("Q<UUUUUUUUU");
        EXPECT_EQ(look(), atFirst) << "after taking everything back";
    }
}

TEST_F(HeroPairTest, MarksOfPossibleJointHitsShowThroughOtherElements) {
    Object& mark = Object::Create("Mark");
    // Whether this child of the mark is active tells below if a mark is shown through other
    // elements.
    Object::Create("Through others", &mark);
    grid->markTemplates.attackMarks = {{.mark = &mark}};
    for (Ref<Object>* place : {&grid->markTemplates.comboAssistMark, &grid->markTemplates.comboAttackMark,
                               &grid->markTemplates.comboFrontAttackMark})
        *place = &mark;
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = pattern.anchorOnLeftPlayer = true;
    // The added cell decides between the two sides. With the guest at (3, 2), Quib is the left
    // hero and it lies at (3, 3), where a target stands. With her at (1, 2) she is the left one,
    // and it lies at (2, 3), which is empty.
    patterns[int(Type::ComboAssist)].cells.push_back({.position = {1, 1}, .effect = &hit});
    for (glm::ivec2 coords : {glm::ivec2(3, 3), {2, 4}})
        Place<MovingElement>(coords).blocking = Blocking::Target | Blocking::IgnoreTargetQuib;  // when solo
    // A DummyElement in front of (1, 2) must not count as a target, so the mark there isn't shown
    // through others.
    Place<DummyElement>({1, 3});
    battle.heroes.ChooseAndMarkAttacks(nullptr);

    // Pairs serve as keys because std::map needs an order, and glm vectors have no operator<.
    std::map<std::pair<int, int>, bool> shown;
    for (const Ref<CellMark>& one : quib->marks.EnumerateMarks(MarkTag::Combo))
        shown[{one->cell->coords.x, one->cell->coords.y}] = one->root->Find("Through others")->IsActive();
    // At (2, 3) the guest would lead and face the target at (2, 4). At (2, 1) Quib would lead,
    // with nothing in front of him.
    const std::map<std::pair<int, int>, bool> expected = {
        {{3, 2}, true}, {{1, 2}, false}, {{2, 3}, true}, {{2, 1}, false}};
    EXPECT_EQ(shown, expected);
}

TEST_F(HeroPairTest, AnAttackIsDisabledUntilNoObjectDisablesIt) {
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_TRUE(quib->Attack());
    // Each object's wish is kept apart. The battle's None takes back only its own All, and the
    // grid's Solo remains in force until the grid itself withdraws it.
    quib->DisableAttacks(*grid, ActionPatternMask::Solo);
    quib->DisableAttacks(battle, ActionPatternMask::All);
    quib->DisableAttacks(battle, ActionPatternMask::None);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_FALSE(quib->Attack()) << "somebody else has still his say";
    quib->DisableAttacks(*grid, ActionPatternMask::None);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_TRUE(quib->Attack());

    At({3, 2}).AddElement(*guest);
    // It is enough that one of the two has the joint attack disabled, whichever it is. His wish is
    // withdrawn before the other one's turn, so each is tested alone.
    for (const Ref<PlayerElement>& hero : {quib, guest}) {
        hero->DisableAttacks(*grid, ActionPatternMask::ComboAssist);
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo) << "it takes both";
        hero->DisableAttacks(*grid, ActionPatternMask::None);
    }
}

TEST_F(HeroPairTest, HeroesWhoAreVisibleAgainAttackTogetherAtOnce) {
    At({3, 2}).AddElement(*guest);
    InvisibilityBuffConfig hidden;
    hidden.turns = 1;
    hidden.disableAttacks = ActionPatternMask::All;
    for (const Ref<PlayerElement>& hero : {quib, guest})
        hidden.AddBuff(*hero);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    // The buffs last one turn. The heroes must be joined again without another call of
    // ChooseAndMarkAttacks from here.
    EndTurn();
    RunFrames(3);
    EXPECT_TRUE(quib->IsVisible());
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
}

}  // namespace
}  // namespace quib
