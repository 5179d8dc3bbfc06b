#pragma once

#include "engine/objects/Object.h"
#include "engine/ui/UiRect.h"

namespace engine {

/// A component that cares for the rectangle of its object. Without one in its file the object gets one that
/// fills the rectangle around it.
class UiComponent : public Component {
public:
    UiRect& Area();

protected:
    /// Its rectangle has another size than before, and all that lies in it has its new place. Not called on
    /// waking: the size is there already.
    virtual void OnRectChanged() {}

private:
    friend class UiRect;

    Ref<UiRect> area;

    BOOST_DESCRIBE_CLASS(UiComponent, (Component), (), (), ())
};

}  // namespace engine
