#pragma once

#include <boost/describe/enum.hpp>

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

class CellElement;

/// Something that the heroes' plan will do to the element below, and that no bar shows.
class UIForeseen : public UIAboveHeadElement {
public:
    enum class News {
        Washed,   // a ghost will be gone
        Stunned,  // it will sit out its next turn
        GetsAway  // one hero would hit it alone, but together they don't
    };
    BOOST_DESCRIBE_NESTED_ENUM(News, Washed, Stunned, GetsAway)

protected:
    void OnFrame() override;

private:
    bool Awaits(const CellElement& target) const;

    News tells = News::Washed;

    BOOST_DESCRIBE_CLASS(UIForeseen, (UIAboveHeadElement), (), (), (tells))
};

}  // namespace quib
