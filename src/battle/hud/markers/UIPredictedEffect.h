#pragma once

#include <boost/describe/enum.hpp>

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

class CellElement;

/// Something that the heroes' plan will do to the element below, and that no bar shows.
class UIPredictedEffect : public UIAboveHeadElement {
public:
    enum class Prediction {
        Washed,       // a ghost will be gone
        Stunned,      // it will sit out its next turn
        EscapesCombo  // one hero would hit it alone, but together they don't
    };
    BOOST_DESCRIBE_NESTED_ENUM(Prediction, Washed, Stunned, EscapesCombo)

protected:
    void OnFrame() override;

private:
    bool WillAffect(const CellElement& target) const;

    Prediction prediction = Prediction::Washed;

    BOOST_DESCRIBE_CLASS(UIPredictedEffect, (UIAboveHeadElement), (), (), (prediction))
};

}  // namespace quib
