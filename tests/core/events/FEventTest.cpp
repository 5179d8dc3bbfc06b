#include "core/events/FEvent.h"

#include <functional>
#include <string>

#include "engine/EngineTest.h"

namespace quib {
namespace {

/// Logs its name when it hears the event, and can then run code.
struct Hearer : Tracked {
    Hearer(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}
    void Hear(int news) {
        heard += name + std::to_string(news) + " ";
        if (then) then(news);
    }
    std::string name;
    std::string& heard;
    std::function<void(int)> then;
};

class FEventTest : public testing::Test {
protected:
    void Add(Hearer& hearer) { event.Subscribe(&hearer, &Hearer::Hear); }
    void Remove(Hearer& hearer) { event.Unsubscribe(&hearer, &Hearer::Hear); }
    std::string Fire(int news) {
        heard = "";
        event.Fire(news);
        return heard;
    }

    std::string heard;
    Hearer a{"a", heard}, b{"b", heard}, c{"c", heard};
    FEvent<int> event;
};

TEST_F(FEventTest, IsASetInTheOrderOfComing) {
    EXPECT_EQ(Fire(0), "");
    for (Hearer* hearer : {&b, &a, &b, &c})
        Add(*hearer);
    event.Subscribe(static_cast<Hearer*>(nullptr), &Hearer::Hear);
    EXPECT_EQ(Fire(1), "b1 a1 c1 ");
    Remove(b);
    Remove(b);
    EXPECT_EQ(Fire(2), "a2 c2 ");
    event.Clear();
    EXPECT_FALSE(event.HasListeners());
}

TEST_F(FEventTest, ChangesWaitForTheEndOfTheOutermostFiring) {
    Add(a);
    Add(b);
    a.then = [&](int news) {
        if (news == 1) {
            Add(c);
            Remove(b);
            event.Fire(2);
        }
    };
    EXPECT_EQ(Fire(1), "a1 a2 b2 b1 ");
    EXPECT_EQ(Fire(3), "a3 c3 ");
}

TEST_F(FEventTest, ListenersRemovedDuringAFiringStayRemoved) {
    Add(a);
    Add(b);
    a.then = [&](int) {
        Add(c);
        Remove(c);
        Remove(b);
        Add(b);
        a.then = nullptr;
    };
    EXPECT_EQ(Fire(1), "a1 b1 ");
    EXPECT_EQ(Fire(2), "a2 ");
}

TEST_F(FEventTest, AnExceptionEndsTheFiringButNotTheEvent) {
    Add(a);
    Add(b);
    a.then = [&](int) {
        Add(c);
        event.Clear();
    };
    try {
        Fire(1);
        ADD_FAILURE() << "clearing in mid-firing should throw";
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "Cannot call FEvent.Clear while firing the event.");
    }
    EXPECT_EQ(heard, "a1 ");
    a.then = nullptr;
    Remove(a);
    EXPECT_EQ(Fire(2), "b2 c2 ");
}

TEST_F(FEventTest, TheDeadHearNothing) {
    auto dying = std::make_unique<Hearer>("x", heard);
    Add(*dying);
    Add(a);
    dying.reset();
    EXPECT_EQ(Fire(1), "a1 ");
}

class Lamp : public Component {
public:
    static inline FEvent<int>* phases = nullptr;
    int heard = 0;

protected:
    void OnEnabled() override { WhileEnabled(*phases, &Lamp::PhaseChanged); }

private:
    void PhaseChanged(int phase) { heard += phase; }
    BOOST_DESCRIBE_CLASS(Lamp, (Component), (), (), ())
};
REGISTER_COMPONENT(Lamp)

class FEventComponentTest : public EngineTest {};

TEST_F(FEventComponentTest, ComponentsListenWhileTheyAreEnabled) {
    FEvent<int> phases;
    Lamp::phases = &phases;
    Lamp& lamp = Make<Lamp>();
    phases.Fire(1);
    lamp.SetEnabled(false);
    EXPECT_FALSE(phases.HasListeners());
    phases.Fire(2);
    lamp.SetEnabled(true);
    phases.Fire(4);
    EXPECT_EQ(lamp.heard, 5);
}

}  // namespace
}  // namespace quib
