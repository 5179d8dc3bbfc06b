#include "battle/flow/heroes/HeroPair.h"

#include <map>

#include "battle/flow/HeroTest.h"
#include "battle/flow/heroes/PlannedTurn.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {
namespace {

using Type = ActionPatternType;

/// Quib stands at (2, 2) and looks up.
TEST_F(HeroTest, HowTheyStandDecidesHowTheyAttackTogether) {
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
        battle.heroes.initiativePlayer = quib;
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        EXPECT_EQ(battle.heroes.PlayerCombination(), one.expected);
        EXPECT_EQ(battle.heroes.initiativePlayer, one.guestLeads ? guest : quib);
        const bool isTogether = one.expected != Type::Solo;
        EXPECT_EQ(guest->Direction(), isTogether ? glm::ivec2(0, 1) : glm::ivec2(1, 0));
        EXPECT_EQ(bool(quib->Attack()), !isTogether || !one.guestLeads);
        EXPECT_EQ(bool(guest->Attack()), !isTogether || one.guestLeads);

        At({7, 7}).AddElement(*guest);
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
        EXPECT_EQ(guest->Direction(), glm::ivec2(1, 0)) << "he looks again where he looked before";
    }
}

TEST_F(HeroTest, WhoTakesBackATurnIsAsBefore) {
    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    for (const Ref<PlayerElement>& hero : {quib, guest}) {
        hero->gamepad.OnRotate({0, -1});
        hero->gamepad.OnRotateEnd();
        battle.ResetPlayerMovement();
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
        for (const Ref<PlayerElement>& one : {quib, guest})
            EXPECT_EQ(one->Direction(), glm::ivec2(0, 1));
    }
}

TEST_F(HeroTest, WhoTakesAllBackFindsItAsItWasWhateverHeTried) {
    Random chance;
    const auto anyDirection = [&] { return GridTraversal::CardinalDirections[chance.Range(0, 4)]; };
    auto standing = [&] {
        const PlannedTurn now = PlannedTurn::Now();
        std::vector<int> numbers = {int(now.combination)};
        for (const Ref<PlayerElement>& hero : battle.heroes.All())
            numbers.insert(numbers.end(), {hero->Direction().x, hero->Direction().y});
        return numbers;
    };
    for (int turn = 0; turn < 300; ++turn) {
        SCOPED_TRACE(turn);
        At(glm::ivec2(2, 2) + anyDirection()).AddElement(*guest);
        for (const Ref<PlayerElement>& hero : {quib, guest})
            hero->SetDirection(anyDirection());
        EndTurn();
        RunFrames(1);
        const std::vector<int> before = standing();
        for (int presses = chance.Range(1, 8); presses > 0; --presses) {
            PlayerElement& hero = *battle.heroes.All()[chance.Range(0, 2)];
            battle.Commander()->SetSelected(&hero);
            chance.Range(0, 3) == 0 ? hero.gamepad.OnRotate(anyDirection())
                                    : hero.gamepad.OnMove(anyDirection());
            if (chance.Range(0, 2) == 0) hero.plan.Stop();
        }
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
        ASSERT_EQ(standing(), before);
    }
}

TEST_F(HeroTest, TheSelectedOneTakesBackFirstAndElseWhoPlannedLast) {
    for (const Ref<PlayerElement>& hero : {quib, guest}) {
        Plan(*hero, {{-1, 0}});
        battle.QueuePlayerAttack(*hero);
    }
    battle.Commander()->SetSelected(nullptr);
    EXPECT_EQ(battle.NextPlayerToReset(), guest.Get());
    battle.Commander()->SetSelected(quib.Get());
    EXPECT_EQ(battle.NextPlayerToReset(), quib.Get());
    battle.ResetPlayerMovement();
    EXPECT_EQ(battle.NextPlayerToReset(), guest.Get()) << "the selected one has nothing left";
}

