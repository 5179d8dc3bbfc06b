#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/log/Log.h"

/// A log with consumers that come and go. The game writes to the engine's log, with LogInfo and its like. The
/// calls here that say something, or draw something, do nothing: they are for code that is shared with
/// programs in which they do.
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
    std::string instanceType = {};  // of the object it is about ...
    std::string tostring = {};      // ... and what that one calls itself
    int hashCode = 0;
    float time = 0;
    std::string file = {};  // where the call stands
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

/// Writes to the engine's log: "[Error] what it says".
class OutputToEngineLog : public ILogConsumer {
public:
    std::vector<std::string> ignoreToString = {"Debug.Log"};  // whose events it leaves out

    bool ConsumerEnabled() const override { return true; }
    Level LogLevel() const override { return Level::Warn; }
    bool CollectStackTrace() const override { return true; }
    void ConsumeEvent(const LogEvent& event) override;

protected:
    virtual void Output(const LogEvent& event);
};

/// Each is held once. There is an OutputToEngineLog from the beginning.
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

/// Takes the exceptions of the engine's log to this one.
void InterceptDebugLog(bool isIntercepted);

/// A stack trace without its first lines.
std::string SkipFrames(std::string_view trace, int skipFrames);
/// The calls that led here, without the first ones.
std::string Extract(int skipFrames);
/// The same for an exception that carries a trace as its text; others have none.
std::string Extract(const std::exception& exception, int skipFrames);

}  // namespace quib::Logging
