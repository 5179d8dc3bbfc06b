/*
 * Keeps the list of log consumers, writes log events to the engine's log and trims stack traces.
 * The list is created on first use, already holding the built-in output, so it can be used during
 * static initialization too. It stores plain pointers and owns nothing: a consumer has to be
 * removed before it is destroyed.
 */
#include "spare/log/LogConsumers.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/events/Multicast.h"
#include "engine/log/StackTrace.h"

namespace quib {

void Logging::OutputToEngineLog::ConsumeEvent(const LogEvent& event) {
    if (std::ranges::find(ignoreToString, event.tostring) == ignoreToString.end()) Output(event);
}

void Logging::OutputToEngineLog::Output(const LogEvent& event) {
    static constexpr const char* names[] = {"Debug", "Info", "Warn", "Error", "Fatal"};
    // The engine's log gets fewer levels: Debug becomes Info and Fatal becomes Error. The exact
    // level survives in the brackets of the message.
    const auto level = event.level >= Level::Error  ? engine::LogLevel::Error
                       : event.level == Level::Warn ? engine::LogLevel::Warning
                                                    : engine::LogLevel::Info;
    Log(level, "[{0}] {1}", {names[int(event.level)], event.message});
}

static std::vector<Logging::ILogConsumer*>& AllConsumers() {
    static Logging::OutputToEngineLog output;
    static std::vector<Logging::ILogConsumer*> consumers = {&output};
    return consumers;
}

void Logging::RegisterConsumer(ILogConsumer& consumer) {
    // Prevents duplicates. A consumer that is registered again moves to the end of the list.
    RemoveConsumer(consumer);
    AllConsumers().push_back(&consumer);
}

void Logging::RemoveConsumer(ILogConsumer& consumer) {
    std::erase(AllConsumers(), &consumer);
}

const std::vector<Logging::ILogConsumer*>& Logging::Consumers() {
    return AllConsumers();
}

namespace {
struct Capture : Tracked {
    void Hear(LogLevel level, std::string_view text) {
        if (level == LogLevel::Exception) Logging::Error(text);
    }
};
}  // namespace

void Logging::CaptureEngineLog::InterceptDebugLog(bool isIntercepted) {
    static Capture capture;
    // Unsubscribing first means that switching this on twice doesn't forward each exception twice.
    OnLogged().Unsubscribe(&capture, &Capture::Hear);
    if (isIntercepted) OnLogged().Subscribe(&capture, &Capture::Hear);
}

std::string Logging::EngineStackTrace::SkipFrames(std::string_view trace, int skipFrames) {
    size_t start = 0;
    for (int i = 0; i < skipFrames; ++i) {
        // Starting at 1 or later makes a line break at the very beginning part of the first frame:
        // skipping one frame of "\nA\nB" leaves "B".
        const size_t end = trace.find('\n', std::max<size_t>(start, 1));
        // A frame counts as skippable only if a line break follows it. Otherwise the trace is kept
        // whole, below a note.
        if (end == std::string_view::npos)
            return fmt::format("(could not trim {0} frames, trace is too short)\n{1}", skipFrames, trace);
        start = end + 1;
    }
    return std::string(trace.substr(start));
}

std::string Logging::EngineStackTrace::Extract(int skipFrames) {
    return SkipFrames(StackTrace(), skipFrames);
}

std::string Logging::EngineStackTrace::Extract(const std::exception& exception, int skipFrames) {
    return SkipFrames(exception.what(), skipFrames);
}

}  // namespace quib
