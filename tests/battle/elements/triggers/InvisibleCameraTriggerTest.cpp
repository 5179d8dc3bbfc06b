/*
 * Checks that signals sent through a camera trigger wait for its look and are then passed on
 * together. The trigger stands between the test and a log, which writes "x" for a death and "+"
 * for a trigger that is on, so the text shows what has come through and in which order.
 */
#include "battle/elements/triggers/InvisibleCameraTrigger.h"

#include "battle/elements/SignalLog.h"
#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

class InvisibleCameraTriggerTest : public HeroTest {
protected:
    void SetUp() override {
        HeroTest::SetUp();
        look = &Place<InvisibleCameraTrigger>({1, 1});
        log = &Place<SignalLog>({1, 2});
        Signals::ConnectSignal<TriggerSignal>(*look, *log);
        Signals::ConnectSignal<DeathSignal>(*look, *log);
    }
    void Die() {
        DeathSignal death{{.sender = guest}};
        look->Receive(death);
    }
    Ref<InvisibleCameraTrigger> look;
    Ref<SignalLog> log;
};

TEST_F(InvisibleCameraTriggerTest, SimultaneousSignalsShareOneLook) {
    battle.SetCurrentPhase(Phase::Enemies);  // the queue has to be run by hand, as below
    Die();
    Die();
    RunSeconds(3);
    EXPECT_EQ(log->heard, "") << "it waits for its time in the turn";

    TriggerSignal urgent{{.sender = guest}, true};
    urgent.canWaitOnCoroutines = true;
    look->Receive(urgent);
    // The look takes between 0.6 and 0.8 seconds, and nothing may come through before it ends.
    RunSeconds(0.6);
    EXPECT_EQ(log->heard, "");
    RunSeconds(0.2);
    EXPECT_EQ(log->heard, "xx+") << "somebody waits for the last one, so all go on now";
    // The queue must be empty by now, or the deaths would be heard again here.
    battle.PhasePlayerPlanification();
    RunSeconds(2);
    EXPECT_EQ(log->heard, "xx+");
}

TEST_F(InvisibleCameraTriggerTest, CanBeLimitedToOneLook) {
    look->triggerOnce = true;
    Die();
    RunSeconds(0.8);
    EXPECT_EQ(log->heard, "x");
    Die();
    EXPECT_EQ(log->heard, "xx") << "at once";
}

}  // namespace
}  // namespace quib