TEST_F(HeroTest, ThePlayerCanForbidThemToAttackTogether) {
    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_EQ(battle.heroes.GetToggleComboAction(), ActionPatternMask::Solo);
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EXPECT_EQ(battle.heroes.GetToggleComboAction(), ActionPatternMask::ComboAssist);
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
}

TEST_F(HeroTest, TheyStayApartIfTogetherTheyWouldHitNobodyButAloneSomebody) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = true;
    patterns[int(Type::ComboAssist)].cells = {{.position = {0, 2}, .effect = &hit}};
    auto& monster = Place<MovingElement>({2, 3});
    monster.blocking = Blocking::Target;
    At({4, 2}).AddElement(*guest);
    Plan(*guest, {{-1, 0}});
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EXPECT_TRUE(quib->IsReadyToAttack());
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist) << "the player wants it so";
    battle.ResetPlayerMovement();

    monster.Owner().Destroy();
    RunFrames(1);
    Plan(*guest, {{-1, 0}});
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist) << "alone they would hit nobody, either";
}

TEST_F(HeroTest, WhoIsLedToTheOtherOneKeepsHisOwnBlowIfTogetherTheyWouldHitNobody) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = true;
    auto& monster = Place<MovingElement>({3, 1});
    monster.blocking = Blocking::Target;
    At({3, 4}).AddElement(*guest);
    patterns[int(Type::ComboAssist)].cells = {{.position = {0, 5}, .effect = &hit}};
    Plan(*guest, {{0, -1}, {0, -1}});
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EXPECT_TRUE(guest->IsReadyToAttack());

    auto& farMonster = Place<MovingElement>({2, 7});
    farMonster.blocking = Blocking::Target;
    for (const Ref<PlayerElement>& hero : {quib, guest}) {
        hero->gamepad.OnRotate({0, 1});
        hero->gamepad.OnRotateEnd();
    }
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist) << "they have turned to somebody";
}

struct Someone : MovingElement {
    ElementKind Kinds() const override { return kind; }

    ElementKind kind = ElementKind::Enemy;

    BOOST_DESCRIBE_CLASS(Someone, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(Someone)

/// He is led beside Quib. Together they would hit the monster before Quib, and alone he hits who is before
/// him.
TEST_F(HeroTest, WhoIsLedToTheOtherOneKeepsHisBlowAtWhatMattersMost) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = true;
    patterns[int(Type::ComboAssist)].cells = {{.position = {0, 1}, .effect = &hit}};
    Place<MovingElement>({2, 3}).blocking = Blocking::Target;
    auto& other = Place<Someone>({3, 3});
    other.blocking = Blocking::Target;
    const struct {
        ElementKind kind;
        Type expected;
    } cases[] = {{ElementKind::Enemy, Type::ComboAssist},
                 {ElementKind::Spawner, Type::Solo},
                 {ElementKind::Statue, Type::Solo},
                 {ElementKind::Boss, Type::Solo}};
    for (const auto& one : cases) {
        SCOPED_TRACE(int(one.kind));
        other.kind = one.kind;
        At({3, 1}).AddElement(*guest);
        guest->SetDirection({1, 0});
        Plan(*guest, {{0, 1}});
        EXPECT_EQ(battle.heroes.PlayerCombination(), one.expected);
        battle.ResetPlayerMovement();
    }
}

/// Beside each other they hide, as if nobody were there.
TEST_F(HeroTest, TheyHideTogetherUntilOneIsTurnedToSomebody) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = true;
    patterns[int(Type::ComboAssist)].requireTarget = false;
    patterns[int(Type::ComboAssist)].cells = {};
    Place<MovingElement>({2, 3}).blocking = Blocking::Target;
    At({3, 2}).AddElement(*guest);
    quib->SetDirection({0, 1});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
    const std::pair<glm::ivec2, Type> turns[] = {
        {{0, -1}, Type::ComboAssist}, {{0, 1}, Type::Solo}, {{0, -1}, Type::ComboAssist}};
    for (const auto& [direction, expected] : turns) {
        quib->gamepad.OnRotate(direction);
        quib->gamepad.OnRotateEnd();
        EXPECT_EQ(battle.heroes.PlayerCombination(), expected);
    }
}

