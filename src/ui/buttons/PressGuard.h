#pragma once

namespace quib {

/// Stands beside a QuibButton and can keep a press from doing anything.
class PressGuard {
public:
    virtual bool MayPress() = 0;

protected:
    ~PressGuard() = default;
};

}  // namespace quib
