#pragma once

#include "battle/grid/field/ElementBuff.h"

namespace quib {

struct MortavexBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    BOOST_DESCRIBE_CLASS(MortavexBuffConfig, (BuffConfiguration), (), (), ())
};

/// Kills the element when it ends. Not if the element is taken away together with it, as at the end of a
/// level: that is no death.
class MortavexBuff : public ElementBuff {
public:
    const MortavexBuffConfig& Configuration() const override { return config; }

    MortavexBuffConfig config;

protected:
    void RemoveBuff() override;

private:
    BOOST_DESCRIBE_CLASS(MortavexBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
