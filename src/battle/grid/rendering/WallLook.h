#pragma once

#include <string_view>

#include "battle/grid/field/ElementModule.h"

namespace quib {

/// A wall is made of what the floor says, so that each chapter has its own. Most of a row is plain, with one
/// that has something to be seen here and there; only at its ends it may be a low one.
class WallLook : public ElementModule {
public:
    static constexpr std::string_view letters = "abc";  // of their pictures

protected:
    void OnFirstFrame() override;

private:
    char Letter() const;

    BOOST_DESCRIBE_CLASS(WallLook, (ElementModule), (), (), ())
};

}  // namespace quib
