#pragma once

#include <boost/describe/class.hpp>

namespace engine {

enum class ActionPhase { Disabled, Waiting, Started, Performed, Canceled };

/// What an interaction sees of its action, and does to it.
class InteractionContext {
public:
    /// Waiting, Started or Performed.
    virtual ActionPhase Phase() const = 0;
    /// Whether its control is held: a trigger counts from the press point, or from the middle.
    virtual bool IsActuated(float pressPoint = 0) const = 0;
    virtual double Time() const = 0;

    virtual void Start() = 0;
    /// Can be done again and again, until it is canceled.
    virtual void Perform() = 0;
    virtual void Cancel() = 0;

    /// Asks to be called again after that time.
    virtual void SetTimeout(double seconds) = 0;
    virtual bool IsTimedOut() const = 0;

protected:
    ~InteractionContext() = default;
};

/// Decides when an action is performed while its control is held. Without one it is performed at once. Derive
/// from it, describe its parameters, and register it with REGISTER_VALUE(RepeatedPress, Interaction).
class Interaction {
public:
    virtual ~Interaction() = default;

    /// The control has changed, or the time is over.
    virtual void Process(InteractionContext& context) = 0;
    /// The action waits again.
    virtual void Reset() {}

    BOOST_DESCRIBE_CLASS(Interaction, (), (), (), ())
};

/// Performed when the control was held for so long; canceled when it is let go of, before or after.
class HoldInteraction : public Interaction {
public:
    float duration = 0.4f;
    float pressPoint = 0;

    void Process(InteractionContext& context) override;

    BOOST_DESCRIBE_CLASS(HoldInteraction, (Interaction), (duration, pressPoint), (), ())
};

}  // namespace engine
