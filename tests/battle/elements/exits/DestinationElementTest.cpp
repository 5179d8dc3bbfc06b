/*
 * Plays how heroes leave a level: one reaches the exit, the other runs after him, and the level
 * ends once they have arrived. An exit is a chain of elements linked by DestinationSignal; the
 * last of them is opened by a trigger signal. Plan sets a hero's steps, and EndTurn plays them
 * together with what follows. Refuser answers the exits' questions with no and counts them, which
 * shows whether the player was asked at all.
 */
#include "battle/elements/exits/DestinationElement.h"

#include "battle/SkirmishTest.h"
#include "battle/elements/SignalLog.h"
#include "battle/elements/hazards/TrapElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/flow/HeroTest.h"
#include "engine/data/Describe.h"
#include "engine/frame/Rehearsal.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

/// The player says no. Simulations of the game must not ask him.
struct Refuser : Component, DialoguePlayer {
    Routine StartDialogueAndWait(DialogueReference, Skip, bool) override {
        ++asked;
        return {};
    }
    std::optional<bool> DialogReturnValue() const override {
        // In a simulation there is no answer yet, which is different from a no.
        return World::Current().IsRehearsal() ? std::nullopt : std::optional(false);
    }
    Multicast<std::string>& OnNodeComplete() override { return nodeComplete; }

    int asked = 0;
    Multicast<std::string> nodeComplete;

    BOOST_DESCRIBE_CLASS(Refuser, (Component), (), (), ())
};
REGISTER_COMPONENT(Refuser)

namespace {

class DestinationElementTest : public HeroTest {
protected:
    /// An exit for both heroes: an invisible anchor, and two linked places.
    void SetUp() override {
        // The base has to run first, because the exits below are placed on its grid.
        HeroTest::SetUp();
        for (const glm::ivec2 coords : {glm::ivec2(0, 0), glm::ivec2(4, 7), glm::ivec2(5, 7)}) {
            auto& one = Place<DestinationElement>(coords);
            one.requireAllPlayers = true;
            one.runToDestination = DestinationElement::AutomaticMode::WithOnePlayerReached;
            // Links each element to the one placed after it. In the end "exit" is the last one, at
            // (5, 7), which Open signals and the log listens to.
            if (exit) Signals::ConnectSignal<DestinationSignal>(*exit, one);
            exit = &one;
        }
        log = &Place<SignalLog>({0, 1});
        Signals::ConnectSignal<TriggerSignal>(*exit, *log);
        // The level starts when the exits are in place and linked.
        battle.StartLevel(*grid);
        RunFrames(2);
    }
    void Open() {
        TriggerSignal signal{{}, true};
        exit->Receive(signal);
    }

    Ref<DestinationElement> exit;  // the anchor
    Ref<SignalLog> log;
};

TEST_F(DestinationElementTest, TheOtherHeroFollowsToTheExit) {
    Plan(*guest, {{0, 1}, {-1, 0}});  // ends at (5, 7)
    EndTurn();
    EXPECT_EQ(log->heard, "") << "it isn't open";
    Open();
    // The guest already stands on the exit from the turn before, so opening it is enough to make
    // Quib run to the free place at (4, 7).
    EndTurn();
    EXPECT_EQ(guest->MainCell()->coords, glm::ivec2(5, 7));
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(4, 7));
    // The first entry alone is compared, so whatever the log hears later doesn't matter.
    EXPECT_EQ(log->heard.substr(0, 1), "+");
}

TEST_F(DestinationElementTest, NothingHurtsTheOneWhoFollows) {
    At({7, 4}).AddElement(Object::Create("Trap", &grid->Owner()).Add<TrapElement>([](TrapElement& trap) {
        trap.triggerPlayers = true;
        trap.damage = 20;
        // From (7, 4) the offsets -7 to -1 cover the cells (0, 4) to (6, 4). Quib has to get from
        // y = 2 to y = 7, so his way leads through this row.
        for (int x = -7; x < 0; ++x)
            trap.attackPattern.push_back({x, 0});
    }));
    const int before = quib->Hitpoints()->Hitpoints();
    Open();
    Plan(*guest, {{0, 1}, {-1, 0}});
    EndTurn();
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(4, 7));
    EXPECT_EQ(quib->Hitpoints()->Hitpoints(), before);
    // His hitpoints are switched on again after the run, so he can be hurt as before.
    EXPECT_TRUE(quib->Hitpoints()->IsEnabled()) << "only on the way";
}