TEST_F(HeroTest, WhoIsTurnedToWhereTheOtherOneHasTurnedHimAlreadyStaysSoAlone) {
    At({3, 2}).AddElement(*guest);
    guest->SetDirection({1, 0});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    guest->gamepad.OnRotate({0, 1});
    guest->gamepad.OnRotateEnd();
    battle.heroes.ToggleCombo();
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(0, 1));
}

TEST_F(HeroTest, WhoIsOnlyTouchedDoesNotGiveUpHisBlow) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = true;
    for (glm::ivec2 coords : {glm::ivec2(2, 3), {4, 2}})  // before Quib, and before the guest
        Place<MovingElement>(coords).blocking = Blocking::Target;
    At({3, 2}).AddElement(*guest);
    guest->SetDirection({1, 0});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    for (const Ref<PlayerElement>& hero : {guest, quib}) {
        battle.Commander()->SetSelected(hero.Get());
        EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
        EXPECT_EQ(guest->Direction(), glm::ivec2(1, 0));
    }
}

TEST_F(HeroTest, WhereBothWouldHitSomebodyIsSeenThroughOthers) {
    Object& mark = Object::Create("Mark");
    Object::Create("Through others", &mark);
    grid->markTemplates.attackMarks = {{.mark = &mark}};
    for (Ref<Object>* place : {&grid->markTemplates.comboAssistMark, &grid->markTemplates.comboAttackMark,
                               &grid->markTemplates.comboFrontAttackMark})
        *place = &mark;
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = pattern.anchorOnLeftPlayer = true;
    patterns[int(Type::ComboAssist)].cells.push_back({.position = {1, 1}, .effect = &hit});
    for (glm::ivec2 coords : {glm::ivec2(3, 3), {2, 4}})
        Place<MovingElement>(coords).blocking = Blocking::Target;
    battle.heroes.ChooseAndMarkAttacks(nullptr);

    std::map<std::pair<int, int>, bool> shown;
    for (const Ref<CellMark>& one : quib->marks.EnumerateMarks(MarkTag::Combo))
        shown[{one->cell->coords.x, one->cell->coords.y}] = one->root->Find("Through others")->IsActive();
    const std::map<std::pair<int, int>, bool> expected = {
        {{3, 2}, true}, {{1, 2}, false}, {{2, 3}, true}, {{2, 1}, false}};
    EXPECT_EQ(shown, expected);
}

TEST_F(HeroTest, AnAttackIsMissingForAsLongAsSomebodyForbidsIt) {
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_TRUE(quib->Attack());
    quib->DisableAttacks(*grid, ActionPatternMask::Solo);
    quib->DisableAttacks(battle, ActionPatternMask::All);
    quib->DisableAttacks(battle, ActionPatternMask::None);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_FALSE(quib->Attack()) << "somebody else has still his say";
    quib->DisableAttacks(*grid, ActionPatternMask::None);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_TRUE(quib->Attack());
}

TEST_F(HeroTest, WhoIsSeenAgainIsShownAtOnceWhatTheyCanDoTogether) {
    At({3, 2}).AddElement(*guest);
    InvisibilityBuffConfig hidden;
    hidden.turns = 1;
    hidden.disableAttacks = ActionPatternMask::All;
    for (const Ref<PlayerElement>& hero : {quib, guest})
        hidden.AddBuff(*hero);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::Solo);
    EndTurn();
    RunFrames(3);
    EXPECT_TRUE(quib->IsVisible());
    EXPECT_EQ(battle.heroes.PlayerCombination(), Type::ComboAssist);
}

}  // namespace
}  // namespace quib
