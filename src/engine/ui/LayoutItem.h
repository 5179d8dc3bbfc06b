#pragma once

namespace engine {

/// How much room something wants along one axis.
struct LayoutSize {
    float least = 0;
    float preferred = 0;
    float flexible = 0;  // its share of the spare room
};

/// A component that knows how large its object should be. Of several on one object, the largest size counts.
class LayoutItem {
public:
    /// Axis 0 is the width. When the height is measured, the width is already set.
    virtual LayoutSize Measure(int axis) = 0;

protected:
    ~LayoutItem() = default;
};

/// A component that can take its object out of the layout around it.
class LayoutIgnorer {
public:
    virtual bool IgnoresLayout() const = 0;

protected:
    ~LayoutIgnorer() = default;
};

/// A component that sizes or places the children of its object. All widths are set before the first height,
/// and outer objects before inner ones.
class LayoutController {
public:
    virtual void SetLayout(int axis) = 0;

protected:
    ~LayoutController() = default;
};

/// Sizes its own object. Runs before the others.
class SelfLayoutController : public LayoutController {};

}  // namespace engine
