#pragma once

namespace quib {

/// A component beside a QuibButton that can veto presses.
class PressGuard {
public:
    virtual bool MayPress() = 0;

protected:
    ~PressGuard() = default;
};

}  // namespace quib
