/*
 * Checks the log consumers: what reaches the engine's log, how consumers are registered, how stack
 * traces are cut and how the engine's log is listened to. Registration is shared by the whole
 * process, so the tests remove what they add.
 */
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
    // This event is an error too, yet it must not appear below, which its "Debug.Log" text sets
    // apart from the first one.
    output->ConsumeEvent({.message = "twice", .level = Logging::Level::Error, .tostring = "Debug.Log"});
    EXPECT_EQ(TakeErrors(), "[Error] gone\n");

    Logging::OutputToEngineLog second;
    Logging::RegisterConsumer(second);
    // Registering the same consumer twice must count once, so the size is 2 and a single removal
    // brings it back to 1.
    Logging::RegisterConsumer(second);
    EXPECT_EQ(Logging::Consumers().size(), 2);
    Logging::RemoveConsumer(second);
    EXPECT_EQ(Logging::Consumers().size(), 1);
}

TEST_F(LogConsumersTest, TrimsStackTraces) {
    EXPECT_EQ(Logging::EngineStackTrace::SkipFrames("a\nb\nc", 2), "c");
    EXPECT_EQ(Logging::EngineStackTrace::SkipFrames("a\nb\nc", 0), "a\nb\nc");
    // Skipping all three lines would leave nothing, so the full trace is kept behind a note.
    EXPECT_EQ(Logging::EngineStackTrace::SkipFrames("a\nb\nc", 3),
              "(could not trim 3 frames, trace is too short)\na\nb\nc");
    EXPECT_EQ(Logging::EngineStackTrace::Extract(std::runtime_error("a\nb\nc"), 1), "b\nc");
    EXPECT_NE(Logging::EngineStackTrace::Extract(0).find("at "), std::string::npos);
    EXPECT_TRUE(Logging::EngineStackTrace::Extract(9999).starts_with("(could not trim"));
}

TEST_F(LogConsumersTest, ListensToTheEnginesLogOnceUntilItIsToldNotTo) {
    const auto listeners = [] {
        int count = 0;
        for ([[maybe_unused]] const auto& listener : OnLogged().Listeners())
            ++count;
        return count;
    };
    // The baseline is measured, not assumed to be zero, because others may be listening already.
    const int before = listeners();
    Logging::CaptureEngineLog::InterceptDebugLog(true);
    Logging::CaptureEngineLog::InterceptDebugLog(true);
    EXPECT_EQ(listeners(), before + 1);
    Logging::CaptureEngineLog::InterceptDebugLog(false);
    EXPECT_EQ(listeners(), before);
}

}  // namespace
}  // namespace quib
