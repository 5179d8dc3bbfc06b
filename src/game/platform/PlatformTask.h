#pragma once

#include <memory>
#include <string>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/routines/Awaitable.h"

namespace quib {

/// The pending result of a platform request: a text, a plain success, or an error.
///
///     std::shared_ptr<PlatformTask> reading = storage.Load("SaveData");
///     co_await *reading;
///     if (reading->HasSucceeded()) Use(reading->Text());
///
/// Only for the game's thread. Platforms that call back on other threads go through Tasks::CallNextFrame.
class PlatformTask : public Awaitable {
public:
    static std::shared_ptr<PlatformTask> Done(std::string text = "");
    static std::shared_ptr<PlatformTask> Failure(std::string error);

    bool IsOver() override { return state != State::Pending; }
    bool HasSucceeded() const { return state == State::Succeeded; }
    bool HasFailed() const { return state == State::Failed; }
    const std::string& Text() const { return text; }  // the result, or the error

    // Only the first of these calls counts.
    void Succeed(std::string answer = "") { End(State::Succeeded, std::move(answer)); }
    void Fail(std::string error) { End(State::Failed, std::move(error)); }

    Multicast<> OnOver;

private:
    enum class State { Pending, Succeeded, Failed };

    void End(State newState, std::string newText);

    State state = State::Pending;
    std::string text;
};

}  // namespace quib
