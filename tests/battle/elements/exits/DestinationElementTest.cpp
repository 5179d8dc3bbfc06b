#include "battle/elements/exits/DestinationElement.h"

#include "battle/elements/SignalLog.h"
#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

class DestinationElementTest : public HeroTest {
protected:
    /// An exit for two: an anchor that nobody sees, and two places that lead to each other.
    void SetUp() override {
        HeroTest::SetUp();
        for (const glm::ivec2 coords : {glm::ivec2(0, 0), glm::ivec2(4, 7), glm::ivec2(5, 7)}) {
            auto& one = Place<DestinationElement>(coords);
            one.requireAllPlayers = true;
            one.runToDestination = DestinationElement::AutomaticMode::WithOnePlayerReached;
            if (exit) Signals::ConnectSignal<DestinationSignal>(*exit, one);
            exit = &one;
        }
        log = &Place<SignalLog>({0, 1});
        Signals::ConnectSignal<TriggerSignal>(*exit, *log);
        battle.StartLevel(*grid);
        RunFrames(2);
    }
    void Open() {
        TriggerSignal signal{{}, true};
        exit->Receive(signal);
    }

    Ref<DestinationElement> exit;  // leads the others
    Ref<SignalLog> log;
};

TEST_F(DestinationElementTest, WhenOneIsThereTheOtherRunsAfterHim) {
    Plan(*guest, {{0, 1}, {-1, 0}});  // (5, 7)
    EndTurn();
    EXPECT_EQ(log->heard, "") << "it isn't open";
    Open();
    EndTurn();
    EXPECT_EQ(guest->MainCell()->coords, glm::ivec2(5, 7));
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(4, 7));
    EXPECT_EQ(log->heard.substr(0, 1), "+");
}

TEST_F(DestinationElementTest, NobodyLeavesWithoutAFriendWhoIsLockedIn) {
    for (const glm::ivec2 coords : {glm::ivec2(1, 2), glm::ivec2(3, 2), glm::ivec2(2, 1), glm::ivec2(2, 3)})
        Place<CellElement>(coords);
    Open();
    Plan(*guest, {{0, 1}, {-1, 0}});
    EndTurn();
    EXPECT_EQ(log->heard, "");
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 2));
}

}  // namespace
}  // namespace quib
