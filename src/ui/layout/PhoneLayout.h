#pragma once

#include "ui/layout/LayoutOverride.h"

namespace quib {

/// Moves or resizes an object on handheld screens:
///
///     {"class": "UiRect", "place": "TopLeft", "position": [24, -404], "size": [400, 104]},
///     {"class": "PhoneLayout", "position": [148, -14], "size": [740, 112]}
class PhoneLayout : public LayoutOverride {
public:
    static bool IsOnPhone();

protected:
    bool IsForThisScreen() const override { return IsOnPhone(); }

private:
    BOOST_DESCRIBE_CLASS(PhoneLayout, (LayoutOverride), (), (), ())
};

}  // namespace quib
