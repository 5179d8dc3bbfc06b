#pragma once

namespace engine {

/// How much room something would like, along one axis.
struct LayoutSize {
    float least = 0;
    float preferred = 0;
    float flexible = 0;  // its share of the room that is left over
};

/// A component that knows how large its object would like to be. Of several on one object the largest counts.
class LayoutItem {
public:
    /// 0 is the width. When the height is asked for, the width has its new value.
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
/// and outer things before inner ones.
class LayoutController {
public:
    virtual void SetLayout(int axis) = 0;

protected:
    ~LayoutController() = default;
};

/// One that sizes its own object. It comes before the others.
class SelfLayoutController : public LayoutController {};

}  // namespace engine
