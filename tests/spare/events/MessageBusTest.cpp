/*
 * Checks a bus that hands messages to listeners by the message's class. A message sends itself:
 * its Send passes it first to the listeners of the base class, then to those of its own. Listeners
 * are member functions, tapped and untapped as a pair of object and method, with the class fixed
 * in code or chosen at run time.
 */
#include "spare/events/MessageBus.h"

#include "engine/EngineTest.h"
#include "spare/events/FEventHandler.h"

namespace quib {
namespace {

struct Rang : Message {
    explicit Rang(int times) : times(times) {}
    void Send(MessageBus& bus) const override {
        Message::Send(bus);
        // Here the static type is Rang, which picks the listeners for Rang; the base call reaches
        // those for Message.
        bus.Send(*this);
    }
    int times;
};

struct TestListener : Tracked {
    explicit TestListener(MessageBus& bus) : bus(bus) {}
    void HearAny(const Message& message) { heard += message.Name() + " "; }
    void HearRinging(const Rang& rang) { heard += std::to_string(rang.times) + " "; }
    void HearOnce(const Rang&) {
        // Removes itself while the bus is calling it, then throws, which must not keep the next
        // listener from hearing.
        bus.Untap<Rang>(this, &TestListener::HearOnce);
        heard += "once ";
        throw std::runtime_error("too loud");
    }
    std::string Take() { return std::exchange(heard, ""); }
    MessageBus& bus;
    std::string heard;
};

class MessageBusTest : public EngineTest {
protected:
    MessageBus bus;
    TestListener listener{bus};
};

TEST_F(MessageBusTest, TellsThoseFirstWhoHearAll) {
    Rang(1).Send(bus);
    bus.Tap<Rang>(&listener, &TestListener::HearRinging);
    bus.Tap<Message>(&listener, &TestListener::HearAny);
    Rang(2).Send(bus);
    // HearAny was tapped second and still hears first.
    EXPECT_EQ(listener.Take(), "Rang 2 ");
    const Message& message = Rang(3);
    // Known only as a Message, it reaches the listeners of its real class, and those of Message
    // are left out.
    bus.SendDynamic(message);
    EXPECT_EQ(listener.Take(), "3 ");
    bus.UntapInstance(listener);
    Rang(4).Send(bus);
    EXPECT_EQ(listener.Take(), "");
}

TEST_F(MessageBusTest, AnEventCanSayWhoFiresIt) {
    struct Hearer : Tracked {
        void Hear(Tracked* sender, int times) { heard = sender ? times : -1; }
        int heard = 0;
    } hearer;
    FEventHandler<int> event;
    event.Subscribe(&hearer, &Hearer::Hear);
    event.Fire(&listener, 3);
    EXPECT_EQ(hearer.heard, 3);
}

TEST_F(MessageBusTest, TheClassCanBeChosenAtRuntime) {
    const std::type_index type = typeid(ExampleMessage);
    bus.Tap(type, &listener, &TestListener::HearAny);
    ExampleMessage().Send(bus);
    // A Rang goes unheard, since only ExampleMessage was tapped.
    Rang(1).Send(bus);
    EXPECT_EQ(listener.Take(), "ExampleMessage ");
    bus.Untap(type, &listener, &TestListener::HearAny);
    ExampleMessage().Send(bus);
    EXPECT_EQ(listener.Take(), "");
}

TEST_F(MessageBusTest, ChangesAndFailuresDisturbNobody) {
    bus.Tap<Rang>(&listener, &TestListener::HearOnce);
    bus.Tap<Rang>(&listener, &TestListener::HearRinging, [](const Rang& rang) { return rang.times > 1; });
    Rang(2).Send(bus);
    EXPECT_EQ(listener.Take(), "once 2 ");
    EXPECT_EQ(TakeErrors(), "Rang: too loud\n");
    // The filter drops this one, and HearOnce has already gone, so only the 3 below is heard.
    Rang(1).Send(bus);
    Rang(3).Send(bus);
    EXPECT_EQ(listener.Take(), "3 ");
    // The filter need not be named again to remove the listener.
    bus.Untap<Rang>(&listener, &TestListener::HearRinging);
    Rang(3).Send(bus);
    EXPECT_EQ(listener.Take(), "");
}

}  // namespace
}  // namespace quib
