#include "core/events/Invoke.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

struct Hearer : Tracked {
    void Hear(int news) { heard += news; }
    void Throw(int) { throw std::runtime_error("unheard-of"); }
    int Answer(int question) {
        heard += question;
        return question * 2;
    }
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

TEST_F(InvokeTest, AsksEachListenerWhenTheLoopGetsToIt) {
    Hearer first, second, late;
    ListenerList<int, int> event;
    event.Subscribe(&first, &Hearer::Answer);
    event.Subscribe(&second, &Hearer::Answer);
    const auto answers = InvokeAndCollect(event, 3);
    EXPECT_EQ(first.heard, 0);
    for (int answer : answers) {
        EXPECT_EQ(answer, 6);
        EXPECT_EQ(second.heard, 0);
        event.Subscribe(&late, &Hearer::Answer);
        break;
    }
    int sum = 0;
    for (int answer : answers)
        sum += answer;
    EXPECT_EQ(sum, 18) << "asked again, with the new one";
    EXPECT_EQ(first.heard, 6);
}

}  // namespace
}  // namespace quib
