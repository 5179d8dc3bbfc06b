#include "spare/log/LogConsumers.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

class LogConsumersTest : public EngineTest {};

TEST_F(LogConsumersTest, OneOfThemWritesToTheEnginesLog) {
    auto* output = Logging::GetConsumer<Logging::OutputToEngineLog>();
    ASSERT_TRUE(output);
    output->ConsumeEvent({.message = "gone", .level = Logging::Level::Error});
    output->ConsumeEvent({.message = "here", .level = Logging::Level::Info});
    output->ConsumeEvent({.message = "twice", .level = Logging::Level::Error, .tostring = "Debug.Log"});
    EXPECT_EQ(TakeErrors(), "[Error] gone\n");

    Logging::OutputToEngineLog second;
    Logging::RegisterConsumer(second);
    Logging::RegisterConsumer(second);
    EXPECT_EQ(Logging::Consumers().size(), 2);
    Logging::RemoveConsumer(second);
    EXPECT_EQ(Logging::Consumers().size(), 1);
}

TEST_F(LogConsumersTest, TrimsStackTraces) {
    EXPECT_EQ(Logging::SkipFrames("a\nb\nc", 2), "c");
    EXPECT_EQ(Logging::SkipFrames("a\nb\nc", 0), "a\nb\nc");
    EXPECT_EQ(Logging::SkipFrames("a\nb\nc", 3), "(could not trim 3 frames, trace is too short)\na\nb\nc");
}

}  // namespace
}  // namespace quib
