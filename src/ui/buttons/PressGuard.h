#pragma once

namespace quib {

/// In seconds: a press that comes this soon after something has changed was meant for what was there before.
constexpr double reactionTime = 0.4;

/// A component beside a QuibButton that can veto presses.
class PressGuard {
public:
    virtual bool MayPress() = 0;

protected:
    ~PressGuard() = default;
};

}  // namespace quib
