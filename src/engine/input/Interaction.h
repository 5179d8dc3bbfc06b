#pragma once

#include <boost/describe/class.hpp>

namespace engine {

enum class ActionPhase { Disabled, Waiting, Started, Performed, Canceled };

/// What an interaction can see of its action, and do with it.
class InteractionContext {
public:
    /// Waiting, Started or Performed.
    virtual ActionPhase Phase() const = 0;
    /// Whether the control is held. A trigger counts from the press point, or by default from the middle.
    virtual bool IsActuated(float pressPoint = 0) const = 0;
    virtual double Time() const = 0;

    virtual void Start() = 0;
    /// Can be repeated until the action is canceled.
    virtual void Perform() = 0;
    virtual void Cancel() = 0;

    /// Asks for another call after this time.
    virtual void SetTimeout(double seconds) = 0;
    virtual bool IsTimedOut() const = 0;

protected:
    ~InteractionContext() = default;
};

/// Decides when an action is performed while its control is held. Without an interaction that is at once.
/// Derive from it, describe its parameters, and register it with REGISTER_VALUE(RepeatedPress, Interaction).
class Interaction {
public:
    virtual ~Interaction() = default;

    /// Called when the control has changed, or the timeout is over.
    virtual void Process(InteractionContext& context) = 0;
    /// Called when the action is canceled.
    virtual void Reset() {}

    BOOST_DESCRIBE_CLASS(Interaction, (), (), (), ())
};

/// Performed when the control has been held for this long; canceled when it is released, before or after.
class HoldInteraction : public Interaction {
public:
    float duration = 0.4f;
    float pressPoint = 0;

    void Process(InteractionContext& context) override;

    BOOST_DESCRIBE_CLASS(HoldInteraction, (Interaction), (duration, pressPoint), (), ())
};

}  // namespace engine
