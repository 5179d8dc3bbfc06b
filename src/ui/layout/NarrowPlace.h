#pragma once

#include "ui/layout/OtherPlace.h"

namespace quib {

/// Like PhonePlace, but for large screens narrower than usual, such as 4:3. The canvas has the usual width
/// there, and is higher.
class NarrowPlace : public OtherPlace {
public:
    static bool IsNarrow();

protected:
    bool IsForThisScreen() const override { return IsNarrow(); }

private:
    BOOST_DESCRIBE_CLASS(NarrowPlace, (OtherPlace), (), (), ())
};

}  // namespace quib