struct Witness : Tracked {
    Routine LevelEnds() {
        isOver = true;
        return {};
    }
    bool isOver = false;
};

TEST_F(DestinationElementTest, WhateverEndsTheLevelWaitsUntilTheyHaveArrived) {
    Witness witness;
    battle.OnBeforeLevelEnd.Subscribe(&witness, &Witness::LevelEnds);
    Open();
    quib->moveSpeed = 4;
    Plan(*guest, {{0, 1}, {-1, 0}});
    battle.EndPlayerMovement();
    RunSeconds(1.5);
    // Quib has to be on his way when the level is ended, or the test would prove nothing. That is
    // why a failure stops it here.
    ASSERT_NE(quib->MainCell()->coords, glm::ivec2(2, 2)) << "he runs";
    battle.EndLevel();
    RunSeconds(0.5);
    // Half a second after EndLevel he is still running, so the subscribers to the end of the level
    // must not have been called.
    EXPECT_FALSE(witness.isOver);
    RunSeconds(3);
    EXPECT_TRUE(witness.isOver);
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(4, 7));
}

TEST_F(DestinationElementTest, BothHaveToBeThereAtTheSameTime) {
    // Without automatic running, both heroes have to walk to their places themselves.
    exit->runToDestination = DestinationElement::AutomaticMode::None;
    Open();
    Plan(*guest, {{0, 1}, {-1, 0}});
    EndTurn();
    // The guest leaves (5, 7) for (6, 7) while Quib walks from (2, 2) to (2, 5), then to (3, 7)
    // and (4, 7). Each has been on the exit by then, but not together, so the log stays empty
    // until the guest steps back.
    Plan(*guest, {{1, 0}});
    Plan(*quib, {{0, 1}, {0, 1}, {0, 1}});
    EndTurn();
    Plan(*quib, {{0, 1}, {0, 1}, {1, 0}});
    EndTurn();
    Plan(*quib, {{1, 0}});  // ends at (4, 7)
    EndTurn();
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(4, 7));
    EXPECT_EQ(log->heard, "");
    Plan(*guest, {{-1, 0}});
    EndTurn();
    EXPECT_EQ(log->heard.substr(0, 1), "+");
}

/// Quib is locked in, and the guest goes to the exit.
class LockedInTest : public DestinationElementTest {
protected:
    void SetUp() override {
        DestinationElementTest::SetUp();
        // These are the four neighbours of Quib's cell (2, 2). The last one, at (2, 3), is kept in
        // "obstacle" so that a test can free him.
        for (const glm::ivec2 coords :
             {glm::ivec2(1, 2), glm::ivec2(3, 2), glm::ivec2(2, 1), glm::ivec2(2, 3)})
            obstacle = &Place<CellElement>(coords);
        Open();
        exit->otherPlayerBlocked = {&project, "blocked"};
        // The steps are planned but not played: the tests end the turn themselves and can check or
        // change things before.
        Plan(*guest, {{0, 1}, {-1, 0}});
    }

    DialogueProject project;
    const Refuser& player = Make<Refuser>("Player");
    Ref<CellElement> obstacle;
};

TEST_F(LockedInTest, AHeroWhoIsLockedInKeepsTheOtherFromLeaving) {
    EXPECT_EQ(exit->BlockedHero(), nullptr) << "neither of them is there";
    EndTurn();
    EXPECT_EQ(log->heard, "");
    EXPECT_EQ(player.asked, 1) << "he is told why";
    EXPECT_EQ(exit->BlockedHero(), quib.Get()) << "the camera can show him";
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 2));
}

TEST_F(LockedInTest, AHeroFreedInTheSameTurnFollowsAtOnce) {
    // The obstacle goes after the movement and before the turn is over. Whether Quib is locked in
    // has to be decided after that, or the player would be asked.
    battle.EndPlayerMovement();
    obstacle->MainCell()->RemoveElement(*obstacle);
    EndTurn();
    EXPECT_EQ(player.asked, 0);
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(4, 7));
}

