#pragma once

namespace quib {

/// Floats above a sleeping monster and warns that the heroes' plans will wake it. Implemented by the display
/// above its head, in a child of the monster's object.
class AlertMark {
public:
    virtual void SetShouldBeVisible(bool value) = 0;

protected:
    ~AlertMark() = default;
};

}  // namespace quib
