#pragma once

#include <string>

#include "engine/routines/Routine.h"
#include "tween/TweenOptions.h"

namespace quib {

class RunningTween;

/// For WaitForTweenDuration.
Routine WaitForDurationOf(const TweenOptions* options);

/// The options of a tween or a group, set one after the other:
///
///     Animate::To(panel, 0.3f, "alpha", 0.0f).Delay(0.5f).OnComplete(this, &Menu::FadedOut);
///
/// They can be changed until the tween starts.
template <class Me>
class TweenOptionsFluid {
public:
    Me& Over(float seconds) { return Set(&TweenOptions::duration, seconds); }
    Me& Delay(float seconds) { return Set(&TweenOptions::delay, seconds); }
    // `Undefined` and an empty easing keep what the group or the defaults say.
    Me& Timing(TweenTiming value) { return Set(&TweenOptions::timing, UnlessNone(value)); }
    Me& Ease(EasingMethod value) { return Set(&TweenOptions::easing, UnlessNone(value)); }
    Me& Ease(EasingType type, EasingDirection direction) {
        return Ease(Easing::EasingForType(type, direction));
    }
    Me& Recycle(TweenRecycle value) { return Set(&TweenOptions::recycle, UnlessNone(value)); }
    Me& LogLevel(TweenLogLevel value) { return Set(&TweenOptions::logLevel, value); }
    /// Uses a plugin from src/spare, or does without one that the group has.
    Me& Plugin(PluginLoader loader, bool enable = true) {
        if (options) options->EnablePlugin(std::move(loader), enable);
        return static_cast<Me&>(*this);
    }
    Me& Overwrite(TweenOverwrite value) {
        if (options) options->SetOverwrite(value);
        return static_cast<Me&>(*this);
    }

    // Listeners are member functions that take a const TweenEventArgs&, or nothing.

    template <class Target, class Class, class Method>
    Me& OnInitialize(Target* object, Method Class::* method) {
        return Listen(TweenEvent::Initialize, static_cast<Class*>(object), method);
    }
    template <class Target, class Class, class Method>
    Me& OnStart(Target* object, Method Class::* method) {
        return Listen(TweenEvent::Start, static_cast<Class*>(object), method);
    }
    /// Each time the tween has moved the property.
    template <class Target, class Class, class Method>
    Me& OnUpdate(Target* object, Method Class::* method) {
        return Listen(TweenEvent::Update, static_cast<Class*>(object), method);
    }
    /// Also when the tween was stopped or gave way to another: check `completedBy` if that matters. Not when
    /// its target was destroyed.
    template <class Target, class Class, class Method>
    Me& OnComplete(Target* object, Method Class::* method) {
        return Listen(TweenEvent::Complete, static_cast<Class*>(object), method);
    }
    template <class Target, class Class, class Method>
    Me& OnError(Target* object, Method Class::* method) {
        return Listen(TweenEvent::Error, static_cast<Class*>(object), method);
    }

    /// Takes as long as the tween's delay and duration, by its own clock, counted from the co_await.
    Routine WaitForTweenDuration() const { return WaitForDurationOf(options); }

protected:
    explicit TweenOptionsFluid(TweenOptions* options) : options(options) {}

    IntrusivePtr<TweenOptions> options;  // null if the tween is empty: then nothing happens

private:
    template <class T>
    static std::optional<T> UnlessNone(T value) {
        return value == T() ? std::nullopt : std::optional(value);
    }
    template <class T>
    Me& Set(std::optional<T> TweenOptions::* option, std::type_identity_t<std::optional<T>> value) {
        if (options) options->*option = value;
        return static_cast<Me&>(*this);
    }
    template <class Class, class Method>
    Me& Listen(TweenEvent event, Class* object, Method Class::* method) {
        if (options) options->Listen(TweenListener(event, object, method));
        return static_cast<Me&>(*this);
    }
};

/// A handle to a tween, or an empty one. Any number of handles may share a tween and ask about it, even when
/// it is over.
class Tween : public TweenOptionsFluid<Tween> {
public:
    Tween() : TweenOptionsFluid(nullptr) {}
    explicit Tween(RunningTween& tween);

    explicit operator bool() const { return options; }

    /// `Complete` or `Error` once it is over. Empty handles count as an error, so that nothing waits for
    /// them.
    TweenState State() const;
    bool HasEnded() const { return State() >= TweenState::Complete; }
    TweenCompletedBy CompletedBy() const;
    /// What went wrong.
    std::string Error() const;

    void Stop();    // the property stays where it is
    void Finish();  // it goes to the end
    void Cancel();  // it goes back to the start

    /// Checks now whether the tween can work, which otherwise shows when it starts. `forceRender` also sets
    /// the property to its start.
    bool Validate(bool forceRender = false);

    /// Waits for the tween to end, however it does.
    Routine WaitForEndOfTween() const;

    /// What it refers to, which knows more about it. Null for empty handles.
    RunningTween* Running() const;
};

struct TweenEventArgs {
    Tween tween;
    TweenEvent event;
    TweenCompletedBy completedBy = TweenCompletedBy::Undefined;
    std::string error;
};

}  // namespace quib
