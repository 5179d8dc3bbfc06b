/*
 * Checks which transitions a state machine accepts and which callbacks it runs then. One test has
 * small closures as callbacks, the other an object whose member functions serve as such. Both
 * gather words in one string and compare it at the end, so the order of calls counts as well as
 * their number.
 */
#include "spare/objects/StateMachine.h"

#include "engine/EngineTest.h"
#include "engine/physics/Body.h"
#include "engine/physics/ShapeColliders.h"

namespace quib {
namespace {

class StateMachineTest : public EngineTest {
protected:
    std::string TakeNews() { return std::exchange(news, ""); }
    std::function<void()> Say(std::string word) {
        return [=, this] { news += word + " "; };
    }
    std::string news;
};

TEST_F(StateMachineTest, GoesFromStateToState) {
    auto& machine = Make<StateMachine>();
    EXPECT_TRUE(machine.Transition({.Name = "a", .Exit = Say("out"), .Update = Say("frame")}));
    RunFrames(2);
    EXPECT_FALSE(machine.Transition({.Name = "a", .Enter = Say("again")}));
    // The first condition says no, so the second isn't asked: "asked " is missing from the news at
    // the end.
    EXPECT_FALSE(machine.Transition({.Name = "b",
                                     .CanEnter = {[&] { return false; },
                                                  [&] {
                                                      news += "asked ";
                                                      return true;
                                                  }}}));
    EXPECT_TRUE(machine.Transition({.Name = "b", .Enter = Say("in")}));
    RunFrames(1);
    EXPECT_EQ(TakeNews(), "frame frame out in ");
}

struct Trap {
    void Enter() { heard += "set "; }
    void TriggerEnter(Collider& other) { heard += other.Owner().Name() + " "; }
    void TriggerStay(Collider&) { heard += "still "; }
    void TriggerExit(Collider&) { heard += "gone "; }
    // With a parameter this doesn't pass for the callback of a frame, so "never " isn't heard
    // although frames go by.
    void Update(int) { heard += "never "; }
    std::string heard;
};

TEST_F(StateMachineTest, AStateCanBeAThingWithItsFunctions) {
    Object& place = Object::Create("trap");
    place.Add<CircleCollider>().isTrigger = true;
    auto& machine = place.Add<StateMachine>();
    Trap trap;
    // The state calls into this very object, as what it heard is read from trap itself.
    machine.Transition(StateMachine::ObjectToState("trap", trap));
    Object& mouse = Object::Create("mouse");
    mouse.Add<Body>();
    mouse.Add<CircleCollider>();
    RunFrames(2);
    mouse.transform.SetLocalPosition({5, 0, 0});
    RunFrames(1);
    EXPECT_EQ(trap.heard, "set mouse still still gone ");
}

}  // namespace
}  // namespace quib
