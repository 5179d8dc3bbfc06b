/*
 * Checks that the turn waits while others react to an invisible switch that Quib has crossed. The
 * Speaker takes a second to react and writes down Quib's cell at both ends of it, so its story
 * shows where he was held and whether the phase waited as well. Both kinds of switch are tried,
 * the instant one and the one that waits for the end of the phase.
 */
#include "battle/elements/switches/InvisibleSwitchElement.h"

#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

using InvisibleSwitchElementTest = HeroTest;

/// Needs a second to handle a signal, and notes where Quib stands at the start and end of it.
struct Speaker : DummyElement, ISignalRecipient<TriggerSignal> {
    // Signals marked as initial are passed over, so the story has only what a visitor set off. For
    // others the routine is handed to the signal, so that the sender can wait for it.
    void Receive(TriggerSignal& signal) override {
        if (!signal.initial) signal.WaitOnCoroutine(Start(Speak()));
    }
    Routine Speak() {
        Note();
        co_await Wait::ForSeconds(1);
        Note();
    }
    void Note() {
        const Battleground& battle = Battleground::Current();
        story += battle.QuibPlayer()->MainCell()->Text() +
                 (battle.CurrentPhase() == Phase::PlayerResolution ? " " : " too late ");
    }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;

    std::string story;

    BOOST_DESCRIBE_CLASS(Speaker, (DummyElement), (), (), ())
};
REGISTER_COMPONENT(Speaker)

TEST_F(InvisibleSwitchElementTest, VisitorsWaitForTheConsequences) {
    for (const bool isInstant : {false, true}) {
        SCOPED_TRACE(isInstant);
        // The first round leaves him elsewhere, so he is put back to the start of the path.
        At({2, 2}).AddElement(*quib);
        auto place = [&](glm::ivec2 coords) -> InvisibleSwitchElement& {
            auto& one = Object::Create("switch", &grid->Owner()).Add<InvisibleSwitchElement>([&](auto& one) {
                one.playerTriggered = one.triggerOnce = true;
                one.instantTrigger = isInstant;
                one.triggerAtEndOfPhase = one.waitResolution = !isInstant;
            });
            At(coords).AddElement(one);
            return one;
        };
        // Refs, because both switches are expected to be destroyed, the linked one without any
        // visitor.
        const Ref<InvisibleSwitchElement> trigger = &place({3, 2}), linked = &place({7, 0});
        Signals::ConnectSignal<TriggerSignal>(*trigger, *linked);
        Signals::ConnectSignal<TriggerSignal>(*linked, *trigger);
        auto& speaker = Place<Speaker>({0, 0});
        Signals::ConnectSignal<TriggerSignal>(*trigger, speaker);
        Plan(*quib, {{1, 0}, {1, 0}});
        EndTurn();
        // An instant switch holds him while he still belongs to (2, 2), before the switch's cell
        // at (3, 2). The other kind lets him finish his path to (4, 2) first. The same cell twice
        // means that he did not move during the second.
        EXPECT_EQ(speaker.story, isInstant ? At({2, 2}).Text() + " " + At({2, 2}).Text() + " "
                                           : At({4, 2}).Text() + " " + At({4, 2}).Text() + " ");
        EXPECT_FALSE(trigger || linked) << "they were for one time";
    }
}

}  // namespace
}  // namespace quib
