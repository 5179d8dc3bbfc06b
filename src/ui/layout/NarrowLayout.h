#pragma once

#include "ui/layout/LayoutOverride.h"

namespace quib {

/// Like PhoneLayout, but for large screens narrower than usual, such as 4:3. The canvas has the usual width
/// there, and is higher.
class NarrowLayout : public LayoutOverride {
public:
    static bool IsNarrow();

protected:
    bool IsForThisScreen() const override { return IsNarrow(); }

private:
    BOOST_DESCRIBE_CLASS(NarrowLayout, (LayoutOverride), (), (), ())
};

}  // namespace quib
