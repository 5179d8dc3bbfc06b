#include "core/events/Invoke.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

struct Hearer : Tracked {
    void Hear(int news) { heard += news; }
    void Throw(int) { throw std::runtime_error("unheard-of"); }
    int Answer(int question) { return question * 2; }
    int heard = 0;
};

class InvokeTest : public EngineTest {};

TEST_F(InvokeTest, AFaultyListenerStopsNobody) {
    Hearer hearer;
    Multicast<int> event;
    event.Subscribe(&hearer, &Hearer::Hear);
    event.Subscribe(&hearer, &Hearer::Throw);
    event.Subscribe(&hearer, &Hearer::Hear);
    InvokeWithCatch(event, 5);
    EXPECT_EQ(hearer.heard, 10);
    EXPECT_NE(TakeErrors().find("unheard-of"), std::string::npos);
}

TEST_F(InvokeTest, CollectsAllAnswers) {
    Hearer hearer;
    ListenerList<int, int> event;
    event.Subscribe(&hearer, &Hearer::Answer);
    event.Subscribe(&hearer, &Hearer::Answer);
    EXPECT_EQ(InvokeAndCollect(event, 3), (std::vector{6, 6}));
}

}  // namespace
}  // namespace quib
