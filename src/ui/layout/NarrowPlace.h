#pragma once

#include "ui/layout/OtherPlace.h"

namespace quib {

/// The same as a PhonePlace for large screens that are narrower than most, such as 4 : 3, where the canvas is
/// as high as everywhere.
class NarrowPlace : public OtherPlace {
public:
    static bool IsNarrow();

protected:
    bool IsForThisScreen() const override { return IsNarrow(); }

private:
    BOOST_DESCRIBE_CLASS(NarrowPlace, (OtherPlace), (), (), ())
};

}  // namespace quib
