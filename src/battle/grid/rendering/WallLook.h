#pragma once

#include <string_view>

#include "battle/grid/field/ElementModule.h"

namespace quib {

/// Gives a wall the look that the floor defines, so that each chapter has its own. Most walls of a row are
/// plain, with a special one here and there; low ones only stand at its ends.
class WallLook : public ElementModule {
public:
    static constexpr std::string_view letters = "abc";  // of the pictures

protected:
    void OnFirstFrame() override;

private:
    char Letter() const;

    BOOST_DESCRIBE_CLASS(WallLook, (ElementModule), (), (), ())
};

}  // namespace quib
