#pragma once

#include "engine/objects/Object.h"
#include "engine/ui/UiRect.h"

namespace engine {

/// A component that uses the rectangle of its object. An object without one in its file gets one that fills
/// the rectangle around it.
class UiComponent : public Component {
public:
    UiRect& Area();

protected:
    /// Called when the rectangle has changed its size and everything in it is in its new place. Not called on
    /// waking: the size is set before.
    virtual void OnRectChanged() {}

private:
    friend class UiRect;

    Ref<UiRect> area;

    BOOST_DESCRIBE_CLASS(UiComponent, (Component), (), (), ())
};

}  // namespace engine
