#pragma once

namespace quib {

/// Floats above a sleeping monster and warns that the heroes' plans will wake it. The display above the heads
/// implements it, somewhere below the monster's object.
class AlertMark {
public:
    virtual void SetShouldBeVisible(bool value) = 0;

protected:
    ~AlertMark() = default;
};

}  // namespace quib
