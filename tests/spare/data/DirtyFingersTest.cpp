/*
 * Checks access to a component's fields and methods by names given as text. A wrong name, a wrong
 * type or a method that throws is answered with false or an empty optional, so callers have to
 * look at the result. The test builds on itself: the count of bows carries over from step to step.
 */
#include "spare/data/DirtyFingers.h"

#include "engine/EngineTest.h"
#include "engine/ui/AuthoredCall.h"

namespace quib {
namespace {

class Puppet : public Component {
public:
    void Bow(int times) {
        if (times < 0) throw std::runtime_error("backwards");
        bows += times;
    }
    int BowsIn(float minutes) const { return int(float(bows) * minutes); }
    int HatSize() const { return hat.size; }
    void PutOn(int size) { hat.size = size; }
    struct Hat {
        int size = 0;
        BOOST_DESCRIBE_CLASS(Hat, (), (size), (), ())
    };
    int bows = 0;
    glm::vec2 place{1, 2};
    Hat hat;
    // bows is described as private, and GetValue still reaches it.
    BOOST_DESCRIBE_CLASS(Puppet, (Component), (place, hat), (), (bows))
};
REGISTER_COMPONENT(Puppet)
REGISTER_CALL(Puppet, Bow)
REGISTER_FUNCTION(Puppet, BowsIn)
REGISTER_FUNCTION(Puppet, HatSize)
REGISTER_FUNCTION(Puppet, PutOn)

class Doll : public Component {
public:
    int BowsIn(float) { return 0; }
    BOOST_DESCRIBE_CLASS(Doll, (Component), (), (), ())
};
REGISTER_COMPONENT(Doll)
REGISTER_FUNCTION(Doll, BowsIn)

class DirtyFingersTest : public EngineTest {};

TEST_F(DirtyFingersTest, FindFieldsAndCallsByTheirNames) {
    auto& puppet = Make<Puppet>();
    int bows = 1;
    EXPECT_TRUE(DirtyFingers::CallMethod(puppet, "Bow", "3"));
    EXPECT_TRUE(DirtyFingers::GetValue(puppet, "bows", bows));
    EXPECT_EQ(bows, 3);
    EXPECT_TRUE(DirtyFingers::SetValue(puppet, "place", glm::vec2(5)));
    EXPECT_EQ(puppet.place, glm::vec2(5));
    int size = 0;
    // A method with one argument can stand in for a field to set, and one that returns a value for
    // a field to get.
    EXPECT_TRUE(DirtyFingers::SetValue(puppet, "PutOn", 7));
    EXPECT_TRUE(DirtyFingers::GetValue(puppet, "HatSize", size));
    EXPECT_EQ(size, 7);

    EXPECT_FALSE(DirtyFingers::GetValue(puppet, "hat", bows)) << "that is inside it";
    // Types must match exactly, although a vec2 can be built from one float.
    EXPECT_FALSE(DirtyFingers::SetValue(puppet, "place", 1.0f));
    EXPECT_FALSE(DirtyFingers::CallMethod(puppet, "Bow", "-1"));
    EXPECT_FALSE(DirtyFingers::CallMethod(puppet, "Sing"));
    DirtyFingers::SendMessage(puppet.Owner(), "Bow", "1");
    // 3 + 1: the refused call with -1 changed nothing.
    EXPECT_EQ(puppet.bows, 4);
    DirtyFingers::SendMessage(puppet.Owner(), "Sing");
    DirtyFingers::SendMessage(puppet.Owner(), "Sing", "", true);
    // Two sends found no receiver but one is reported; the last argument decides.
    EXPECT_EQ(TakeErrors(), "SendMessage: object has no receiver for Sing\n");
    EXPECT_EQ(DirtyFingers::CallMethod<int>(puppet, "BowsIn", 2.0f), 8);
    // The int 2 is not converted to the float parameter.
    EXPECT_EQ(DirtyFingers::CallMethod<int>(puppet, "BowsIn", 2), std::nullopt);
    EXPECT_EQ(DirtyFingers::CallMethod<int>(Make<Doll>(), "BowsIn", 2.0f), 0);
    const auto bow = DirtyFingers::CreateDelegate(puppet, "Bow", "1");
    EXPECT_TRUE(bow());
    puppet.Owner().Destroy();
    // The delegate outlives its target and must notice that.
    RunFrames(1);
    EXPECT_FALSE(bow());
}

}  // namespace
}  // namespace quib
