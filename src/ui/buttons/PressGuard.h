#pragma once

namespace quib {

/// Stands beside a QuibButton and has a say in whether a press does anything.
class PressGuard {
public:
    virtual bool MayPress() = 0;

protected:
    ~PressGuard() = default;
};

}  // namespace quib
