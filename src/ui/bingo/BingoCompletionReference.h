#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Names a row or a column of the bingo card. Attached to its mark on the card and to the button of the bonus
/// level that it unlocks.
class BingoCompletionReference : public Component {
public:
    enum class BingoCompletionRef {
        line1 = 0,
        line2 = 1,
        line3 = 2,
        line4 = 3,
        col1 = 4,
        col2 = 5,
        col3 = 6,
        col4 = 7
    };
    BOOST_DESCRIBE_NESTED_ENUM(BingoCompletionRef, line1, line2, line3, line4, col1, col2, col3, col4)

    BingoCompletionRef bingoCompletionRef = BingoCompletionRef::line1;

private:
    BOOST_DESCRIBE_CLASS(BingoCompletionReference, (Component), (bingoCompletionRef), (), ())
};

}  // namespace quib