class ChestTest : public SkirmishTest {
protected:
    /// Opens exits for both heroes or for one, in a level with a chest.
    void PlayForChest(bool needsBoth) {
        Play({"Q..........c", "..........V."});
        // Without saved progress, the item in the chest counts as not yet collected, so there is
        // something to ask about.
        SaveKeeper::Current().Reset();
        for (const glm::ivec2 coords : {glm::ivec2(2, 0), glm::ivec2(3, 0), glm::ivec2(4, 0)}) {
            auto& one = Object::Create("exit", &grid->Owner()).Add<DestinationElement>();
            one.requireAllPlayers = needsBoth;
            one.runToDestination = DestinationElement::AutomaticMode::WithNoEnemiesLeft;
            one.noEnemiesLeft = {&project, "chest"};
            // The exits are linked in a row, and "exit" ends as the one at (4, 0).
            At(coords).AddElement(one);
            if (exit) Signals::ConnectSignal<DestinationSignal>(*exit, one);
            exit = &one;
        }
        chest = &Object::Create("chest", &grid->Owner()).Add<ChestElement>();
        At({8, 0}).AddElement(*chest);
        tune.identifier = "ost_01";
        level.blueprint.path = "level.json";
        level.chestItem = &tune;
        battle.StartLevel(level);
        RunToDecision();
        TriggerSignal open{{}, true};
        // The exit is opened once the level has started and waits for the player, so it takes part
        // from the first turn on.
        exit->Receive(open);
    }
    void KillMonsters() {
        // Goes through a copy, because deaths change the battle's own list. A Ref in the copy can
        // become empty when an earlier death takes its element along, hence the check.
        for (const Ref<CellElement>& element : ToPooledList(battle.AllElements()))
            if (element && element->Is(ElementKind::Enemy)) element->ReceiveAttack({.damage = 1000});
    }

    DialogueProject project;
    UnlockableItem tune;
    BattleLevel level;
    Ref<DestinationElement> exit;
    Ref<ChestElement> chest;
    Refuser& player = Make<Refuser>("Player");
};

TEST_F(ChestTest, ThePlayerIsNotAskedAboutAChestOpenedWithTheLastBlows) {
    PlayForChest(true);
    battle.EndPlayerMovement();
    KillMonsters();
    // The chest is opened in the same turn in which the last monsters die, so nothing is left
    // behind when the exit looks for a reason to ask.
    chest->ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer()});
    RunToDecision();
    EXPECT_EQ(player.asked, 0);
    EXPECT_EQ(battle.QuibPlayer()->MainCell()->coords, glm::ivec2(3, 0)) << "they go";
}

/// The player waits, until he presses the button or a hero walks to the exit after all.
class ClosedChestTest : public ChestTest, public testing::WithParamInterface<std::tuple<bool, bool>> {};

TEST_P(ClosedChestTest, ThePlayerIsAskedOnceNoMonsterIsLeftAndMayWaitForIt) {
    const auto [needsBoth, presses] = GetParam();
    PlayForChest(needsBoth);
    PlayerElement& quib = *battle.QuibPlayer();
    PlayerElement& guest = *battle.ZendriPlayer();
    const glm::ivec2 place = guest.MainCell()->coords;
    EndTurn();
    EXPECT_EQ(player.asked, 0) << "a monster is left";
    KillMonsters();
    // Plays the next turn as a simulation and reports the cell where the guest ends. Refuser gives
    // no answer there, and the guest must stay in his place. The real turn is still to come
    // afterwards.
    Rehearsal foreseen([&](const std::string&) {
        EndTurn();
        return guest.MainCell()->Text();
    });
    foreseen.Ask("");
    EXPECT_EQ(foreseen.Answer(), At(place).Text()) << "what the monsters will do if he waits is foreseen";
    EndTurn();
    // The second turn shows that the question isn't repeated: the count stays at one.
    EndTurn();
    EXPECT_EQ(player.asked, 1);
    EXPECT_EQ(guest.MainCell()->coords, place);
    EXPECT_FALSE(battle.IsLevelEnding());
    EXPECT_TRUE(battle.levelEnder.HasEnder()) << "the player may change his mind";
    // After the no there are two ways to leave: end the level by the button, or put Quib on the
    // exit at (4, 0) and end the turn. In both cases the guest has to follow.
    if (presses) {
        battle.levelEnder.TriggerLevelEnd();
        RunToDecision();
    } else {
        At({4, 0}).AddElement(quib);
        EndTurn();
    }
    EXPECT_NE(guest.MainCell()->coords, place) << "he has run to the exit, too";
}

// Runs all four combinations of an exit for one or both heroes, and of pressing the button or
// walking.
INSTANTIATE_TEST_SUITE_P(Exits, ClosedChestTest, testing::Combine(testing::Bool(), testing::Bool()));

}  // namespace
}  // namespace quib
