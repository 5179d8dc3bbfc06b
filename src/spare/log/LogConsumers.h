#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/log/Log.h"

/// A log with consumers that can be added and removed. The game itself uses the engine's log, with LogInfo
/// and so on. The logging calls here are stubs, for code shared with programs that have an implementation.
namespace quib::Logging {

enum class Level { Debug, Info, Warn, Error, Fatal };

struct LogEventStackFrame {
    std::string file;
    int line = 0;
    std::string declaringType;
    std::string method;
};

struct LogEvent {
    std::string message = {};
    Level level = Level::Debug;
    std::string instanceType = {};  // class of the object concerned
    std::string tostring = {};      // its text representation
    int hashCode = 0;
    float time = 0;
    std::string file = {};  // location of the call
    std::string member = {};
    int line = 0;
    std::vector<LogEventStackFrame> frames = {};

    bool HasFrames() const { return !frames.empty(); }
};

class ILogConsumer {
public:
    virtual ~ILogConsumer() = default;
    virtual bool ConsumerEnabled() const = 0;
    virtual Level LogLevel() const = 0;
    virtual bool CollectStackTrace() const = 0;
    virtual void ConsumeEvent(const LogEvent& event) = 0;
};

/// Writes to the engine's log, in the form "[Error] message".
class OutputToEngineLog : public ILogConsumer {
public:
    std::vector<std::string> ignoreToString = {"Debug.Log"};  // skips events of these

    bool ConsumerEnabled() const override { return true; }
    Level LogLevel() const override { return Level::Warn; }
    bool CollectStackTrace() const override { return true; }
    void ConsumeEvent(const LogEvent& event) override;

protected:
    virtual void Output(const LogEvent& event);
};

/// Each consumer is registered only once. An OutputToEngineLog is registered from the start.
void RegisterConsumer(ILogConsumer& consumer);
void RemoveConsumer(ILogConsumer& consumer);
const std::vector<ILogConsumer*>& Consumers();

template <class T>
T* GetConsumer() {
    for (ILogConsumer* consumer : Consumers())
        if (auto* found = dynamic_cast<T*>(consumer)) return found;
    return nullptr;
}
template <class T>
void RemoveConsumers() {
    while (T* consumer = GetConsumer<T>())
        RemoveConsumer(*consumer);
}

template <class... Arguments>
void Debug(const Arguments&...) {}
template <class... Arguments>
void Info(const Arguments&...) {}
template <class... Arguments>
void Warn(const Arguments&...) {}
template <class... Arguments>
void Error(const Arguments&...) {}
template <class... Arguments>
void Fatal(const Arguments&...) {}
template <class... Arguments>
void Custom(Level, const Arguments&...) {}

namespace CaptureEngineLog {
inline constexpr const char* ENGINE_LOGGER_NAME = "Debug.Log";
/// Forwards exceptions from the engine's log to this one.
void InterceptDebugLog(bool isIntercepted);
}  // namespace CaptureEngineLog

namespace EngineStackTrace {
/// Removes the first lines of a stack trace.
std::string SkipFrames(std::string_view trace, int skipFrames);
/// The current stack trace without its first frames.
std::string Extract(int skipFrames);
/// The same for an exception whose text is a stack trace.
std::string Extract(const std::exception& exception, int skipFrames);
}  // namespace EngineStackTrace

}  // namespace quib::Logging
